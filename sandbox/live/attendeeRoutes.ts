/*
 * The live-session routes for attendees: reading a live and its results, sending answers, and
 * checking the code of a second screen. Each handler gets its live already looked up by underLive.
 * An answer is checked against the kind of its step, stored with the event, and then announced
 * through the hub, so that the screens get new results.
 */
import {
  type AnswerBody,
  type LiveSessionStep,
  liveStepState,
} from '#modules/livesession/shared/liveRecords.ts';
import { nameOf } from '../api/views.ts';
import { type ApiCall, ApiError } from '../routes.ts';
import { openAnswers, stepOf, underLive } from './liveCall.ts';
import { answersOf, type StoredLive, stepResult, stepsOf } from './liveState.ts';

/**
 * Builds the answer from the fields that this kind of step knows and ignores the others, so a
 * device cannot store extra data. Throws a 400 when something is missing.
 */
function answerBody({ stepKind, template }: LiveSessionStep, fields: Record<string, unknown>): AnswerBody {
  const text = (name: string) => {
    const value = fields[name];
    // Blanks alone are refused, but an accepted text is stored as it was sent, with the spaces
    // around it.
    if (typeof value !== 'string' || !value.trim()) throw new ApiError(400, `The answer needs a ${name}.`);
    return { [name]: value };
  };
  switch (stepKind) {
    case 'Poke':
      return {};
    case 'OpenTextQuestion':
      return text('question');
    case 'OpenTextKeyword':
      return text('keyword');
    case 'ClosedQuestion':
    case 'Keywords': {
      const { selected } = fields;
      const isItem = (picked: unknown) => template?.items?.some(({ id }) => id === picked);
      // The length is checked because "every" is true for an empty list. A step without items
      // accepts no selection.
      if (Array.isArray(selected) && selected.length && selected.every(isItem)) return { selected };
      throw new ApiError(400, 'The answer needs the ids of the selected items.');
    }
    default:
      throw new ApiError(400, 'This step takes no answer.');
  }
}

function addAnswer(call: ApiCall, live: StoredLive): void {
  const { event, params, caller } = call;
  const step = stepOf(call, live);
  // Both must hold: the live is active and this step is running.
  if (!live.isActive || liveStepState(step) !== 'Running')
    throw new ApiError(400, 'This step is not running.');
  const answer = answerBody(step, call.fields);
  // Only answers that select items get a fixed id, such as "step1:ada", which allows one per
  // person and step. Questions and keywords have none, so a person can send several.
  event.put('liveanswer', {
    // A vote that is sent again, after a lost response or from a second tab, replaces the first.
    id: answer.selected && `${step.id}:${caller.accountId}`,
    liveSessionId: live.id,
    liveSessionStepId: step.id,
    // The id in the path is the device's own choice.
    userId: caller.accountId,
    userLng: params.lang,
    answer,
    answerDate: new Date().toISOString(),
    status: 'Draft',
    displayName: caller.anonymous ? null : nameOf(call.me),
  });
  // Comes after the answer is stored, so that the state sent out includes it.
  call.liveHub.sendVotes(event, live.id);
}

/** Open to any token, a visitor's included. */
export const attendeeRoutes = underLive({
  // The access code is taken out of the live here, so that it does not reach the attendees.
  GET: ({ event }, { secondScreenPwd: _secret, ...live }) => ({
    ...live,
    liveSessionSteps: stepsOf(live).map((step) => {
      const result = stepResult(event, live, step.id);
      // A step without votes has an empty list, not a result of zero.
      return { ...step, results: result.total ? [{ stepResult: result }] : [] };
    }),
  }),
  'GET status': (_call, { status, sessionId, isActive, allowAnonymous, onlyForRegistered }) => ({
    status,
    sessionId,
    isActive,
    allowAnonymous,
    onlyForRegistered,
  }),
  'GET myanswers/:userId': ({ event, caller }, live) =>
    answersOf(event, live)
      .filter(({ userId }) => userId === caller.accountId)
      .map(({ liveSessionId, liveSessionStepId, userId, userLng, answer }) => ({
        eventId: event.detail.id,
        liveSessionId,
        liveSessionStepId,
        userId,
        userLng,
        answer,
      })),
  'GET publishedanswers/:stepId': (call, live) => openAnswers(call, live, 'Published'),
  'POST allowsecondscreen': ({ fields, strict }, { secondScreenPwd }) => {
    // A live without an access code lets everyone in.
    const allowed = !secondScreenPwd || fields.password === secondScreenPwd;
    // Without "strict", a wrong code is a normal reply with "allowed" false; with it, a 403.
    if (!strict) return { allowed };
    if (!allowed) throw new ApiError(403, 'This is not the access code.');
    return null;
  },
  'POST :stepId/:userId/:lang': addAnswer,
});
