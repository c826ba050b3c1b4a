// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { realtimeActions } from '#app/core/realtimeService.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { advanceTimers, click, fill, textsOf } from '#app/testing/interactions.ts';
import { type ApiRequest, renderInApp } from '#app/testing/renderInApp.tsx';
import type { LiveSessionDatasource } from '../data/liveDatasource.ts';
import { defaultTemplates } from '../shared/defaultTemplates.ts';
import type { LiveAnswer, LiveSession, LiveSessionState, LiveSessionStep } from '../shared/liveRecords.ts';
import { LiveSessionContent } from '../shared/player/LiveSessionContent.tsx';
import type { StepContentItem, StepKind, WaitStep } from '../shared/stepDocuments.ts';
import { LiveSessionData } from './LiveSessionData.tsx';
import { LiveSessionPageCtrl } from './LiveSessionPageCtrl.tsx';

// Vitest hoists this above the imports, so the player gets the mocked toast and the tests look at
// its calls, not at the screen.
vi.mock('#app/components/overlays/renderToast.ts');

// Fake timers and the module-wide toast mock outlive a test. Without this, a later test could hang
// on a frozen clock or count the toasts of an earlier one.
afterEach(() => {
  vi.useRealTimers();
  vi.mocked(renderToast).mockClear();
});

/**
 * The id equals the kind, so a state or an expectation can name a step by its kind. Every step
 * shares one template, whose only option has the id "a" and the label "Because".
 */
const step = (stepKind: StepKind, more?: Partial<LiveSessionStep>): LiveSessionStep => ({
  id: stepKind,
  stepKind,
  template: { question: { en: 'Why?' }, items: [{ id: 'a', title: { en: 'Because' } }], nospace: true },
  attendeeBehavior: defaultTemplates[stepKind].attendee(['en']),
  ...more,
});

/**
 * The async act lets React and the promises that are already settled catch up before the test goes
 * on.
 */
const send = (name: string, detail?: unknown) =>
  act(async () => void document.body.dispatchEvent(new CustomEvent(name, { detail })));
/**
 * Detail is nested twice: the event's own detail is the whole message, and the message holds the
 * state in a detail of its own.
 */
const sendState = (detail: LiveSessionState['detail']) => send('velmar.livesession.l1', { detail });

/**
 * Mounts the player on an in-memory datasource. The preview flag matters, since only then does the
 * player listen to "velmar.livereload", which some tests send to force a refresh. A test that
 * overrides getLiveSession may pass no steps, as the live built here is then not used.
 */
async function play(steps: LiveSessionStep[], overrides: Partial<LiveSessionDatasource> = {}) {
  const live: LiveSession = { id: 'l1', isActive: true, liveSessionSteps: steps };
  const datasource = {
    getLiveSession: async () => live,
    getMyAnswers: async () => [],
    addAnswers: vi.fn(async () => ({})),
    allowSecondScreen: async () => null,
    getPublishedAnswers: async () => [],
    ...overrides,
  };
  await renderInApp(
    <LiveSessionData datasource={datasource} eventid="e1" livesessionid="l1" isPreview>
      {(props) => <LiveSessionContent {...props} />}
    </LiveSessionData>,
  );
  return datasource;
}

/**
 * Waits for the option to appear, so it also proves that the vote is on offer. It fails if the
 * step already shows an answer in its place.
 */
async function vote(): Promise<void> {
  await click(await screen.findByLabelText('Because'));
  await click('.sendanswer');
}

// The response to the first step stays pending while the hub moves on. When it resolves at last,
// the second step must still offer its vote.
it('does not take the late answer to a step that has left for an answer to the next', async () => {
  const response = withResolvers<object>();
  const addAnswers = vi.fn<LiveSessionDatasource['addAnswers']>(() => response.promise);
  await play([step('Poke', { isActive: true }), step('ClosedQuestion', { isEnded: true })], { addAnswers });
  await click(await screen.findByText('Poke'));
  await sendState({ liveSessionStepId: 'ClosedQuestion', isEnded: false });
  await act(async () => response.resolve({}));
  await vote();
  // Argument 2 of addAnswers is the step's id and argument 5 the answer, so this checks that each
  // answer went to its own step.
  expect(addAnswers.mock.calls.map((call) => [call[2], call[5]])).toEqual([
    ['Poke', {}],
    ['ClosedQuestion', { selected: ['a'] }],
  ]);
});

// The first load starts when nothing is accepted yet, so its acceptedBefore is 0 and the vote
// survives the empty list that arrives later. The reload starts after one accepted vote, so
// slice(1) drops it, and the server's empty list stands.
it('keeps a vote accepted while the answers load, and forgets it after a reset', async () => {
  const first = withResolvers<LiveAnswer[]>();
  const getMyAnswers = vi.fn().mockReturnValueOnce(first.promise).mockResolvedValue([]);
  await play([step('ClosedQuestion', { isActive: true })], { getMyAnswers });
  await vote();
  await screen.findByText('You answered:');
  await act(async () => first.resolve([]));
  expect(textsOf('.user-answer li')).toEqual(['Because']);
  await send('velmar.livereload');
  await screen.findByLabelText('Because');
});

// The three loads are in turn: nothing yet, the vote counted, and nothing again after a reset. A
// total of 0 is only a hint of a reset, and what the server returns decides.
it('offers the vote again after a reset, but not when a state was late', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const counted = { liveSessionStepId: 'ClosedQuestion', answer: { selected: ['a'] } };
  const getMyAnswers = vi
    .fn()
    .mockResolvedValueOnce([])
    .mockResolvedValueOnce([counted])
    .mockResolvedValue([]);
  await play([step('ClosedQuestion', { isActive: true })], { getMyAnswers });
  const sendNoVotes = () => sendState({ liveSessionStepId: 'ClosedQuestion', data: { total: 0 } });
  // Nothing is answered yet, so a total of 0 must not cause a load. The count of 2 further down
  // would be reached too early otherwise.
  await sendNoVotes();
  await vote();
  await screen.findByText('You answered:');
  await sendNoVotes();
  await expect.poll(() => getMyAnswers.mock.calls.length).toBe(2);
  // The reload confirms the vote, so the state was merely late. The vote shows once, because the
  // reload began after it was accepted and so replaces the local copy.
  expect(textsOf('.user-answer li')).toEqual(['Because']);
  await sendNoVotes();
  await screen.findByLabelText('Because');
});

// The post fails, but the load that follows finds one such answer where none was known before. As
// 1 > 0, the vote counts as sent and no toast appears.
it('takes a vote for sent when only the response was lost', async () => {
  const addAnswers = vi.fn().mockRejectedValue(new Error('offline'));
  const counted = { liveSessionStepId: 'ClosedQuestion', answer: { selected: ['a'] } };
  const getMyAnswers = vi.fn().mockResolvedValueOnce([]).mockResolvedValue([counted]);
  await play([step('ClosedQuestion', { isActive: true })], { addAnswers, getMyAnswers });
  await vote();
  await screen.findByText('You answered:');
  expect(renderToast).not.toHaveBeenCalled();
});

// The server already knows the same message once, so its mere presence proves nothing. The first
// try fails and so does the check after it, which leaves the answer in doubt with a count of 1. On
// the second try the server returns two, and 2 > 1 means that the first one got through.
it('does not send a message twice that has arrived in the end', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const addAnswers = vi.fn().mockRejectedValue(new Error('offline'));
  const counted = { liveSessionStepId: 'OpenTextQuestion', answer: { question: 'How?' } };
  const getMyAnswers = vi
    .fn()
    .mockResolvedValueOnce([counted])
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue([counted, counted]);
  await play([step('OpenTextQuestion', { isActive: true })], { addAnswers, getMyAnswers });
  const input = await screen.findByRole<HTMLInputElement>('textbox');
  await fill(input, 'How?');
  await click('.sendanswer');
  // The first try is over once the field can be edited again, and the text must still be there for
  // the retry.
  await expect.poll(() => [input.value, input.readOnly]).toEqual(['How?', false]);
  await click('.sendanswer');
  await screen.findByText(/^Sent/);
  // The second click only asked for the answers and posted nothing.
  expect(addAnswers).toHaveBeenCalledOnce();
});

// The answer is rejected because the step has closed, while the last state still names it as
// current. The player then loads the live again and sets that state aside, so the new definition
// alone picks the step.
it('moves on to the running step when the hub has not told that the answered one is over', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const [poke, next] = [step('Poke', { isActive: true }), step('ClosedQuestion')];
  const live = (...liveSessionSteps: LiveSessionStep[]) => ({ id: 'l1', isActive: true, liveSessionSteps });
  const getLiveSession = vi
    .fn()
    .mockResolvedValueOnce(live(poke, next))
    .mockResolvedValue(live({ ...poke, isActive: false, isEnded: true }, { ...next, isActive: true }));
  await play([], { getLiveSession, addAnswers: vi.fn().mockRejectedValue(new Error('closed')) });
  // Without this state there would be nothing outdated to set aside, and the reload alone would be
  // enough to pass.
  await sendState({ liveSessionStepId: 'Poke', isLiveActive: true });
  await click(await screen.findByText('Poke'));
  await screen.findByLabelText('Because');
});

// The text field leaves the page when the step ends, so its content must outlive it. It does so in
// the drafts map, which LiveSessionData keeps for as long as it is mounted.
it('keeps what was typed for a step that closes and opens again', async () => {
  await play([step('OpenTextQuestion', { isActive: true })]);
  await fill(await screen.findByRole<HTMLInputElement>('textbox'), 'How?');
  await sendState({ liveSessionStepId: 'OpenTextQuestion', isEnded: true });
  expect(screen.queryByRole('textbox')).toBeNull();
  await sendState({ liveSessionStepId: 'OpenTextQuestion', isEnded: false });
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('How?');
});

// The last case is the delicate one: a state names a step that the definition lacks. That step is
// about to load, so a flash of the waiting screen would be wrong, and nothing is expected.
it.each([
  ['before the first step', { liveSessionStepId: null, isLiveActive: true }, ['Soon']],
  ['once the live has stopped', { liveSessionStepId: 'Poke', isLiveActive: false }, ['Soon']],
  ['but not while a missing step loads', { liveSessionStepId: 'new', isLiveActive: true }, []],
])('shows the waiting screen %s', async (_name, detail, expected) => {
  const waitStep: WaitStep = {
    stepKind: 'Display',
    attendeeBehavior: {
      display: { section: { content: [{ showAs: 'text', config: { text: { en: 'Soon' } } }] } },
    },
  };
  const live = { id: 'l1', isActive: true, configuration: { waitStep }, liveSessionSteps: [step('Poke')] };
  await play([], { getLiveSession: async () => live });
  await sendState(detail);
  // A step holder marked inert is left out, so only the text of the one in use counts.
  expect(textsOf('.livesession-stepholder:not([inert]) .step-text')).toEqual(expected);
});

// The definition says that the live is inactive and the second state leaves isLiveActive out. The
// button can only stay if the earlier true still holds.
it('goes on when a state says nothing of the live itself', async () => {
  const getLiveSession = async () => ({ id: 'l1', isActive: false, liveSessionSteps: [step('Poke')] });
  await play([], { getLiveSession });
  await sendState({ liveSessionStepId: 'Poke', isLiveActive: true });
  await sendState({ liveSessionStepId: 'Poke' });
  expect(textsOf('.pokebtn')).toEqual(['Poke']);
});

// A 404 gets a text of its own, unlike other failures, which say that the data cannot be loaded.
it('says that a live does not exist', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await play([], { getLiveSession: () => Promise.reject(new Response(null, { status: 404 })) });
  await screen.findByText(/This live session does not exist/);
});

// The state arrives while there is no definition to apply it to. The definition that loads later
// is inactive and has no active step, so the button shows only if that state was kept.
it('loads again after a failure, and applies the state that came meanwhile', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const getLiveSession = vi
    .fn()
    .mockRejectedValueOnce(new Error('busy'))
    .mockResolvedValue({ id: 'l1', isActive: false, liveSessionSteps: [step('Poke')] });
  await play([], { getLiveSession });
  await sendState({ liveSessionStepId: 'Poke', isLiveActive: true });
  await advanceTimers(10_000);
  expect(textsOf('.pokebtn')).toEqual(['Poke']);
  // Another minute brings no further load: the retries stop after the first success.
  await advanceTimers(60_000);
  expect(getLiveSession).toHaveBeenCalledTimes(2);
});

// Each way of recovery starts from the same failed first load and must work alone, without the
// other two.
it.each([
  ['a tap on Retry', () => click(screen.getByRole('button', { name: 'Retry' }))],
  ['the return of the network', () => act(async () => void window.dispatchEvent(new Event('online')))],
  ['a reconnection', () => send('velmar.realtime.reconnect')],
])('says that the live cannot be loaded, and shows it after %s', async (_name, recover) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const getLiveSession = vi
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ id: 'l1', isActive: true, liveSessionSteps: [step('Poke', { isActive: true })] });
  await play([], { getLiveSession });
  await screen.findByText(/Cannot load data/);
  await recover();
  await screen.findByText('Poke');

  // A live that is already shown outlasts a failed refresh.
  getLiveSession.mockRejectedValue(new Error('offline'));
  await send('velmar.livereload');
  expect(textsOf('.pokebtn, .errorstate')).toEqual(['Poke']);
});

// The first definition has no steps, so the state that names one causes a second load. The next
// state names a step that is known by then, and the count must stay at 2.
it('loads again once when a state names a step that it does not have', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const getLiveSession = vi
    .fn()
    .mockResolvedValueOnce({ id: 'l1', isActive: true })
    .mockResolvedValue({ id: 'l1', isActive: true, liveSessionSteps: [step('Poke')] });
  await play([], { getLiveSession });
  await sendState({ liveSessionStepId: 'Poke' });
  await screen.findByText('Poke');
  await sendState({ liveSessionStepId: 'Poke', data: { total: 1 } });
  expect(getLiveSession).toHaveBeenCalledTimes(2);
});

// The first definition lacks the question, and the corrected one adds it above the options. An
// attendee may pick an option before the correction arrives, so the new layout must not reset the
// choice.
it('loads at each start what the speaker may have corrected, and keeps what is picked meanwhile', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const live = (isActive: boolean, ...content: StepContentItem[]): LiveSession => ({
    id: 'l1',
    isActive,
    liveSessionSteps: [step('ClosedQuestion', { attendeeBehavior: { display: { section: { content } } } })],
  });
  // Held back so that the option can be picked while the load is still running.
  const correction = withResolvers<LiveSession>();
  const getLiveSession = vi
    .fn()
    .mockResolvedValueOnce(live(false, { showAs: 'answer' }))
    .mockReturnValue(correction.promise);
  await play([], { getLiveSession });
  const run = (isLiveActive: boolean) => sendState({ liveSessionStepId: 'ClosedQuestion', isLiveActive });
  await run(true);
  await click(await screen.findByLabelText('Because'));
  await act(async () => correction.resolve(live(true, { showAs: 'question' }, { showAs: 'answer' })));
  await screen.findByText('Why?');
  expect(screen.getByLabelText<HTMLInputElement>('Because').checked).toBe(true);
  // One load came from mounting and one from the first start.
  expect(getLiveSession).toHaveBeenCalledTimes(2);
  // Stopping and starting again must load a third time, although the step is known and has not
  // changed.
  await run(false);
  await run(true);
  await expect.poll(() => getLiveSession.mock.calls.length).toBe(3);
});

// Sleep is imitated by moving the clock 10 seconds ahead without running any timers, just as a
// suspended device finds it on waking.
it('asks once for the state after the device has slept, and never while it is awake', async () => {
  vi.useFakeTimers();
  const check = vi.spyOn(realtimeActions, 'checkLiveState');
  await play([]);
  // Timers and clock advance together here, so there is no gap that could pass for sleep.
  await advanceTimers(10_000);
  expect(check).not.toHaveBeenCalled();
  const sleep = () => vi.setSystemTime(Date.now() + 10_000);
  sleep();
  await advanceTimers(2000);
  expect(check.mock.calls).toEqual([['e1', 'l1']]);
  sleep();
  await advanceTimers(1000);
  // Both the timer and the page's return to view can reveal the same sleep. The total of 2 proves
  // that this second sleep led to one request, not two.
  document.dispatchEvent(new Event('visibilitychange'));
  await advanceTimers(1000);
  expect(check).toHaveBeenCalledTimes(2);
});

// The space is dropped while typing, and Enter sends. The first post fails and the server knows no
// such answer, so the text stays and the second click posts it again.
it('refuses spaces in a keyword, and keeps the text until the server accepts it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const addAnswers = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue({});
  // With attendeeBehavior set to null the step brings no layout, and the input must appear all the
  // same.
  await play([step('OpenTextKeyword', { isActive: true, attendeeBehavior: null })], { addAnswers });
  const input = await screen.findByRole<HTMLInputElement>('textbox');
  // The field is still empty, so this click must send nothing. The list of calls at the end would
  // show it.
  await click('.sendanswer');
  await fill(input, 'blue river{Enter}');
  await expect.poll(() => [input.value, input.readOnly]).toEqual(['blueriver', false]);
  // Style sheets can match attributes.
  expect(input.outerHTML).not.toContain('blue');
  expect(renderToast).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('could not be sent'), 'error');
  await click('.sendanswer');
  await expect.poll(() => input.value).toBe('');
  expect(addAnswers.mock.calls.map((call) => call[5])).toEqual([
    { keyword: 'blueriver' },
    { keyword: 'blueriver' },
  ]);
});

// The step defines only a section, yet its missing header must offer to add content. Arguments 2,
// 6 and 7 are the action, the area and the item. An empty area has no item to report, while a move
// passes on the very item that was clicked.
it('reports the area and the item of an edit, an empty area included', async () => {
  const onEditContent = vi.fn();
  const item = { html: {} };
  const currentStep = step('Display', { attendeeBehavior: { display: { section: { content: [item] } } } });
  const props = { livesessionid: 'l1', livesession: { id: 'l1' }, currentStep, onEditContent };
  await renderInApp(<LiveSessionContent {...props} isActive editMode />);
  await click('.step-header .action-add');
  await click(screen.getByRole('button', { name: 'Move up' }));
  expect(onEditContent.mock.calls.map((call) => [call[2], call[6], call[7]])).toEqual([
    ['add', 'header', undefined],
    ['moveup', 'section', item],
  ]);
});

/**
 * The page gets only the route parameter that it needs, hence the cast.
 */
const route = { match: { params: { livesessionid: 'l1' } } } as unknown as PageRouteProps;

// The live is for registered users only, and the local data knows of no registration. While the
// answer to "mine" is pending, the page must show the loader and not a refusal.
it('asks for the registrations, which may still be on their way, before it refuses somebody', async () => {
  const live = { id: 'l1', sessionId: 's1', onlyForRegistered: true };
  const registrations = withResolvers<unknown[]>();
  const api = ({ path }: ApiRequest) =>
    path.endsWith('/session/front/mine') ? registrations.promise : path.endsWith('/l1') ? live : [];
  const { requests } = await renderInApp(<LiveSessionPageCtrl {...route} />, { api });
  await expect.poll(() => requests.at(-1)?.path).toMatch(/mine$/);
  expect(textsOf('.livesessionpage')).toEqual(['Loading']);
  await act(async () => registrations.resolve([{ sessionId: 's1', personId: 'p1', status: 'Active' }]));
  // The live is not active, so "closed" is what an admitted user sees. It stands here for not
  // being refused.
  await screen.findByText('This live session is closed.');
});

// Nobody registers for a session that is for all, so being admitted to the event decides. The user
// starts as not registered, and only the fresh answer from "me" tells the two cases apart.
it.each([
  [true, 'This live session is closed.'],
  [false, /^You must register to this session/],
])(
  'asks whether somebody is registered for the event by now (%s), where its session is for all',
  async (isRegistered, text) => {
    const live = { id: 'l1', sessionId: 's1', onlyForRegistered: true };
    const api = ({ path }: ApiRequest) =>
      path.includes('/person/front/me') ? { id: 'p1', isRegistered } : path.endsWith('/l1') ? live : [];
    const eventData = { sessions: [{ id: 's1', isForAllAttendees: true }] };
    await renderInApp(<LiveSessionPageCtrl {...route} />, { api, eventData, user: { isRegistered: false } });
    await screen.findByText(text);
  },
);
