/*
 * Hands a visual configuration down through a context, and separately turns one into font links
 * and a style sheet. The two halves don't depend on each other: the provider adds no styles, and
 * `VisualConfiguration` reads its prop, not the context. To have both, pass the configuration to
 * each.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { safeExternalUrl } from '#app/helpers/urls/urls.ts';
import type { VisualConfiguration as VisualConfig } from '#app/types/config.ts';
import { fontSheets, type StylePrefixes, themeStyles } from './themeStyles.ts';

const VisualConfigurationContext = createContext<VisualConfig | null>(null);

/** Returns the visual configuration of the enclosing event or website. */
export const useVisualConfiguration = () => useContext(VisualConfigurationContext);

interface ProviderProps {
  visualConfiguration?: VisualConfig | null | undefined;
  children?: ReactNode;
}

export function VisualConfigurationContextProvider({ visualConfiguration, children }: ProviderProps) {
  return (
    <VisualConfigurationContext value={visualConfiguration ?? null}>{children}</VisualConfigurationContext>
  );
}

export interface VisualConfigurationProps extends StylePrefixes {
  visualConfiguration?: VisualConfig | null | undefined;
}

/** Renders the style sheet and font links of a visual configuration. */
export function VisualConfiguration({
  visualConfiguration: config,
  prefix,
  appPrefix,
  fontPrefix,
}: VisualConfigurationProps) {
  // Compares the configuration by identity: one that is changed in place keeps its old styles
  // until a new object is passed.
  const css = useMemo(
    () => (config ? themeStyles(config, { prefix, appPrefix, fontPrefix }) : ''),
    [config, prefix, appPrefix, fontPrefix],
  );
  // Comes after `useMemo`, because hooks must run in the same order on every render, also while
  // there is no configuration.
  if (!config) return null;
  return (
    <>
      {fontSheets(config).map((url) => (
        <link key={url} rel="stylesheet" href={safeExternalUrl(url)} />
      ))}
      <style>{css}</style>
    </>
  );
}
