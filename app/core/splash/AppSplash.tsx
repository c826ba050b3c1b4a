import { type ReactNode, useLayoutEffect, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { useSelector } from 'react-redux';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { getTrads, getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import type { AppState } from '#app/types/state.ts';
import { BrowserCompatibility } from '../startup/BrowserCompatibility.tsx';
import { BrowserNotCompatible } from '../startup/BrowserNotCompatible.tsx';
import { Splashscreen } from './Splashscreen.tsx';
import { retryFailed, summariseSplash } from './splashSummary.ts';

/**
 * The outermost view of the app: the language for everything inside, and the splash above it, in an element of
 * the page of its own.
 */
export function AppSplash({ children }: { children?: ReactNode }) {
  const i18n = useSelector((state: AppState) => state.i18n);
  const splashState = useSelector((state: AppState) => state.appsplash);
  const eventData = useSelector((state: AppState) => state.event.data);
  const website = useSelector((state: AppState) => state.rootwebsite);
  const data = website.detail ? website.data : eventData;

  const [host] = useState(() => document.getElementById('appsplash'));
  useLayoutEffect(() => {
    // A server that draws the page puts a splash of its own there.
    host?.querySelector(':scope > .splash.serverside')?.remove();
  }, [host]);

  const { hasError, ...summary } = useMemo(() => summariseSplash(splashState), [splashState]);
  const look = splashState.visualconf?.splashscreen ?? getVisualConfiguration(data)?.splashscreen;
  return (
    <I18NStateContext i18n={i18n}>
      <I18NResourcesContext resources={getTrads(data)?.labels}>
        <BrowserCompatibility notcompliant={BrowserNotCompatible}>
          {children}
          {host &&
            createPortal(
              <Splashscreen
                {...summary}
                show={splashState.show}
                dismissed={splashState.dismissed}
                visualConfiguration={look}
                disableLoading={hasError}
                onRetry={() => retryFailed(splashState)}
              />,
              host,
            )}
        </BrowserCompatibility>
      </I18NResourcesContext>
    </I18NStateContext>
  );
}
