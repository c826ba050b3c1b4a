/*
 * What the live-session routes have in common. underLive turns short route names into full ones
 * and finds the live before a handler runs, while stepOf and openAnswers do the same kind of
 * lookup for steps and answers. Whatever is missing ends as a 404.
 */
import type { LiveSessionStep, OpenTextAnswer } from '#modules/livesession/shared/liveRecords.ts';
import { type ApiCall, ApiError, type Routes } from '../routes.ts';
import { answersOf, findLive, type StoredLive, stepsOf } from './liveState.ts';

/** Handlers by "METHOD path", with the path below the live's own. */
export type LiveRoutes = Record<string, (call: ApiCall, live: StoredLive) => unknown>;

/**
 * "GET status" becomes "GET livesessions/front/:liveId/status", and a bare "GET" stands for the
 * live itself.
 */
export function underLive(routes: LiveRoutes, check?: (call: ApiCall, live: StoredLive) => void): Routes {
  return Object.fromEntries(
    Object.entries(routes).map(([row, handle]) => {
      const [method, path] = row.split(' ');
      const withLive = (call: ApiCall) => {
        const live = findLive(call.event, call.params.liveId);
        if (!live) throw new ApiError(404, `There is no live session "${call.params.liveId}".`);
        // Runs when the live is known but before the handler, so a check that throws keeps the
        // handler from running.
        check?.(call, live);
        return handle(call, live);
      };
      return [`${method} livesessions/front/:liveId${path ? `/${path}` : ''}`, withLive];
    }),
  );
}

export function stepOf({ params }: ApiCall, live: StoredLive): LiveSessionStep {
  const step = stepsOf(live).find(({ id }) => id === params.stepId);
  if (!step) throw new ApiError(404, `There is no step "${params.stepId}".`);
  return step;
}

/** The answers to the step that the path names, oldest first, without the device's id. */
export function openAnswers(call: ApiCall, live: StoredLive, status: string | undefined): OpenTextAnswer[] {
  // A missing or unreadable date counts as 0, which lets all answers through.
  const since = Date.parse(call.query.get('fromDate') ?? '') || 0;
  // Without a status, answers of any status pass. An answer given exactly at "since" is included.
  return answersOf(call.event, live, stepOf(call, live).id)
    .filter((answer) => (!status || answer.status === status) && Date.parse(answer.answerDate) >= since)
    .map(({ id, liveSessionStepId, status, answerDate, displayName, answer }) => ({
      id,
      liveSessionStepId,
      status,
      answerDate,
      displayName,
      answer,
    }));
}
