import { useCallback, useContext, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '../labels/I18NStateContext.tsx';
import { PopoverIsClosing } from './PopoverContext.ts';
import { renderToast } from './renderToast.ts';

/** Returns a function that tells whether the user still sees the component: they may leave it during a request. */
export function useIsOpen(): () => boolean {
  const isClosing = useContext(PopoverIsClosing);
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = !isClosing;
    return () => {
      isOpen.current = false;
    };
  }, [isClosing]);
  return useCallback(() => isOpen.current, []);
}

/** The text key of a failure for a view to show, and its setter, which shows a toast once the view is closed. */
export function useFailureText() {
  const { translate } = useI18nResource();
  const isOpen = useIsOpen();
  const [textKey, setTextKey] = useState<string>();
  function show(failure: string | undefined) {
    if (isOpen()) setTextKey(failure);
    else if (failure) renderToast(translate(failure), 'error');
  }
  return [textKey, show] as const;
}
