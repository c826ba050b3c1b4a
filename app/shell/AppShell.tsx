/*
 * Collects the state slices, works out the theme and templates of the event, and nests its
 * contexts around the data loader and the layout. AppEventData is the parent of the layout, the
 * injected content and the tracker scripts, and it renders its children once the event is ready,
 * so these three mount after the bootstrap. The route props are spread after the slices, which
 * means that a prop wins over a slice of the same name.
 */
import { useMemo } from 'react';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import type { RouteProps } from '#app/components/router.tsx';
import { VisualConfigurationContextProvider } from '#app/components/theme/VisualConfiguration.tsx';
import { EventTradsContext } from '#app/core/texts/EventTradsContext.tsx';
import { TrackerScripts } from '#app/core/tracking/TrackerScripts.tsx';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useSlices } from '#app/pages/useSlices.ts';
import { AppEventData } from './AppEventData.tsx';
import { AppShellEvent } from './AppShellEvent.tsx';
import { makeUrlService } from './urlservice.ts';
import { useShellTemplates } from './useShellTemplates.ts';

export interface AppShellProps extends RouteProps {
  /**
   * Optional, because a parent such as AppVisualState can add it by cloning its child. Without it
   * AppShellEvent leaves out the mobile footer.
   */
  visualstate?: readonly string[] | null;
}

const logger = getLogger('UI');

/** The shell of an event: provides its theme, texts and URL service, and injects its scripts. */
export function AppShell(props: AppShellProps) {
  logger.debug('render app shell');
  const slices = useSlices();
  const { event, i18n } = slices;
  const { supported, currentLanguageCode } = i18n;
  const { url } = props.match;
  // Depends on two fields of i18n and not on the whole slice, so that other changes to the texts
  // keep the same service and do not redraw what reads it from the context.
  const urlservice = useMemo(
    () => makeUrlService(url, { supported, currentLanguageCode }),
    [url, supported, currentLanguageCode],
  );
  const templates = useShellTemplates(event);
  const { visualConfiguration, webmasterConfiguration } = templates;
  return (
    <ProvideInjected name="urlservice" value={urlservice}>
      <VisualConfigurationContextProvider visualConfiguration={visualConfiguration}>
        <EventTradsContext>
          <AppEventData {...slices} {...props} visualConfiguration={visualConfiguration}>
            <AppShellEvent {...slices} {...props} {...templates} />
            <ContentInjection
              inject={webmasterConfiguration?.afterBody as ContentInjectionSpec | undefined}
              serverSide={false}
            />
            <TrackerScripts />
          </AppEventData>
        </EventTradsContext>
      </VisualConfigurationContextProvider>
    </ProvideInjected>
  );
}
