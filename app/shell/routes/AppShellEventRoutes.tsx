import { useMemo } from 'react';
import { AppPages, type AppPagesProps } from './AppPages.tsx';
import { computeEventRoutes } from './eventRoutes.tsx';

export function AppShellEventRoutes(props: AppPagesProps) {
  const { match, event } = props;
  // A sync may change the event's languages; the routes only follow on the next start.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the routes are recomputed only for another event
  const routes = useMemo(() => computeEventRoutes(match.path, event.detail), [match.path, event.eventid]);
  return <AppPages {...props} routes={routes} />;
}
