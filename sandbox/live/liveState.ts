/*
 * Finds lives and answers in an event's store and computes the results from them at each call.
 * `liveState` picks the active step and lets `stepResult` count its answers, which come from
 * `answersOf`. Nothing is cached here, so removed or changed answers show in the next state
 * without further work.
 */
import type {
  AnswerBody,
  KeywordResult,
  LiveAnswerStatusName,
  LiveSession,
  LiveSessionState,
  LiveSessionStep,
  StepResult,
} from '#modules/livesession/shared/liveRecords.ts';
import type { Entity } from '../model.ts';
import type { EventStore } from '../store.ts';

/** How live sessions are stored, and the results and states computed from them. */

/** A record of the kind "livesession". Results are not stored. */
export interface StoredLive extends LiveSession, Entity {
  /**
   * Not part of the shared `LiveSession` type. Whatever returns a stored live to attendees has to
   * leave it out.
   */
  secondScreenPwd?: string;
}

/** A record of the kind "liveanswer". */
export interface StoredAnswer extends Entity {
  liveSessionId: string;
  liveSessionStepId: string;
  userId: string;
  userLng: string;
  answer: AnswerBody;
  answerDate: string;
  status: LiveAnswerStatusName;
  displayName: string | null;
}

export const findLive = (event: EventStore | undefined, id: string | undefined) =>
  event?.get('livesession', id) as StoredLive | undefined;

export const stepsOf = (live: LiveSession): LiveSessionStep[] => live.liveSessionSteps ?? [];

/**
 * Without a step id, the answers to all steps of the live are returned.
 */
export const answersOf = (event: EventStore, live: LiveSession, stepId?: string): StoredAnswer[] =>
  (event.all('liveanswer') as StoredAnswer[]).filter(
    (answer) => answer.liveSessionId === live.id && (!stepId || answer.liveSessionStepId === stepId),
  );

/**
 * NFD splits accented letters into letter and mark, and the marks are then removed: "Café" becomes
 * "cafe".
 */
const reduce = (keyword: string) => keyword.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '');

export function stepResult(event: EventStore, live: LiveSession, stepId: string): StepResult {
  const given = answersOf(event, live, stepId);
  const answers = new Map<string, { total: number }>();
  const keywords = new Map<string, KeywordResult>();
  for (const { id, answer } of given) {
    // The set makes an item count once per answer, even when the answer lists it twice.
    for (const item of new Set(answer.selected)) {
      answers.set(item, { total: (answers.get(item)?.total ?? 0) + 1 });
    }
    const keyword = answer.keyword?.trim();
    // A blank keyword gets no entry, but its answer still counts in `total`.
    if (!keyword) continue;
    const reduced = reduce(keyword);
    // The first answer gives the entry its id and spelling: "Café" followed by "cafe" is one entry
    // "Café" with total 2.
    const known = keywords.get(reduced) ?? { id, keyword, reduced, total: 0 };
    keywords.set(reduced, { ...known, total: known.total + 1 });
  }
  // `total` counts answers, not choices: [a, b] and [a] give total 2, with 2 for a and 1 for b.
  return { total: given.length, answers: Object.fromEntries(answers), keywords: [...keywords.values()] };
}

export function liveState(event: EventStore, live: LiveSession): LiveSessionState {
  // An ended step stays active until another one is made current, so its result is still sent.
  const step = stepsOf(live).find(({ isActive }) => isActive);
  return {
    liveSessionId: live.id,
    detail: {
      liveSessionStepId: step?.id ?? null,
      isEnded: Boolean(step?.isEnded),
      isLiveActive: Boolean(live.isActive),
      data: step ? stepResult(event, live, step.id) : null,
    },
  };
}
