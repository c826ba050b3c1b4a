import { useEffect, useEffectEvent, useRef } from 'react';
import type { FieldEditorProps } from '../formTypes.ts';

/** Makes the form invalid while the field shows an unreadable text, in whose place another value would be sent. */
export function useTypingError(props: FieldEditorProps): (hasError: boolean) => void {
  const isReported = useRef(false);
  function report(hasError: boolean) {
    if (hasError === isReported.current) return;
    isReported.current = hasError;
    const { key } = props.entityFieldFormTemplate;
    const update = hasError ? props.addValidationError : props.removeValidationError;
    void update?.(key, { field: key, error: 'invalid' });
    props.checkValidations?.();
  }
  const withdraw = useEffectEvent(() => report(false));
  useEffect(() => () => withdraw(), []);
  return report;
}
