import { useMemo } from 'react';
import { AppPages, type AppPagesProps } from '#app/shell/routes/AppPages.tsx';
import { computeWebsiteRoutes } from './websiteRoutes.tsx';

/** The pages of a website, and its events below their keys. */
export function AppShellWebsiteRoutes(props: AppPagesProps) {
  const { match, rootwebsite } = props;
  // Languages that come with a sync have their addresses from the next start on.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the app opens one website
  const routes = useMemo(() => computeWebsiteRoutes(match.path, rootwebsite?.detail), [match.path]);
  return <AppPages {...props} routes={routes} isOuter={rootwebsite?.hasCurrentEvent} />;
}
