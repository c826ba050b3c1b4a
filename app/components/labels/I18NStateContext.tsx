import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { ProvideInjected, useInjected } from '#app/helpers/injectedContext.ts';
import type { I18nResource, I18nState } from '#app/types/texts.ts';
import { createI18nResource, type TextLayer } from './texts.ts';

const noLanguage: I18nState = {
  defaultlng: null,
  supported: null,
  currentLanguage: null,
  currentLanguageCode: null,
  currentDateDisplayLanguageCode: null,
  isReady: false,
};

/** The current language and the translation layers, innermost first. */
export const TextLayersContext = createContext<{ i18n: I18nState; layers: readonly TextLayer[] }>({
  i18n: noLanguage,
  layers: [],
});

// Fallback outside any provider, as in unit tests: keys and plain texts are shown as they are.
const bareResource = createI18nResource(noLanguage, []);

export const useI18nResource = (): I18nResource => useInjected('i18nresource', bareResource);

interface ProvideTextsProps {
  i18n: I18nState;
  layers: readonly TextLayer[];
  children?: ReactNode;
}

export function ProvideTexts({ i18n, layers, children }: ProvideTextsProps) {
  const around = useMemo(() => ({ i18n, layers }), [i18n, layers]);
  const resource = useMemo(() => createI18nResource(i18n, layers), [i18n, layers]);
  return (
    <TextLayersContext value={around}>
      <ProvideInjected name="i18nresource" value={resource}>
        {children}
      </ProvideInjected>
    </TextLayersContext>
  );
}

/** Provides the current language to all labels inside. */
export function I18NStateContext({ i18n, children }: { i18n: I18nState; children?: ReactNode }) {
  const { layers } = useContext(TextLayersContext);
  return (
    <ProvideTexts i18n={i18n} layers={layers}>
      {children}
    </ProvideTexts>
  );
}
