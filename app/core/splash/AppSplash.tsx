/*
 * Wraps the app in its language and text resources, and draws the splash over it from the store.
 * The registered start-up entries are summarised into one set of display props, while the theme
 * comes from the splash state or else from the loaded website or event. The result is rendered
 * into the page's `appsplash` element, outside the app's own tree. A retry goes back to the failed
 * entries, and a way out is offered only while a website has a current event.
 */
import { type ReactNode, useLayoutEffect, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { textOn } from '#app/components/theme/contrast.ts';
import { pageGround } from '#app/components/theme/themeColours.ts';
import { getTrads, getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { SplashTheme, VisualConfiguration } from '#app/types/config.ts';
import { BrowserCompatibility } from '../startup/BrowserCompatibility.tsx';
import { BrowserNotCompatible } from '../startup/BrowserNotCompatible.tsx';
import { Splashscreen } from './Splashscreen.tsx';
import { retryFailed, summariseSplash } from './splashSummary.ts';

/** The event's or website's own splash, with readable colours in place of those that its organiser has left out. */
function splashThemeOf(theme: VisualConfiguration | null | undefined): SplashTheme | undefined {
  const splash = theme?.splashscreen;
  if (!splash) return undefined;
  // `||` rather than `??`, so an empty colour counts as left out too. The background is settled
  // first because the text colour may be derived from it: with only a background given, the text
  // and then the spinner follow from that.
  const backgroundColor = String(splash.backgroundColor || textOn(splash.color) || pageGround(theme));
  const color = splash.color || String(textOn(backgroundColor));
  return { ...splash, backgroundColor, color, spinnerColor: splash.spinnerColor || color };
}

/** The app's outermost component: provides the language and renders the splash through a portal. */
export function AppSplash({ children }: { children?: ReactNode }) {
  const i18n = useAppSelector((state) => state.i18n);
  const splashState = useAppSelector((state) => state.appsplash);
  const eventData = useAppSelector((state) => state.event.data);
  const website = useAppSelector((state) => state.rootwebsite);
  const data = website.detail ? website.data : eventData;

  const { history } = useRouter();
  // Looked up once, on the first render. Without the element no splash is drawn, but the children
  // still render.
  const [host] = useState(() => document.getElementById('appsplash'));
  useLayoutEffect(() => {
    // Remove the splash left by server-side rendering.
    host?.querySelector(':scope > .splash.serverside')?.remove();
  }, [host]);

  const { hasError, ...summary } = useMemo(() => summariseSplash(splashState), [splashState]);
  // A configuration that lacks a splash section falls through to the loaded data; if that has none
  // either, `Splashscreen` uses its default theme.
  const splashTheme = splashThemeOf(splashState.visualconf) ?? splashThemeOf(getVisualConfiguration(data));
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
                visualConfiguration={splashTheme}
                disableLoading={hasError}
                onLeave={website.hasCurrentEvent ? () => history.push('/') : undefined}
                onRetry={() => retryFailed(splashState)}
              />,
              host,
            )}
        </BrowserCompatibility>
      </I18NResourcesContext>
    </I18NStateContext>
  );
}
