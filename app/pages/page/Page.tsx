/*
 * Shows a page's children only to users who may see them, and decides this again on each render
 * from the user in its props. A refused user gets the sign-in prompt alone, without the error
 * boundary or the scroll container. For an admitted one the container sits inside the boundary, so
 * when a child throws, the fallback replaces the container too and brings its own app-page
 * element.
 */
import './Page.css';
import { useRouter } from '#app/components/router.tsx';
import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { PageErrorBoundary } from './PageErrorBoundary.tsx';
import type { PageProps } from './pageTypes.ts';
import { RequireConnexionPage } from './RequireConnexionPage.tsx';
import { useFocusMemory } from './useFocusMemory.ts';
import { useKeyboardScroll } from './useKeyboardScroll.ts';
import { useScrollMemory } from './useScrollMemory.ts';

/** The wrapper of every page: access check, error boundary and scroll container. */
export function Page({ className, allowedOnly, children, ...rest }: PageProps) {
  const { location } = useRouter().route;
  if (allowedOnly && !isAdmitted(rest.user.currentUser?.detail)) {
    return <RequireConnexionPage {...rest} />;
  }
  return (
    <PageErrorBoundary
      eventId={rest.event.eventid}
      location={location.pathname + location.search}
      fallback={
        <div className={classNames('app-page haserror', className)}>
          <div className="message">
            <i className="medallion velmar-warning" aria-hidden="true" />
            Unexpected error...
          </div>
        </div>
      }
    >
      <ScrollContainer className={className}>{children}</ScrollContainer>
    </PageErrorBoundary>
  );
}

/** Mounts once the user is admitted, because its hooks look for the element on mount. */
function ScrollContainer({ className, children }: Pick<PageProps, 'className' | 'children'>) {
  // The hooks share this ref. React attaches it to the div before effects run, so their effects
  // find the element on mount.
  const scroller = useScrollMemory();
  useFocusMemory(scroller);
  useKeyboardScroll(scroller);
  return (
    <div ref={scroller} className={classNames('app-page', className)}>
      {children}
    </div>
  );
}
