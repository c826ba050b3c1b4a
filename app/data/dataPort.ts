import { createPort } from '#app/helpers/port.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';

/** The store services that the syncs and the action queue call. They are injected from a higher layer. */
export interface DataPort {
  /** Returns the current event's request managers, or new ones for any other event. */
  getEventRequestManager(eventId: string): AppThunk<Promise<RequestManagers>>;
  setCurrentUser(detail: UserDetail, repository: UserRepository): AppThunk<void>;
  syncCurrentUser(force?: boolean): AppThunk<Promise<unknown> | undefined>;
  syncCurrentUserLeads(force?: boolean): AppThunk<Promise<unknown> | undefined>;
  syncCurrentUserMeetings(force?: boolean): AppThunk<Promise<unknown> | undefined>;
  syncCurrentEvent(force?: boolean): AppThunk<Promise<unknown>>;
  syncEventMessages(force?: boolean): AppThunk<Promise<unknown>>;
  trackAction(category: string, action: string, label?: string): AppThunk<void>;
  notifyRequireLogin(message?: unknown, parentElt?: Element | null): AppThunk<void>;
  notifyRequireRegistration(message?: unknown, parentElt?: Element | null): AppThunk<void>;
}

export const dataPort = createPort<DataPort>('data');
