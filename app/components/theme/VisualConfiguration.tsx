import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { safeExternalUrl } from '#app/helpers/urls.ts';
import type { VisualConfiguration as Look } from '#app/types/config.ts';
import { fontSheets, type StylePrefixes, themeStyles } from './themeStyles.ts';

const CurrentLook = createContext<Look | null>(null);

/** The look of the event or website around a component. */
export const useVisualConfiguration = () => useContext(CurrentLook);

interface ProviderProps {
  visualConfiguration?: Look | null | undefined;
  children?: ReactNode;
}

export function VisualConfigurationContextProvider({ visualConfiguration, children }: ProviderProps) {
  return <CurrentLook value={visualConfiguration ?? null}>{children}</CurrentLook>;
}

export interface VisualConfigurationProps extends StylePrefixes {
  visualConfiguration?: Look | null | undefined;
}

/** The style sheet of a look. */
export function VisualConfiguration({
  visualConfiguration: look,
  prefix,
  appPrefix,
  fontPrefix,
}: VisualConfigurationProps) {
  const css = useMemo(
    () => (look ? themeStyles(look, { prefix, appPrefix, fontPrefix }) : ''),
    [look, prefix, appPrefix, fontPrefix],
  );
  if (!look) return null;
  return (
    <>
      {fontSheets(look).map((url) => (
        <link key={url} rel="stylesheet" href={safeExternalUrl(url)} />
      ))}
      <style>{css}</style>
    </>
  );
}
