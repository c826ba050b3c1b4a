/*
 * Gives the board its calls to the server with the request managers and the live's id already
 * filled in. Most are passed through `bound`; the others are written out because they pick fields
 * from a record or do more than one thing. It keeps no state of its own.
 */
import type { RequestManagers } from '#app/types/requests.ts';
import type {
  LiveSession,
  LiveSessionStep,
  SecondScreenData,
} from '#modules/livesession/shared/liveRecords.ts';
import { liveSessionApi as api, jsonText } from '#modules/livesession/shared/liveSessionApi.ts';
import { secondScreenChannel } from '#modules/livesession/shared/secondScreenChannel.ts';
import type { JsonEditing } from '#modules/livesessioneditors/shared/panel/EditJsonButton.tsx';

/** The title and the status are present only when they were edited, and the access code when it is known. */
export type LiveSettings = Omit<LiveSession, 'id' | 'liveSessionSteps'> & {
  /**
   * The key must be given even when the code is unknown, so a caller can't leave it out unnoticed.
   */
  secondScreenPwd: string | undefined;
};

/** The organiser's calls, bound to one live. */
export function createBoardDatasource(rm: RequestManagers, eventId: string, liveSessionId: string) {
  // Drops the first two parameters and keeps the types of the rest: `getLiveSession()` calls
  // `api.getLiveSession(rm, liveSessionId)`. The function is called apart from `api`, so it must
  // not rely on `this`.
  const bound =
    <Args extends unknown[], Result>(call: (rm: RequestManagers, liveId: string, ...args: Args) => Result) =>
    (...args: Args) =>
      call(rm, liveSessionId, ...args);
  return {
    eventId,
    liveSessionId,
    getLiveSession: bound(api.getLiveSession),
    getSecondScreenPwd: bound(api.getSecondScreenPwd),
    startSession: bound(api.startSession),
    stopSession: bound(api.stopSession),
    resetSession: bound(api.resetSession),
    reorderSteps: bound(api.reorderSteps),
    setCurrentStep: bound(api.setCurrent),
    endCurrentStep: bound(api.endCurrent),
    reopenCurrentStep: bound(api.reopenCurrent),
    deleteStep: bound(api.removeStep),
    addStep: bound(api.addStep),
    setAnswerStatus: bound(api.setAnswerStatus),
    getAnswers: bound(api.getAnswers),
    sendToSecondScreen: (stepId: string, data: SecondScreenData) => {
      // Not every hub passes the data on.
      const channel = secondScreenChannel(liveSessionId);
      // Posted before the request, so listeners on the channel don't wait for the server and get
      // the data even if the request fails.
      channel.postMessage(data);
      channel.close();
      return api.sendToSecondScreen(rm, liveSessionId, stepId, data);
    },
    stepResult: bound(api.getStepResult),
    // Takes a whole step but sends only these fields; a changed `stepKind` would not be sent.
    updateStep: ({ id, title, template, attendeeBehavior, secondScreenBehavior }: LiveSessionStep) =>
      api.updateStep(rm, liveSessionId, id, title, template, attendeeBehavior, secondScreenBehavior),
    /** Adds a step with the documents of one that was removed. */
    restoreStep: ({ stepKind, template, attendeeBehavior, secondScreenBehavior }: LiveSessionStep) =>
      api.addStep(
        rm,
        liveSessionId,
        stepKind,
        jsonText(template),
        jsonText(attendeeBehavior),
        jsonText(secondScreenBehavior),
      ),
    // The settings go as single values and once more as a whole, which also carries the title and
    // the status if they are present.
    updateLive: (live: LiveSettings) =>
      api.updateLive(
        rm,
        liveSessionId,
        live.allowAnonymous,
        live.onlyForRegistered,
        live.configuration,
        live.secondScreen,
        live.secondScreenPwd,
        live,
      ),
  };
}

/**
 * Derived from the function above, so a call added there appears here by itself.
 */
export type LiveSessionBoardDatasource = ReturnType<typeof createBoardDatasource> & JsonEditing;
