/*
 * Puts one more set of translations in front of those provided further up and passes the language
 * on unchanged.
 */
import { type ReactNode, useContext, useMemo } from 'react';
import type { TextResources } from '#app/types/texts.ts';
import { ProvideTexts, TextLayersContext } from './I18NStateContext.tsx';

export interface I18NResourcesContextProps {
  resources?: TextResources | null | undefined;
  fallbackLanguage?: string | undefined;
  children?: ReactNode;
}

/** Adds a layer of translations that overrides the enclosing layers key by key. */
export function I18NResourcesContext({ resources, fallbackLanguage, children }: I18NResourcesContextProps) {
  const { i18n, layers } = useContext(TextLayersContext);
  // Lookup tries the layers from the start of the array, so the new one goes first. A stable array
  // matters because ProvideTexts builds a new resource whenever its identity changes.
  const inner = useMemo(
    () => (resources ? [{ resources, fallbackLanguage }, ...layers] : layers),
    [resources, fallbackLanguage, layers],
  );
  return (
    <ProvideTexts i18n={i18n} layers={inner}>
      {children}
    </ProvideTexts>
  );
}
