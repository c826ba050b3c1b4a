/*
 * Starts the loading of the website on mount and wraps the children in its cookie handling and
 * theme. The loaded state comes back through the `rootwebsite` prop, and its `detail` releases the
 * children. While an event is open, the website's own theme, cookie settings and class names are
 * withdrawn, but the children stay mounted.
 */
import { type ReactNode, useEffect } from 'react';
import type { RouteProps } from '#app/components/router.tsx';
import { VisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { CookieTracking } from '#app/core/tracking/CookieTracking.tsx';
import { rootWebsiteActions } from '#app/core/website/rootWebsiteService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageInputs } from '#app/types/pages.ts';

type RootWebsiteDataProps = RouteProps &
  Pick<PageInputs, 'rootwebsite' | 'i18n' | 'visualConfiguration'> & { children?: ReactNode };

/** Initialises the website, and renders the children once it has loaded. */
export function RootWebsiteData({ rootwebsite, i18n, location, match, ...props }: RootWebsiteDataProps) {
  const { initWebsite } = useBoundActions(rootWebsiteActions);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the app opens one website, once
  useEffect(() => {
    // A failure is only logged here: as long as `detail` is missing and no event is open, the
    // children stay unrendered.
    initWebsite(location, match).catch((error) =>
      getLogger('Data').error('the website cannot be opened', error),
    );
  }, []);

  const { detail, websiteid, hasCurrentEvent } = rootwebsite ?? {};
  // An open event has its own theme and cookie consent. The wrapper elements stay, so that it isn't
  // remounted.
  const own = hasCurrentEvent ? undefined : detail;
  // The children are tested against `detail || hasCurrentEvent` and not against `own`, which
  // becomes undefined when an event opens. With `own` as the test, opening an event would unmount
  // the very page that opened it.
  return (
    <CookieTracking
      i18n={i18n}
      cookieid={own?.id}
      config={own?.configuration?.cookiesWarning}
      tracking={own?.configuration?.tracking}
    >
      {(bar, barClasses) => (
        <div
          className={classNames(
            'app-shell',
            !hasCurrentEvent && `rootwebsite rootwebsite-${websiteid}`,
            barClasses,
          )}
        >
          <div className="app-shell-data">
            {own && (
              <VisualConfiguration
                visualConfiguration={props.visualConfiguration}
                prefix={`.rootwebsite-${own.id} `}
              />
            )}
            {(detail || hasCurrentEvent) && props.children}
          </div>
          {bar}
        </div>
      )}
    </CookieTracking>
  );
}
