/*
 * Drives the live session API of one sandbox server, shared by the tests, as a speaker and as an
 * attendee. `runningStep` gives each test its own live with one step already current, and since
 * answers are filtered by live, the votes of one test do not count in another. The first test also
 * listens on a socket and waits for the pushed states; the others check what the requests return.
 */
import { io } from 'socket.io-client';
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { requestsTo } from '#app/testing/fakeUser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { LiveAnswerStatus, type LiveSessionState } from '#modules/livesession/shared/liveRecords.ts';
import { liveSessionApi as api } from '#modules/livesession/shared/liveSessionApi.ts';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { type Sandbox, startSandbox } from '../server.ts';
import { ids, testPlatform } from '../testPlatform.ts';

let sandbox: Sandbox;
let speaker: RequestManagers;
let attendee: RequestManagers;

beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
  speaker = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.ada));
  attendee = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.bo));
  // The organiser routes compare the caller's id with the speakers of the live's session. This
  // record therefore lets Ada run the lives below, and it leaves Bo with the 403 answers that the
  // last test expects.
  sandbox.platform.event('demo')!.put('session', { id: ids.talk, speakers: [{ id: ids.ada }] });
});
afterAll(() => sandbox.close());

/**
 * Reads the live back after adding the step, because the server makes up the step's id. The
 * session is started and the step made current before the pair is returned, so callers can answer
 * at once.
 */
async function runningStep(kind: StepKind): Promise<[liveId: string, stepId: string]> {
  const { id } = sandbox.platform.event('demo')!.put('livesession', { sessionId: ids.talk });
  await api.addStep(speaker, id, kind, JSON.stringify({ items: [{ id: 'a' }, { id: 'b' }] }), null, null);
  const stepId = (await api.getLiveSession(speaker, id)).liveSessionSteps![0]!.id;
  await api.startSession(speaker, id);
  await api.setCurrent(speaker, id, stepId);
  return [id, stepId];
}

it('counts one vote per user while the step runs, and tells those who joined', async () => {
  const [live, step] = await runningStep('ClosedQuestion');
  const socket = io(`${sandbox.url}/companion`, { transports: ['websocket'] });
  // Registered before the first expectation, so the connection is closed even when the test fails
  // halfway.
  onTestFinished(() => void socket.close());
  let state: LiveSessionState | undefined;
  socket.on('livesessionstate', (message) => {
    state = message;
  });
  socket.emit('joinlive', { eventid: ids.event, liveid: live });
  // Signing in after joining must not leave the live.
  socket.emit('login', { eventid: ids.event, userid: ids.bo });
  // Joining is asynchronous. Waiting for the first state makes sure that the socket is in the live
  // before any vote changes the result.
  await expect.poll(() => state?.detail?.liveSessionStepId).toBe(step);

  const vote = (device: string, item: string, user = attendee) =>
    api.addAnswers(user, live, step, device, 'en', { selected: [item] });
  // Three votes by Bo from two devices count once, and Ada's vote is the second: hence the total
  // of 2 below, both for "a".
  for (const device of ['one', 'one', 'two']) await vote(device, 'a');
  await vote('one', 'a', speaker);
  // The step offers the items "a" and "b", so this choice is refused and must not show in the
  // total.
  await expect(vote('three', 'gone')).rejects.toMatchObject({ status: 400 });
  await expect.poll(() => state?.detail?.data).toMatchObject({ total: 2, answers: { a: { total: 2 } } });

  await api.endCurrent(speaker, live, step);
  // The item "b" exists, so here it is the ended step that causes the refusal.
  await expect(vote('three', 'b')).rejects.toMatchObject({ status: 400 });
  // Ending a step keeps its answers; the reset below is what removes them.
  expect(await api.getMyAnswers(attendee, live, 'one')).toHaveLength(1);
  await api.resetSession(speaker, live);
  expect(await api.getMyAnswers(attendee, live, 'one')).toEqual([]);
});

it('lists open answers by status, the status 0 included', async () => {
  const [live, step] = await runningStep('OpenTextQuestion');
  // Both questions come from one user and one device and both are kept, unlike votes. Sending them
  // one after the other makes "Why?" the first in the list.
  for (const question of ['Why?', 'How?'])
    await api.addAnswers(attendee, live, step, 'one', 'en', { question });
  const [first] = await api.getAnswers(speaker, live, step);
  await api.setAnswerStatus(speaker, live, step, first!.id, LiveAnswerStatus.Published);
  // `Draft` is the status 0. If a check for truthiness dropped it from the request, both questions
  // would come back.
  expect(await api.getAnswers(speaker, live, step, LiveAnswerStatus.Draft)).toMatchObject([
    { answer: { question: 'How?' } },
  ]);
  expect(await api.getPublishedAnswers(attendee, live, step)).toMatchObject([
    { displayName: 'Bo Test', answer: { question: 'Why?' } },
  ]);
});

it('stores what the editors save, and keeps the controls and the access code from attendees', async () => {
  const [live, step] = await runningStep('Poke');
  await api.updateStep(speaker, live, step, 'Tap', null, null, { display: { fullsize: true } });
  await api.updateLive(speaker, live, true, false, null, { defaultThemeId: 'dark' }, 'c0de', {
    title: 'Quiz',
  });
  const loaded = await api.getLiveSession(attendee, live);
  expect(loaded).toMatchObject({
    title: 'Quiz',
    secondScreen: { defaultThemeId: 'dark' },
    liveSessionSteps: [{ title: 'Tap', secondScreenBehavior: { display: { fullsize: true } } }],
  });
  // Searches the whole text of the response, so the code is found under whatever field name it
  // might appear.
  expect(JSON.stringify(loaded)).not.toContain('"c0de"');
  expect(await api.allowSecondScreen(attendee, live, '')).toEqual({ allowed: false });
  expect(await api.allowSecondScreen(attendee, live, 'c0de')).toEqual({ allowed: true });
  await expect(api.getSecondScreenPwd(attendee, live)).rejects.toMatchObject({ status: 403 });
  await expect(api.stopSession(attendee, live)).rejects.toMatchObject({ status: 403 });
});
