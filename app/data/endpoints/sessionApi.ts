import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { RegisteredSession, Session } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postText } from './endpoints.ts';

/** The server accepts a registration that it can't honour, and says so by a code. */
export const registrationRefusals = { sessionFull: 101, timeslotTaken: 102 } as const;

export interface RegistrationAnswer {
  code?: number;
}

export const sessionApi = {
  sessionsDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<Session>(rm.apiv2, 'session', options),

  mine: (rm: RequestManagers) => get<RegisteredSession[] | null>(rm, 'session/front/mine'),

  registerToSession: (rm: RequestManagers, sessionId: string) =>
    postText<RegistrationAnswer | null>(rm, path`session/front/${sessionId}/register`, ''),

  unregisterToSession: (rm: RequestManagers, sessionId: string) =>
    postText<unknown>(rm, path`session/front/${sessionId}/unregister`, ''),

  recommendedSessions: (rm: RequestManagers, sessionId: string) =>
    get<{ recommended?: { id?: string; Id?: string }[] } | null>(
      rm,
      path`session/front/recommended/${sessionId}`,
    ),
};
