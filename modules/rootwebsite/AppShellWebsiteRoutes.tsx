import { useMemo } from 'react';
import { AppPages, type AppPagesProps } from '#app/shell/routes/AppPages.tsx';
import { computeWebsiteRoutes } from './websiteRoutes.tsx';

/** Routes to the website's pages, and to its events by event key. */
export function AppShellWebsiteRoutes(props: AppPagesProps) {
  const { match, rootwebsite } = props;
  // Languages added by a sync get their routes on the next start.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the app opens one website
  const routes = useMemo(() => computeWebsiteRoutes(match.path, rootwebsite?.detail), [match.path]);
  return <AppPages {...props} routes={routes} isOuter={rootwebsite?.hasCurrentEvent} />;
}
