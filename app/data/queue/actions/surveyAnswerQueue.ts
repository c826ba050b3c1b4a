/*
 * Saves a survey answer on the device, queues it, and merges it with the person's latest answer on
 * the server when it is sent. `sendAnswer` puts into the message what the merge will need: the
 * answer being replaced, the one this device stored before, the text separators and the keys to
 * compare. The handler reads first, then merges and adds the result.
 */
import { answersTo, fetchOwnAnswer } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { surveyAnswerApi } from '#app/data/endpoints/surveyAnswerApi.ts';
import { getSurveys } from '#app/data/storage/surveyAnswersDb.ts';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { textSeparators } from '#app/helpers/records/mergeTexts.ts';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { mergeLate, readFirst } from '../lateMessages.ts';
import { currentEventId, queueAction } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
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
  questions?: readonly EntityFieldTemplate[],
): Promise<AppQueueMessage<'surveyanswer'>> {
  const eventId = currentEventId(getState);
  const personId = getState().user.currentUser?.detail.id ?? null;
  const answerDate = new Date().toISOString();

  const answersDb = await getSurveys(eventId, String(personId));
  const identity = { surveyid: surveyId, scope: relatedToKind, scopeid: relatedTo };
  const stored = answersDb.surveyanswers.findOne(identity);
  // Has to be read before the update below, because `Object.assign` changes `stored` in place and
  // `stored.survey` would then be the new answer.
  const sent = earlier && stored?.survey;
  const fields = { survey: answer, date: answerDate };
  if (stored) answersDb.surveyanswers.update(Object.assign(stored, fields));
  else answersDb.surveyanswers.insert({ ...identity, ...fields });
  await answersDb.save();

  const texts = textSeparators(questions);
  // An answer also has computed values, which are not among the questions.
  const keys = questions && [...questions.map(({ key }) => key), ...Object.keys(answer)];
  const about = { surveyId, relatedTo, relatedToKind, questions: keys };
  return {
    type: 'surveyanswer',
    payload: { eventId, personId, ...about, answer, earlier, sent, texts, answerDate },
    correlationid: correlationIds.surveyAnswer(surveyId, relatedTo),
    about: getState().event.data?.surveys.findOne({ id: surveyId })?.title,
  };
}

export const surveyActions = { sendSurvey: queueAction(sendAnswer) };

export const handlers = queueHandlers({
  surveyanswer: {
    send: readFirst(
      async (rm, { personId, surveyId, relatedTo, earlier }) => {
        // Without an earlier answer there is nothing to merge with, so this makes no request.
        const latest = earlier && (await fetchOwnAnswer(rm, surveyId, relatedTo));
        // Each answer that replaces another one gets a new id.
        return latest && { ...latest, id: [personId, surveyId, relatedTo].join() };
      },
      async (rm, message, stored, context) => {
        const { id, ...record } = stored ?? {};
        const latest = answersTo(message.questions, record);
        const { surveyId, answer, sent = {}, texts, answerDate, relatedToKind, relatedTo } = message;
        // Parts of the server's answer that equal what this device stored last count as the user's
        // own. They replace those parts of `earlier`, so the merge doesn't take them for somebody
        // else's change. With 'warm' in `earlier` and 'hot' both in `sent` and on the server, the
        // merge starts from 'hot'.
        const own = Object.entries(latest).filter(
          ([key, value]) => key in sent && isSameValue(value, sent[key]),
        );
        const earlier = message.earlier && { ...message.earlier, ...Object.fromEntries(own) };
        // `latest` is an object even if nothing was read, so `stored &&` keeps that case apart
        // from an empty answer.
        const merged = await mergeLate({ changed: answer, earlier, texts }, stored && latest, context);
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
