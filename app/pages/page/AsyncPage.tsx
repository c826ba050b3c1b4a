/*
 * Shows a page whose component is loaded on demand. The callback-style getComponent becomes a
 * promise for Loadable, which also receives the loader and the props meant for the component. The
 * error boundary encloses the scrolling element and everything in it, and it is told the event and
 * the current address.
 */
import './Page.css';
import type { ComponentType } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useRouter } from '#app/components/router.tsx';
import type { EventState } from '#app/types/state.ts';
import { useNoTitle } from '../head/PageMetadata.tsx';
import { Loadable, type LoadedComponent } from '../loading/Loadable.tsx';
import { PageErrorBoundary } from './PageErrorBoundary.tsx';
import { useScrollMemory } from './useScrollMemory.ts';

export interface AsyncPageProps<P extends object> {
  /**
   * Serves as the executor of a Promise: it runs synchronously, an exception in it becomes a
   * rejection, and the first call of resolve or reject settles the outcome.
   */
  getComponent(resolve: (component: ComponentType<P>) => void, reject: (reason: unknown) => void): void;
  componentProps: P & { event?: EventState };
  className?: string | undefined;
  loaderClassName?: string | undefined;
  minDelay?: number | undefined;
}

const PageLoader = () => (
  <div className="pageloader">
    <Loader />
  </div>
);

/** A page that is lazy-loaded from a feature module. */
export function AsyncPage<P extends object>({ getComponent, componentProps, ...rest }: AsyncPageProps<P>) {
  const { location } = useRouter().route;
  const scroller = useScrollMemory();
  useNoTitle();
  return (
    <PageErrorBoundary
      eventId={componentProps.event?.eventid}
      location={location.pathname + location.search}
      fallback={<div>Unexpected error...</div>}
    >
      <div ref={scroller} className="app-page nopadding">
        <Loadable<P>
          {...rest}
          loader={PageLoader}
          component={() => new Promise<LoadedComponent<P>>(getComponent)}
          componentProps={componentProps}
        />
      </div>
    </PageErrorBoundary>
  );
}
