/*
 * Handles the requests with which speakers and organisers run and edit a live; `underLive`
 * receives the routes together with the check `requireOrganiser`. Changes in what is running go
 * through `run`, changes in the definition through `edit`, and a handler that affects both calls
 * `edit` and then sends the state itself. The steps are an array inside the live's record, so
 * changing one step means storing a new array.
 */
import { randomUUID } from 'node:crypto';
import { LiveAnswerStatus, type LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { type ApiCall, ApiError } from '../routes.ts';
import { openAnswers, stepOf, underLive } from './liveCall.ts';
import { answersOf, type StoredLive, stepResult, stepsOf } from './liveState.ts';

/**
 * Its keys also serve as the list of step kinds that "add" accepts.
 */
const newStepTitles: Record<StepKind, string> = {
  Display: 'Slide',
  Poke: 'Poke',
  ClosedQuestion: 'Poll',
  OpenTextQuestion: 'Open question',
  OpenTextKeyword: 'Word cloud',
  Keywords: 'Keywords',
};

/**
 * A session that is missing or has no speakers gives an empty list, and then only organisers pass.
 */
function requireOrganiser({ event, me }: ApiCall, live: StoredLive): void {
  const speakers = (event.get('session', live.sessionId)?.speakers ?? []) as { id: string }[];
  const isOrganiser = Array.isArray(me.kinds) && me.kinds.includes('organiser');
  if (!isOrganiser && !speakers.some(({ id }) => id === me.id)) {
    throw new ApiError(403, 'Only the speakers of the session and the organisers may do that.');
  }
}

/** Documents are sent as JSON text inside the JSON body. */
function documentIn({ fields }: ApiCall, name: string) {
  const text = fields[name];
  // A missing field and an explicit null both give null, so an update that leaves a document out
  // clears it.
  if (text == null) return null;
  try {
    return JSON.parse(text as string);
  } catch {
    throw new ApiError(400, `"${name}" must be JSON text or null.`);
  }
}

/**
 * Requests carry the status as a number in text form, while answers store its name. Comparing as
 * text makes "0" an ordinary code; an unknown or missing one gives a 400.
 */
function statusName(code: string | undefined): string {
  const found = Object.entries(LiveAnswerStatus).find(([, value]) => String(value) === code);
  if (!found) throw new ApiError(400, `There is no answer status "${code}".`);
  return found[0];
}

/** Stores a change in what is running, and sends the state. */
function run({ event, liveHub }: ApiCall, { id }: StoredLive, changes: Partial<StoredLive>): void {
  // Passes just the changed fields and relies on `put` to keep the others. The id comes last so
  // that `changes` cannot direct the write to another record. Storing comes before sending,
  // because the hub is given only the id and not the new values.
  event.put('livesession', { ...changes, id });
  liveHub.sendState(event, id);
}

/** Stores a change in the definition, and tells the screens to load it again. */
function edit({ event, liveHub }: ApiCall, { id }: StoredLive, changes: Partial<StoredLive>): void {
  event.put('livesession', { ...changes, id });
  liveHub.sendRefresh(id);
}

/**
 * Returns the new list without storing it; the caller chooses between `run` and `edit`. The step
 * is recognised by identity, so `stepOf` must return the very object from the live's list, not a
 * copy.
 */
function withChangedStep(call: ApiCall, live: StoredLive, changes: Partial<LiveSessionStep>) {
  const changed = stepOf(call, live);
  return {
    liveSessionSteps: stepsOf(live).map((step) => (step === changed ? { ...step, ...changes } : step)),
  };
}

/**
 * Without a step id, this removes the answers to all steps. `answersOf` returns a filtered copy,
 * so removing inside the loop does not disturb the iteration.
 */
function removeAnswers({ event }: ApiCall, live: StoredLive, stepId?: string): void {
  for (const { id } of answersOf(event, live, stepId)) event.remove('liveanswer', id);
}

export const organiserRoutes = underLive(
  {
    'GET secondscreenpwd': (_call, { secondScreenPwd }) =>
      secondScreenPwd ? { password: secondScreenPwd } : {},
    'POST start': (call, live) => {
      // The live is stored as active before the start is announced, so whoever reacts to the
      // announcement finds it running.
      run(call, live, { isActive: true });
      call.liveHub.announceStart(call.event, live.id);
    },
    'POST stop': (call, live) => run(call, live, { isActive: false }),
    'POST reset': (call, live) => {
      // The answers go first, so that the refresh and the state sent afterwards no longer count
      // them. The live's own `isActive` is left alone: a reset clears the steps but does not stop
      // the session.
      removeAnswers(call, live);
      const liveSessionSteps = stepsOf(live).map((step) => ({ ...step, isActive: false, isEnded: false }));
      edit(call, live, { liveSessionSteps });
      call.liveHub.sendState(call.event, live.id);
    },
    'POST reorder': (call, live) => {
      const { stepIds } = call.fields;
      const steps = stepsOf(live);
      // Equal length and the presence of each step's id together rule out gaps, strangers and
      // repeats. For the steps a and b, [a, a] lacks b, and [a, b, b] is too long.
      if (
        !Array.isArray(stepIds) ||
        stepIds.length !== steps.length ||
        steps.some(({ id }) => !stepIds.includes(id))
      ) {
        throw new ApiError(400, '"stepIds" must list every step of the live once.');
      }
      edit(call, live, {
        liveSessionSteps: steps.toSorted((a, b) => stepIds.indexOf(a.id) - stepIds.indexOf(b.id)),
      });
    },
    'POST setcurrent/:stepId': (call, live) => {
      const current = stepOf(call, live);
      // Leaves exactly one step active. The step that was active becomes ended, earlier ended ones
      // stay so, and those not yet shown stay untouched. With a active, choosing b ends a;
      // choosing a again reopens it and ends b.
      const liveSessionSteps = stepsOf(live).map((step) => ({
        ...step,
        isActive: step === current,
        isEnded: step !== current && Boolean(step.isActive || step.isEnded),
      }));
      run(call, live, { liveSessionSteps });
    },
    'POST endcurrent/:stepId': (call, live) =>
      run(call, live, withChangedStep(call, live, { isEnded: true })),
    'POST reopen/:stepId': (call, live) => run(call, live, withChangedStep(call, live, { isEnded: false })),
    'POST add/:stepKind': (call, live) => {
      const stepKind = call.params.stepKind as StepKind;
      // `Object.hasOwn` keeps inherited names such as "toString" from passing as step kinds.
      if (!Object.hasOwn(newStepTitles, stepKind))
        throw new ApiError(400, `There is no step kind "${stepKind}".`);
      // The number in the title counts the steps of all kinds: a "Poke" added after two other
      // steps is called "Poke 3". The step starts inactive, so no new state needs to be sent.
      const step: LiveSessionStep = {
        id: randomUUID(),
        liveSessionId: live.id,
        stepKind,
        title: `${newStepTitles[stepKind]} ${stepsOf(live).length + 1}`,
        isActive: false,
        isEnded: false,
        template: documentIn(call, 'template'),
        attendeeBehavior: documentIn(call, 'attendee'),
        secondScreenBehavior: documentIn(call, 'secondScreen'),
      };
      edit(call, live, { liveSessionSteps: [...stepsOf(live), step] });
    },
    'POST update/:stepId': (call, live) => {
      // Replaces the title and all three documents, so callers must send those they want to keep.
      // `isActive` and `isEnded` are not among the changes, so a running step keeps running while
      // it is edited.
      const changes = {
        title: String(call.fields.title ?? ''),
        template: documentIn(call, 'template'),
        attendeeBehavior: documentIn(call, 'attendee'),
        secondScreenBehavior: documentIn(call, 'secondscreen'),
      };
      edit(call, live, withChangedStep(call, live, changes));
    },
    'POST remove/:stepId': (call, live) => {
      // The step is looked up before the list changes, as its id selects the answers to delete and
      // its `isActive` decides about the state. Removing a step that is not active leaves the
      // state as it was.
      const removed = stepOf(call, live);
      removeAnswers(call, live, removed.id);
      edit(call, live, { liveSessionSteps: stepsOf(live).filter((step) => step !== removed) });
      if (removed.isActive) call.liveHub.sendState(call.event, live.id);
    },
    'POST update': (call, live) => {
      // The fields are treated in two ways. The flags and documents are always written, so a
      // missing one becomes false or null; the access code, title and status are written only when
      // valid, and otherwise keep their stored values.
      const { allowAnonymous, onlyForRegistered, secondScreenPwd, title, status } = call.fields;
      edit(call, live, {
        allowAnonymous: Boolean(allowAnonymous),
        onlyForRegistered: Boolean(onlyForRegistered),
        configuration: documentIn(call, 'configuration'),
        secondScreen: documentIn(call, 'secondScreen'),
        ...(typeof secondScreenPwd === 'string' && { secondScreenPwd }),
        ...(typeof title === 'string' && { title }),
        ...((status === 'Draft' || status === 'Published') && { status }),
      });
    },
    'GET answers/:stepId': (call, live) => {
      // Only an absent parameter means "all statuses". The code 0 arrives as the text "0" and is
      // looked up like the others.
      const code = call.query.get('status');
      return openAnswers(call, live, code === null ? undefined : statusName(code));
    },
    'POST answer/:stepId/:answerId/:code': (call, live) => {
      const { event, params } = call;
      // Searching among the step's own answers gives a 404 for an answer that belongs to another
      // step or live.
      const answer = answersOf(event, live, stepOf(call, live).id).find(({ id }) => id === params.answerId);
      if (!answer) throw new ApiError(404, `There is no answer "${params.answerId}".`);
      event.put('liveanswer', { id: answer.id, status: statusName(params.code) });
      if (!call.strict) call.liveHub.sendState(event, live.id);
    },
    'POST secondscreendata/:stepId': ({ liveHub, fields }, live) => liveHub.sendToWalls(live.id, fields),
    'GET result/:stepId': (call, live) => stepResult(call.event, live, stepOf(call, live).id),
  },
  requireOrganiser,
);
