/*
 * Lists sessions, registers the user for them and fetches recommendations. A registration that
 * resolves is not yet a success: the caller has to compare the response's `code` with
 * `registrationErrorCodes`.
 */
import { date, recordOf, withShape } from '#app/data/requests/declaredShapes.ts';
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { session } from '#app/data/requests/recordShapes.ts';
import type { RegisteredSession, Session } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postText } from './endpoints.ts';

/** The server rejects a registration with a successful response that contains one of these codes. */
export const registrationErrorCodes = { sessionFull: 101, timeslotTaken: 102 } as const;

export interface RegistrationResponse {
  code?: number;
}

/**
 * The id may arrive under either spelling, and both are optional, so readers must try `id` and
 * `Id`.
 */
interface Recommendation {
  id?: string;
  Id?: string;
}

export const sessionApi = {
  sessionsDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<Session>(rm.apiv2, 'session', { ...options, record: session }),

  mine: (rm: RequestManagers) =>
    get<RegisteredSession[] | null>(rm, 'session/front/mine').then(
      withShape(recordOf([date, 'participationDate'])),
    ),

  // The path says everything, so the body is empty text. The response can be null, which carries
  // no code.
  registerToSession: (rm: RequestManagers, sessionId: string) =>
    postText<RegistrationResponse | null>(rm, path`session/front/${sessionId}/register`, ''),

  unregisterToSession: (rm: RequestManagers, sessionId: string) =>
    postText<unknown>(rm, path`session/front/${sessionId}/unregister`, ''),

  // The list comes bare or under `recommended`, or the result is null. No shape is applied, so the
  // caller has to tell these cases apart.
  recommendedSessions: (rm: RequestManagers, sessionId: string) =>
    get<{ recommended?: Recommendation[] } | Recommendation[] | null>(
      rm,
      path`session/front/recommended/${sessionId}`,
    ),
};
