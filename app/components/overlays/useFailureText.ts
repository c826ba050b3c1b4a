import { useState } from 'react';
import { useI18nResource } from '../labels/I18NStateContext.tsx';
import { renderToast } from './renderToast.ts';
import { useIsOpen } from './useIsOpen.ts';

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
