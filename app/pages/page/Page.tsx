import './Page.css';
import type { ReactNode } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { EventState, UserState } from '#app/types/state.ts';
import { PageErrorBoundary } from './PageErrorBoundary.tsx';
import { RequireConnexionPage } from './RequireConnexionPage.tsx';
import { useScrollMemory } from './useScrollMemory.ts';

export interface PageProps {
  className?: string | undefined;
  /** For the event's own people: registered ones, or with a part in it. */
  allowedOnly?: boolean | undefined;
  /** Text keys for whoever isn't signed in, or not registered. */
  message?: string | undefined;
  registeredmessage?: string | undefined;
  event: EventState;
  user: UserState;
  children?: ReactNode;
}

/** The frame of every page. */
export function Page({ className, allowedOnly, children, ...rest }: PageProps) {
  const { location } = useRouter().route;
  const scroller = useScrollMemory();
  if (allowedOnly && !isAdmitted(rest.user.currentUser?.detail)) {
    return <RequireConnexionPage {...rest} />;
  }
  return (
    <PageErrorBoundary
      eventId={rest.event.eventid}
      location={location.pathname + location.search}
      fallback={
        <div className={classNames('app-page haserror', className)}>
          <div className="message">Unexpected error...</div>
        </div>
      }
    >
      <div ref={scroller} className={classNames('app-page', className)}>
        {children}
      </div>
    </PageErrorBoundary>
  );
}
