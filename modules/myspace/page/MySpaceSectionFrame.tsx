/*
 * Draws one section inside an error boundary, between the routes and the section's own component.
 * A rendering error is logged and replaced by a general error message within this frame. The event
 * and the location are handed to the boundary along with the logger.
 */
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { Loadable } from '#app/pages/loading/Loadable.tsx';
import { PageErrorBoundary } from '#app/pages/page/PageErrorBoundary.tsx';
import type { MySpaceSectionProps } from '../mySpaceTypes.ts';
import { loadedSections, loadSection } from './sectionLoader.ts';
import type { MySpaceSection } from './sections.ts';

interface MySpaceSectionFrameProps {
  section: MySpaceSection;
  sectionProps: MySpaceSectionProps;
}

const logError = (error: Error, trace: unknown) =>
  getLogger('Rendering').error('error rendering myspace bloc', error, trace);

/** Loads a section and contains its errors, so that the menu and the other sections keep working. */
export function MySpaceSectionFrame({ section, sectionProps }: MySpaceSectionFrameProps) {
  const { event, location } = sectionProps;
  // The section goes to Loadable in two forms: a function that loads it, and the component itself
  // if loadedSections already holds it. For a section not loaded yet the second is undefined.
  return (
    <div className="myspace-page ready">
      <PageErrorBoundary
        eventId={event.eventid}
        location={location.pathname + location.search}
        logError={logError}
        fallback={<ErrorState i18n="error.unexpected" />}
      >
        <Loadable
          component={() => loadSection(section)}
          ssr={loadedSections.get(section)}
          componentProps={sectionProps}
        />
      </PageErrorBoundary>
    </div>
  );
}
