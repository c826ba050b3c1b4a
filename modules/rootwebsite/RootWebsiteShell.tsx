/*
 * Gathers the store's slices, the route's props and the website's templates into one set of inputs
 * for the data and layout components. The URL service and the theme are provided around both, so
 * that components further down can read them from context. `RootWebsiteData` encloses the layout,
 * because it decides when the layout may render.
 */
import { useMemo } from 'react';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import type { RouteProps } from '#app/components/router.tsx';
import { VisualConfigurationContextProvider } from '#app/components/theme/VisualConfiguration.tsx';
import { TrackerScripts } from '#app/core/tracking/TrackerScripts.tsx';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { useSlices } from '#app/pages/useSlices.ts';
import { makeUrlService } from '#app/shell/urlservice.ts';
import { useShellTemplates } from '#app/shell/useShellTemplates.ts';
import type { PageInputs } from '#app/types/pages.ts';
import { RootWebsiteData } from './RootWebsiteData.tsx';
import { RootWebsiteLayout } from './RootWebsiteLayout.tsx';

type RootWebsiteShellProps = RouteProps & Pick<PageInputs, 'visualstate'>;

/** The shell of a root website: provides its theme and URL service, and injects its scripts. */
export function RootWebsiteShell(props: RootWebsiteShellProps) {
  const slices = useSlices();
  const { supported, currentLanguageCode } = slices.i18n;
  const { url } = props.match;
  // The memo depends on the two language fields and not on the whole `i18n` slice, so other
  // changes to that slice don't produce a new service.
  const urlservice = useMemo(
    () => ({
      ...makeUrlService(url, { supported, currentLanguageCode }),
      // Placed after the spread to replace any `contentUrl` from `makeUrlService`: "a/b.png"
      // becomes "/a/b.png", without the website's base path.
      contentUrl: (path: string) => `/${path}`,
    }),
    [url, supported, currentLanguageCode],
  );
  const templates = useShellTemplates(slices.rootwebsite);
  // Later spreads win, so the templates replace slices or props of the same name.
  const inputs = { ...slices, ...props, ...templates };
  return (
    <ProvideInjected name="urlservice" value={urlservice}>
      <VisualConfigurationContextProvider visualConfiguration={templates.visualConfiguration}>
        <RootWebsiteData {...inputs}>
          <RootWebsiteLayout {...inputs} />
        </RootWebsiteData>
        <ContentInjection
          inject={templates.webmasterConfiguration?.afterBody as ContentInjectionSpec | undefined}
          serverSide={false}
        />
        <TrackerScripts />
      </VisualConfigurationContextProvider>
    </ProvideInjected>
  );
}
