import type { RequestManagers } from '#app/types/requests.ts';
import type { AnswerBody } from '../shared/liveRecords.ts';
import { liveSessionApi as api } from '../shared/liveSessionApi.ts';

type EventId = string | undefined;

/** How the player and the second screen reach the server. The event's id is already in the request managers. */
export const createLiveDatasource = (rm: RequestManagers) => ({
  getLiveSession: (_eventId: EventId, liveId: string) => api.getLiveSession(rm, liveId),
  getMyAnswers: (_eventId: EventId, liveId: string, userId: string) => api.getMyAnswers(rm, liveId, userId),
  addAnswers: (
    _eventId: EventId,
    liveId: string,
    stepId: string,
    userId: string,
    lang: string,
    answer: AnswerBody,
  ) => api.addAnswers(rm, liveId, stepId, userId, lang, answer),
  allowSecondScreen: (_eventId: EventId, liveId: string, password: string) =>
    api.allowSecondScreen(rm, liveId, password),
  getPublishedAnswers: (_eventId: EventId, liveId: string, stepId: string) =>
    api.getPublishedAnswers(rm, liveId, stepId),
});

export type LiveSessionDatasource = ReturnType<typeof createLiveDatasource>;

/** Which live to show, and where it comes from. */
export interface LiveSource {
  datasource: LiveSessionDatasource;
  eventid: string;
  livesessionid: string;
}
