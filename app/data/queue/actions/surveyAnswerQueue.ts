import { fetchOwnAnswer } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { surveyAnswerApi } from '#app/data/endpoints/surveyAnswerApi.ts';
import { getSurveys } from '#app/data/storage/surveyAnswersDb.ts';
import { mergeOver } from '#app/helpers/records/mergeChanges.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { currentEventId, queueAction } from '../queueAction.ts';
import { queueHandlers, readFirst } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

/** Also works for anonymous users. `earlier` is the person's only answer so far, which this one replaces. */
export async function sendAnswer(
  _dispatch: AppDispatch,
  getState: GetState,
  surveyId: string,
  answer: OpenRecord,
  relatedToKind?: string,
  relatedTo?: string,
  earlier?: OpenRecord,
): Promise<AppQueueMessage<'surveyanswer'>> {
  const eventId = currentEventId(getState);
  const personId = getState().user.currentUser?.detail.id ?? null;
  const answerDate = new Date().toISOString();

  const answersDb = await getSurveys(eventId, String(personId));
  const identity = { surveyid: surveyId, scope: relatedToKind, scopeid: relatedTo };
  const stored = answersDb.surveyanswers.findOne(identity);
  const fields = { survey: answer, date: answerDate };
  if (stored) answersDb.surveyanswers.update(Object.assign(stored, fields));
  else answersDb.surveyanswers.insert({ ...identity, ...fields });
  await answersDb.save();

  return {
    type: 'surveyanswer',
    payload: { eventId, personId, surveyId, relatedTo, relatedToKind, answer, earlier, answerDate },
    correlationid: `surveyanswer-${surveyId}-${relatedTo}`,
    about: getState().event.data?.surveys.findOne({ id: surveyId })?.title,
  };
}

export const surveyActions = { sendSurvey: queueAction(sendAnswer) };

export const handlers = queueHandlers({
  surveyanswer: {
    send: readFirst(
      async (rm, { surveyId, relatedTo, earlier }) => earlier && fetchOwnAnswer(rm, surveyId, relatedTo),
      (rm, { surveyId, answer, earlier, answerDate, relatedToKind, relatedTo }, latest) => {
        const merged = mergeOver(earlier, answer, latest);
        return surveyAnswerApi.addSurveyAnswerLite(
          rm,
          surveyId,
          merged,
          answerDate,
          relatedToKind,
          relatedTo,
        );
      },
    ),
    flags: ['syncUser'],
  },
});
