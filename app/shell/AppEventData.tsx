import './AppShell.css';
import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import type { RouteProps } from '#app/components/router.tsx';
import { VisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { CookieTracking } from '#app/core/tracking/CookieTracking.tsx';
import { actions as userActions } from '#app/core/user/userService.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { debounced } from '#app/helpers/async/rateLimit.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageInputs } from '#app/types/pages.ts';

type AppEventDataProps = RouteProps &
  Pick<PageInputs, 'event' | 'user' | 'i18n' | 'visualConfiguration'> & {
    className?: string | undefined;
    children?: ReactNode;
  };

const freshnessCheckDelay = 2000;

/** Bootstraps the event, keeps its data up to date, and renders the children once it is ready. */
export function AppEventData({ event, user, i18n, location, match, ...props }: AppEventDataProps) {
  const { eventBootstrap, checkEventData } = useBoundActions(eventActions);
  const { checkActionQueue } = useBoundActions(userActions);
  const { detail, eventid } = event;
  const tinyUrl = match.params.eventtinyurl;

  // biome-ignore lint/correctness/useExhaustiveDependencies: bootstraps once; switching events reloads the app
  useEffect(() => {
    eventBootstrap(location, match, eventid, tinyUrl).catch((error) =>
      getLogger('Data').error('the event cannot be opened', error),
    );
  }, []);
  useReloadOnChange(eventid);
  useReloadOnChange(event.tinyUrl);
  useReloadOnChange(tinyUrl);

  const checkFreshness = useMemo(() => debounced(checkEventData, freshnessCheckDelay), [checkEventData]);
  const shownPath = useRef(location.pathname);
  useEffect(() => {
    const hasLeft = shownPath.current !== location.pathname;
    shownPath.current = location.pathname;
    if (hasLeft) checkFreshness();
    // A re-render may follow from a run that has failed. It must not start the next, or they would go round in circles.
    const isDue = hasLeft || !actionQueue.hasJustFailed;
    if (user.currentUser && actionQueue.hasItems() && isDue) checkActionQueue();
  });

  const companion = detail?.configuration?.companion;
  return (
    <CookieTracking
      i18n={i18n}
      cookieid={detail?.id}
      config={companion?.cookiesWarning}
      tracking={companion?.tracking}
    >
      {(bar, barClasses) => (
        <div className={classNames(`app-shell event-${eventid}`, barClasses)}>
          <div className={classNames('app-shell-data', props.className)}>
            <VisualConfiguration
              visualConfiguration={props.visualConfiguration}
              prefix={`.event-${detail?.id} `}
            />
            {event.eventReady && props.children}
          </div>
          {bar}
        </div>
      )}
    </CookieTracking>
  );
}

/** The component tree is tied to one event, so switching events reloads the app. */
function useReloadOnChange(id: string | null | undefined): void {
  const previous = useRef(id);
  useEffect(() => {
    if (previous.current && !sameId(id, previous.current)) window.location.reload();
    previous.current = id;
  }, [id]);
}
