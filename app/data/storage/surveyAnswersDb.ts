import { eventInstant } from '#app/helpers/eventTime.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository, SurveyAnswersDb } from '#app/types/database.ts';
import type { Session, StoredSurveyAnswer } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { openShared, saveDatabase } from './databases.ts';

/** A user's answers to the event's surveys, stored in a separate database. */
export async function getSurveys(eventId: string, personId: string): Promise<SurveyAnswersDb> {
  const db = await openShared(`${eventId}-${personId}-surveys`);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    surveyanswers: db.addCollection<StoredSurveyAnswer>('surveys'),
    save: () => saveDatabase(db, logger, 'error saving survey answers'),
  };
}

/** Returns the user's answers to a survey about one entity, such as a session or an exhibitor. */
export async function getSurvey(
  eventId: string,
  personId: string,
  surveyId: string,
  scope?: string,
  scopeId?: string,
): Promise<StoredSurveyAnswer[]> {
  const { surveyanswers } = await getSurveys(eventId, personId);
  return surveyanswers.data.filter(
    (answer) =>
      sameId(answer.surveyid, surveyId) && answer.scope === scope && sameId(answer.scopeid, scopeId),
  );
}

/** The survey that evaluates a session, once the session has begun. */
export function getSessionSurvey(
  { eventDetail, surveys }: EventRepository,
  session: Session,
): SurveyDefinition | undefined {
  const start = session.timeslots?.[0]?.startDate;
  if (!start || Date.now() < eventInstant(start, eventDetail.data[0]?.timeZone)) return undefined;
  const own = session.surveyId ? surveys.findOne({ id: session.surveyId }) : undefined;
  return own ?? surveys.findOne({ scope: 'Session', isDefault: true });
}
