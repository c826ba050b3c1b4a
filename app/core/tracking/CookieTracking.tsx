/*
 * Shows a consent bar as long as the user has given no answer for the given id, and hands it to
 * the surrounding page through a render function, which decides where it goes. An effect asks the
 * tracking service for an earlier answer, and a click passes the new one back to it. The page is
 * rendered in every case; when there is no bar, it gets null and an empty class name.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { CookieWarningConfiguration, TrackingConfiguration } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { corePort } from '../corePort.ts';
import { trackingServiceActions } from './trackingService.ts';
import './CookieTracking.css';

export interface CookieTrackingProps {
  i18n: I18nState;
  /** The event's or the website's id. */
  cookieid?: string | null | undefined;
  config?: CookieWarningConfiguration | null | undefined;
  /**
   * This and `config` are dependencies of the effect and are compared by identity, so a parent
   * that builds new objects on each render repeats the consent check each time.
   */
  tracking?: TrackingConfiguration | null | undefined;
  /** Renders the page around the bar, with the class names that make room for it. */
  children(bar: ReactNode, className: string): ReactNode;
}

/** Asks for consent to trackers, once per event or website. */
export function CookieTracking({ i18n, cookieid, config, tracking, children }: CookieTrackingProps) {
  const dispatch = useAppDispatch();
  const trackingState = useAppSelector((state) => state.tracking);
  // Undefined at first, so that the bar doesn't flash for users who have already answered.
  const [hasReply, setHasReply] = useState<boolean>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: an implicit consent shows as a change of the slice
  useEffect(() => {
    // Without an id there is nothing to look up, which counts as not answered, so the bar shows.
    const answer = cookieid && dispatch(trackingServiceActions.checkTrackingConsent(cookieid, tracking));
    setHasReply(Boolean(answer));
  }, [config, cookieid, tracking, trackingState, dispatch]);

  // The comparison with false matters: undefined means that the check has not run yet and hides
  // the bar just as true does. The return has to stay below the hooks, which React needs in the
  // same order on each render.
  if (hasReply !== false || !config?.enabled || isInShell()) return children(null, '');

  const reply = (accepted: boolean) => {
    getLogger('UI').info(accepted ? 'accept tracking' : 'deny tracking');
    if (cookieid) dispatch(trackingServiceActions.trackConsent(cookieid, accepted, tracking));
    // Hides the bar at once, also when there is no id and so nothing was dispatched. In that case
    // the answer lasts only until the effect runs again.
    setHasReply(true);
  };
  // With `style: { position: 'top' }` and no position of its own, the bar gets `bar-on-top`. The
  // value names a side of the page, so `CookieBar` removes it from the inline style, where it
  // would act as the CSS property.
  const position = config.position ?? config.style?.position ?? 'bottom';
  return children(
    <I18NStateContext i18n={i18n}>
      <CookieBar config={config} onReply={reply} />
    </I18NStateContext>,
    classNames('withcookiebar', config.overlay && 'overlay-bar', `bar-on-${position}`),
  );
}

interface CookieBarProps {
  config: CookieWarningConfiguration;
  onReply(accepted: boolean): void;
}

function CookieBar({ config, onReply }: CookieBarProps) {
  const { theme, overlayStyle, style, titles, labels, actions } = config;
  const { AppLink } = corePort.get();
  return (
    <section
      className={classNames('cookiebar bloctheme', theme && `bloctheme-${theme}`)}
      aria-label="Cookies"
    >
      <div className="cookiebar-overlay" style={overlayStyle} />
      <div className="cookiebar-content bloc-defaultbg" style={{ ...style, position: undefined }}>
        <div className="cookiebarmessage">
          <DynLabel component="h4" className="bloc-accent" i18n={titles} />
          <DynLabel component="div" i18n={labels} />
        </div>
        <div className="cookiebaractions">
          {actions?.length ? (
            actions.map(({ action, link, label }) => {
              // The actions have no id, so their content is the key. The list may change its
              // order, but its entries have to differ.
              const key = JSON.stringify([action, link, label]);
              if (action === 'accept' || action === 'deny') {
                return (
                  <button
                    key={key}
                    type="button"
                    className={action === 'deny' ? 'lightbtn' : undefined}
                    onClick={() => onReply(action === 'accept')}
                  >
                    <DynLabel i18n={label} />
                  </button>
                );
              }
              // An entry without an action is a plain link, for example to more information. It
              // doesn't call `onReply`, so it counts as no answer. An entry with some other
              // action, or with neither action nor link, shows nothing.
              return (
                !action &&
                link && (
                  <AppLink key={key} link={link} enableActiveLink>
                    <DynLabel i18n={label} />
                  </AppLink>
                )
              );
            })
          ) : (
            <button type="button" className="iconbtn" aria-label="OK" onClick={() => onReply(true)}>
              <i className="velmar-cancel" />
            </button>
          )}
        </div>
      </div>
    </section>
  );
}
