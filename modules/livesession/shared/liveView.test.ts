/*
 * Checks how a loaded live and the last state message combine into what is shown: whether the live
 * is active, which step is current, whether that step has ended, and its result. One definition
 * with two steps serves all cases, and only the state's detail changes.
 */
import { expect, test } from 'vitest';
import type { LiveSession, LiveSessionState } from './liveRecords.ts';
import { liveView } from './liveView.ts';

/**
 * The totals differ, 7 and 3, so a result read from the wrong step would show.
 */
const live: LiveSession = {
  id: 'live',
  isActive: true,
  liveSessionSteps: [
    { id: 'past', stepKind: 'ClosedQuestion', isEnded: true, results: [{ stepResult: { total: 7 } }] },
    { id: 'current', stepKind: 'Poke', isActive: true, results: [{ stepResult: { total: 3 } }] },
  ],
};

test.each<[string, LiveSessionState['detail'], [boolean, string | undefined, boolean, number | undefined]]>([
  ['no state: the records', undefined, [true, 'current', false, 3]],
  ['a step that runs again', { liveSessionStepId: 'past', isEnded: false }, [true, 'past', false, 7]],
  [
    'an ended step with a newer result',
    { liveSessionStepId: 'current', isEnded: true, data: { total: 9 } },
    [true, 'current', true, 9],
  ],
  ['a step that is not loaded yet', { liveSessionStepId: 'new' }, [true, undefined, false, undefined]],
  ['a stopped live', { isLiveActive: false }, [false, undefined, false, undefined]],
])('%s', (_name, detail, expected) => {
  // An undefined detail passes no state at all, and the step is then found by its isActive flag.
  const { isActive, step, ended, result } = liveView(live, detail && { detail });
  expect([isActive, step?.id, ended, result?.total]).toEqual(expected);
});
