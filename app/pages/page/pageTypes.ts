import type { ReactNode } from 'react';
import type { PageActions, PageInputs, PageRecord } from '#app/types/pages.ts';
import type { EventState, UserState } from '#app/types/state.ts';

export interface PageProps {
  className?: string | undefined;
  /** Restricts the page to users who are registered or have a role in the event. */
  allowedOnly?: boolean | undefined;
  /** Text keys shown to users who are not signed in, or not registered. */
  message?: string | undefined;
  registeredmessage?: string | undefined;
  event: EventState;
  user: UserState;
  children?: ReactNode;
}

export interface DynamicPageContentProps extends PageInputs {
  page: PageRecord;
  pageActions: PageActions;
  className?: string | undefined;
}
