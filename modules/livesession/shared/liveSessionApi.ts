/*
 * Turns each operation on a live session into one request, for attendees' answers as well as for
 * running and editing the live. `live` builds the paths, and the small factories below it make the
 * functions that differ only in a command's name. Reads go through `get`, commands without a body
 * through `post`, and those with one through `postRecord`. Nothing is remembered between calls:
 * the caller passes the request managers and all ids each time. Only the live itself is passed
 * through `withLiveShapes` before the caller gets it.
 */
import { get, path, post, postRecord } from '#app/data/endpoints/endpoints.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type {
  AnswerBody,
  LiveAnswer,
  LiveAnswerStatusCode,
  LiveSession,
  OpenTextAnswer,
  SecondScreenData,
  StepResult,
} from './liveRecords.ts';
import { withLiveShapes } from './liveShapes.ts';
import type { LiveDisplayConfiguration, StepBehavior, StepKind, StepTemplate } from './stepDocuments.ts';

/**
 * Encodes each segment by itself, so that a slash in an id can't add a level to the path:
 * `live('a/b', 'result', 'c')` gives `livesessions/front/a%2Fb/result/c`.
 */
const live = (liveId: string, ...segments: (string | number)[]) =>
  ['livesessions/front', ...[liveId, ...segments].map(encodeURIComponent)].join('/');

/**
 * `JSON.stringify(undefined)` gives undefined instead of a text, so a missing document is turned
 * into null first and is sent as the text `null`.
 */
export const jsonText = (document: object | null | undefined) => JSON.stringify(document ?? null);

/**
 * The name is fixed when the API object is built, the live only at the call:
 * `liveCommand('start')` posts to `livesessions/front/7/start` for the live `7`.
 */
const liveCommand = (name: string) => (rm: RequestManagers, liveId: string) =>
  post<unknown>(rm, live(liveId, name));

/**
 * The command comes before the step's id, as in `livesessions/front/7/setcurrent/9`.
 */
const stepCommand = (name: string) => (rm: RequestManagers, liveId: string, stepId: string) =>
  post<unknown>(rm, live(liveId, name, stepId));

/**
 * Both filters are optional, and they are independent of each other. Without them the URL just
 * ends in "?".
 */
const answerList =
  (name: string) =>
  (
    rm: RequestManagers,
    liveId: string,
    stepId: string,
    status?: LiveAnswerStatusCode | null,
    fromDate?: string | null,
  ) => {
    // The status is compared with null because the code of `Draft` is 0, which a check for truth
    // would drop. An empty date is left out, like a missing one.
    const query = [status != null && path`status=${status}`, fromDate && path`fromDate=${fromDate}`];
    return get<OpenTextAnswer[]>(rm, `${live(liveId, name, stepId)}?${query.filter(Boolean).join('&')}`);
  };

export const liveSessionApi = {
  getLiveSession: (rm: RequestManagers, liveId: string) =>
    get<LiveSession>(rm, live(liveId)).then(withLiveShapes),

  /** A live without an access code may give an empty response. */
  getSecondScreenPwd: (rm: RequestManagers, liveId: string) =>
    get<{ password?: string | null } | null>(rm, live(liveId, 'secondscreenpwd')),

  allowSecondScreen: (rm: RequestManagers, liveId: string, password: string) =>
    postRecord<Response | { allowed?: boolean } | null>(rm, live(liveId, 'allowsecondscreen'), { password }),

  getMyAnswers: (rm: RequestManagers, liveId: string, userId: string) =>
    get<LiveAnswer[]>(rm, live(liveId, 'myanswers', userId)),

  // The only path here without a command's name: the step, the user and the language follow the
  // live's id directly, so their order alone tells them apart.
  addAnswers: (
    rm: RequestManagers,
    liveId: string,
    stepId: string,
    userId: string,
    lang: string,
    answer: AnswerBody,
  ) => postRecord<unknown>(rm, live(liveId, stepId, userId, lang), answer),

  startSession: liveCommand('start'),
  stopSession: liveCommand('stop'),
  resetSession: liveCommand('reset'),

  reorderSteps: (rm: RequestManagers, liveId: string, stepIds: readonly string[]) =>
    postRecord<unknown>(rm, live(liveId, 'reorder'), { stepIds }),

  getStepResult: (rm: RequestManagers, liveId: string, stepId: string) =>
    get<StepResult>(rm, live(liveId, 'result', stepId)),

  setCurrent: stepCommand('setcurrent'),
  endCurrent: stepCommand('endcurrent'),
  reopenCurrent: stepCommand('reopen'),
  removeStep: stepCommand('remove'),

  /** The three documents are JSON texts. */
  addStep: (
    rm: RequestManagers,
    liveId: string,
    stepKind: StepKind,
    template: string | null,
    attendee: string | null,
    secondScreen: string | null,
  ) => postRecord<unknown>(rm, live(liveId, 'add', stepKind), { attendee, template, secondScreen }),

  /** Unlike `addStep`, the server expects "secondscreen" in lower case here. */
  updateStep: (
    rm: RequestManagers,
    liveId: string,
    stepId: string,
    title: string | null | undefined,
    template: StepTemplate | null | undefined,
    attendee: StepBehavior | null | undefined,
    secondscreen: StepBehavior | null | undefined,
  ) =>
    postRecord<unknown>(rm, live(liveId, 'update', stepId), {
      template: jsonText(template),
      attendee: jsonText(attendee),
      secondscreen: jsonText(secondscreen),
      title,
    }),

  /** `changed` holds the title and the status only when they were edited. */
  updateLive: (
    rm: RequestManagers,
    liveId: string,
    allowAnonymous: boolean | undefined,
    onlyForRegistered: boolean | undefined,
    configuration: LiveDisplayConfiguration | null | undefined,
    secondScreen: LiveDisplayConfiguration | null | undefined,
    secondScreenPwd: string | undefined,
    changed: Pick<LiveSession, 'title' | 'status'> = {},
  ) =>
    postRecord<unknown>(rm, live(liveId, 'update'), {
      allowAnonymous,
      onlyForRegistered,
      configuration: jsonText(configuration),
      secondScreen: jsonText(secondScreen),
      secondScreenPwd,
      title: changed.title,
      status: changed.status,
    }),

  // The new status is the last segment of the path, as a number, and there is no body. Rejecting
  // the answer `a1` of step `9` ends in `answer/9/a1/1`.
  setAnswerStatus: (
    rm: RequestManagers,
    liveId: string,
    stepId: string,
    answerId: string,
    statusCode: LiveAnswerStatusCode,
  ) => post<unknown>(rm, live(liveId, 'answer', stepId, answerId, statusCode)),

  getAnswers: answerList('answers'),
  getPublishedAnswers: answerList('publishedanswers'),

  // Hiding an answer is also a request with a body, `{ showQuestion: null }`, not one without
  // data.
  sendToSecondScreen: (rm: RequestManagers, liveId: string, stepId: string, data: SecondScreenData) =>
    postRecord<unknown>(rm, live(liveId, 'secondscreendata', stepId), data),
};
