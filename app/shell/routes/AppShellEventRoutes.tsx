import { useMemo } from 'react';
import { AppPages, type AppPagesProps } from './AppPages.tsx';
import { computeEventRoutes } from './eventRoutes.tsx';

/** The pages of an event. */
export function AppShellEventRoutes(props: AppPagesProps) {
  const { match, event } = props;
  // The languages of an event may change with its data; its pages then stand as they are until the next start.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the event's id alone tells another event
  const routes = useMemo(() => computeEventRoutes(match.path, event.detail), [match.path, event.eventid]);
  return <AppPages {...props} routes={routes} />;
}
