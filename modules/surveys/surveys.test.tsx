// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getSurveys } from '#app/data/storage/surveyAnswersDb.ts';
import { field } from '#app/forms/fakeForm.tsx';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { type ApiRequest, type AppOptions, renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { surveyActions } from './blocs/surveyActions.ts';

// Replaces the toast with a mock that shows nothing, so that the test of a failed send can read
// the message it was called with.
vi.mock('#app/components/overlays/renderToast.ts');
// The tests share the survey id S1, so what one leaves in localStorage could otherwise fill in the
// form of the next.
beforeEach(() => localStorage.clear());

const keys = ['first', 'second', 'third'];
/**
 * The template defines all three questions, but only as many as there are pages get a page, one
 * question each: with 2 pages, "third" is defined and shown nowhere. Only "first" is mandatory.
 * Each call builds new objects, so a test may change its survey; what is passed in "more" replaces
 * whole properties and is not merged into them.
 */
const surveyWith = (more: Partial<SurveyDefinition> = {}, pages = 1): SurveyDefinition => ({
  id: 'S1',
  scope: 'Event',
  isDefault: true,
  allowOffline: true,
  template: {
    fields: keys.map((key) => field(key, 'text', { isMandatory: key === 'first' })),
  },
  formTemplate: { groups: keys.slice(0, pages).map((key) => ({ fields: [{ key, type: 'field' }] })) },
  ...more,
});

const button = (name: string) => screen.getByRole('button', { name });
/**
 * Only the start of the label has to match, so whatever follows the key does not matter.
 */
const input = (key: string) => screen.getByLabelText<HTMLInputElement>(new RegExp(`^${key}`));
/**
 * Gives undefined while no survey is on the page and an empty text for an empty field, so the
 * tests can tell the two apart.
 */
const shownValue = () => document.querySelector<HTMLInputElement>('.surveyanswer input')?.value;
const isAnswer = ({ path }: ApiRequest) => path.endsWith('/answer');
/**
 * The bodies come in the order of sending, which lets a test tell a partial answer from the final
 * one by its index.
 */
const sent = (requests: ApiRequest[]) =>
  requests.filter(isAnswer).map(({ body }) => JSON.parse(String(body)));
/** A platform with these answers so far. */
const withAnswers =
  (answers: object[] = [], respond: () => unknown = () => ({})) =>
  (request: ApiRequest) =>
    isAnswer(request) ? respond() : answers;
const thanks = () => screen.findByText('Your answer has been treated!');

/**
 * The survey is put into the event's data after the options are spread, so a test can replace the
 * api or the user but not the survey.
 */
async function openModal(survey: SurveyDefinition, options: AppOptions = {}) {
  const app = await renderInApp(null, { api: withAnswers(), ...options, eventData: { surveys: [survey] } });
  async function open() {
    act(() => app.store.dispatch(surveyActions.evaluateEvent(null)));
    await screen.findByRole('textbox');
  }
  async function reopen() {
    await click('.btnclose');
    // The old form must have left the page first, or the search for a textbox in open() could find
    // that one and return too early.
    await waitFor(() => expect(document.querySelector('.surveyanswer')).toBeNull());
    await open();
  }
  await open();
  return { ...app, reopen };
}

describe('a survey in a modal', () => {
  it('moves on from valid pages only, and sends partial answers before the final one', async () => {
    const survey = surveyWith(
      { configuration: { saveOnTheFly: true, customlabels: { btnnext: { en: 'On' } } } },
      3,
    );
    // The second page has a label of its own, which wins over the survey's "On"; the first page
    // keeps "On".
    survey.formTemplate!.groups![1]!.customlabels = { btnnext: { en: 'Nearly there' } };
    // An empty list of conditions is met by any answer, so the channel is missing from a part only
    // because parts go out without computed properties.
    survey.formTemplate!.computedProperties = [{ when: [], set: [{ name: 'channel', val: 'app' }] }];
    // Holding back the response keeps the first send under way while the user goes on to the last
    // page and validates.
    const slowResponse = withResolvers<object>();
    const { requests } = await openModal(survey, { api: withAnswers([], () => slowResponse.promise) });
    // The mandatory question is still empty, so this click shows an error and stays on the page.
    await click(button('On'));
    await waitFor(() => expect(document.querySelector('.has-error')).not.toBeNull());
    await fill(input('first'), 'a');
    await click(button('On'));
    await click(button('Nearly there'));
    expect(textsOf('.modalfooter button')).toEqual(['Prev.', 'Validate']);
    await fill(input('third'), 'c');
    await click(button('Validate'));
    // Three answers are due by now, one for each page, but the second and third wait until the
    // first has its response.
    expect(sent(requests)).toHaveLength(1);
    expect(button('Prev.')).toHaveProperty('disabled', true);

    slowResponse.resolve({});
    await thanks();
    // Two parts, from leaving the first and the second page, and then the final answer, the only
    // one with the computed channel.
    expect(sent(requests).map(({ third, channel }) => [third, channel])).toEqual([
      [undefined, undefined],
      [undefined, undefined],
      ['c', 'app'],
    ]);
    expect(sent(requests)[2]).toMatchObject({ first: 'a', relatedKind: 'Event' });
  });

  // A part is sent only for a known user with a single answer, since the final one can then take
  // its place. In the other cases it would remain as an answer of its own. The user {} is signed
  // in and null is a visitor.
  it.each([
    ['one person’s only answer', {}, {}, 1],
    ['one of several answers', { allowMultipleAnswers: true }, {}, 0],
    ['a visitor’s answer', { allowAnonymous: true }, null, 0],
  ])('sends %s in part only if a later one can replace it', async (_case, settings, user, count) => {
    const survey = surveyWith({ configuration: { saveOnTheFly: true }, ...settings }, 2);
    const { requests } = await openModal(survey, { user });
    await fill(input('first'), 'a');
    await click(button('Next'));
    // Waiting for the second page makes a count of 0 mean that nothing was sent, not that the
    // click has yet to take effect.
    await screen.findByLabelText(/^second/);
    expect(sent(requests)).toHaveLength(count);
  });

  // The platform lists no earlier answers in these cases, so a text that is there after reopening
  // was kept on the device.
  it.each([
    ['a single answer stays for editing', {}, {}, 'mine'],
    ['one of many is forgotten', { allowMultipleAnswers: true }, {}, ''],
    ['a visitor’s is forgotten', { allowAnonymous: true }, null, ''],
  ])('keeps a draft through a failed send; once sent, %s', async (_case, settings, user, afterwards) => {
    // Used up in order: the first send fails with a 500 and the second one succeeds.
    const responses = [new Response(null, { status: 500 }), {}];
    const { reopen } = await openModal(surveyWith(settings), {
      user,
      api: withAnswers([], () => responses.shift()),
    });
    await fill(input('first'), 'mine');
    await click(button('Validate'));
    // The toast marks the end of the failed send; reopening before it would test a send still
    // under way.
    await waitFor(() => expect(vi.mocked(renderToast).mock.lastCall?.[0]).toMatch(/check your connection/));
    await reopen();
    expect(shownValue()).toBe('mine');
    await click(button('Validate'));
    await thanks();
    await reopen();
    expect(shownValue()).toBe(afterwards);
  });

  it('sends no part before it knows the earlier answer, which then fills in what is not typed', async () => {
    // The request for the earlier answer stays open until the test resolves it, so the user can
    // type and turn the page before it is known.
    const earlier = withResolvers<object[]>();
    const { requests } = await openModal(surveyWith({ configuration: { saveOnTheFly: true } }, 2), {
      api: (request) => (isAnswer(request) ? {} : earlier.promise),
    });
    await fill(input('first'), 'typed');
    await click(button('Next'));
    // The second page is open and empty: the missing answer blocks the sending of a part, not the
    // turning of pages.
    expect(shownValue()).toBe('');
    await act(async () => earlier.resolve([{ first: 'earlier', second: 'a long text' }]));
    await waitFor(() => expect(shownValue()).toBe('a long text'));
    // The part that was held back is not sent afterwards either; only the validation sends
    // something.
    expect(sent(requests)).toEqual([]);
    await click(button('Validate'));
    await thanks();
    // What was typed wins over the earlier "first", while the untouched "second" takes the earlier
    // text.
    expect(sent(requests)).toMatchObject([{ first: 'typed', second: 'a long text' }]);
  });

  it('opens with the newer answer of another device, without what was computed for it', async () => {
    const survey = surveyWith();
    // The alert belongs only to an answer of "bad". The last answer here is "better", so an alert
    // in it could only have been copied from the stored one.
    survey.formTemplate!.computedProperties = [
      { when: [{ name: 'first', op: 'eq', val: 'bad' }], set: [{ name: 'alert', val: true }] },
    ];
    const answers: object[] = [];
    const { requests, reopen } = await openModal(survey, { api: withAnswers(answers) });
    await fill(input('first'), 'good');
    await click(button('Validate'));
    await thanks();
    // The api returns this same array at each reading, so the pushed answer is what the next
    // opening finds, as if another device had sent it.
    answers.push({ first: 'bad', alert: true });
    await reopen();
    await waitFor(() => expect(shownValue()).toBe('bad'));
    await fill(input('first'), 'better');
    await click(button('Validate'));
    await thanks();
    expect(sent(requests)[1]).toMatchObject({ first: 'better' });
    expect(sent(requests)[1]).not.toHaveProperty('alert');
  });

  // Each page turned forward can be undone by one step back in the history: the first step shows
  // page one again and the second closes the modal.
  it('turns back to the page before with Back, and closes from the first one', async () => {
    const { history } = await openModal(surveyWith({}, 2));
    const back = () => act(async () => history.back());
    await fill(input('first'), 'a');
    await click(button('Next'));
    await back();
    // The modal stays in the document while it closes, so its class is looked at rather than its
    // presence.
    const isClosing = () => document.querySelector('.popover-shell.dismiss') !== null;
    expect([shownValue(), isClosing()]).toEqual(['a', false]);
    await back();
    await waitFor(() => expect(isClosing()).toBe(true));
  });

  it('starts from the answer that was queued earlier', async () => {
    const { store, reopen } = await openModal(surveyWith(), { user: { id: 'returning' } });
    // The queue is looked up by event and user, so the id must be the one that the app was opened
    // with.
    const { surveyanswers } = await getSurveys(store.getState().event.eventid!, 'returning');
    surveyanswers.insert({ surveyid: 'S1', scope: 'Event', survey: { first: 'earlier' }, date: '' });
    await reopen();
    await waitFor(() => expect(shownValue()).toBe('earlier'));
  });

  // The prompt depends on both sides: a visitor is asked to log in and an unregistered user to
  // register, unless the survey's own setting lets them in.
  it.each([
    [null, {}, 'survey.requirelogin'],
    [{ isRegistered: false }, {}, 'feedback.requireregistration'],
    [{ isRegistered: false }, { allowUnregistered: true }, undefined],
    [null, { allowAnonymous: true }, undefined],
  ])('meets the user %j, with %j, with the prompt %s', async (user, settings, prompt) => {
    const { store } = await renderInApp(null, { user });
    await act(async () => store.dispatch(surveyActions.evaluate(null, surveyWith(settings))));
    const { currentMessage, currentModal } = store.getState().usermessage;
    expect(currentMessage?.props ?? {}).toMatchObject(prompt ? { message: prompt } : {});
    // The survey opens exactly in the cases that expect no prompt.
    expect(Boolean(currentModal)).toBe(!prompt);
  });
});

const session = { id: 'talk', timeslots: [{ startDate: '2020-01-01T09:00:00' }] };
/**
 * What a page about the session hands to its blocs; the tests below expect "talk" as the relatedTo
 * of the answers given there.
 */
const onSessionPage = { entityKind: 'Session', entityid: session.id, entity: session };

describe('the bloc "survey"', () => {
  // The survey is already in the event's data and needs no fetching. The bloc names it "s1" while
  // its id is "S1", so the case of an id must not matter.
  const local = { eventData: { surveys: [surveyWith()] }, properties: { surveyId: 's1' } };

  // With the prefix "s_", the parameter "first" is not meant for the survey and the default stays,
  // whereas "s_first" replaces the default.
  it.each([
    ['?first=ignored', 'default'],
    ['?s_first=link', 'link'],
  ])('prefills a fetched survey from the link %s', async (search, value) => {
    const survey = surveyWith({ allowAnonymous: true });
    await renderBloc('survey', {
      user: null,
      properties: { surveyId: 'S1', fieldPrefix: 's_', defaultValues: { first: 'default' } },
      inputs: { location: { pathname: '/', search, hash: '' } },
      api: () => [survey],
    });
    await waitFor(() => expect(shownValue()).toBe(value));
  });

  it('shows the earlier answer about this session', async () => {
    // Three answers by the same person that differ in what they relate to: nothing, another
    // session and this one. Only the last may fill in the form.
    const answers = [null, 'other', 'talk'].map((relatedTo) => ({
      id: 'stored',
      person: { id: 'P1' },
      relatedTo,
      first: `about ${relatedTo}`,
    }));
    const api = (request: ApiRequest) => (isAnswer(request) ? {} : answers);
    const { requests } = await renderBloc('survey', { ...local, ...onSessionPage, api });
    await waitFor(() => expect(shownValue()).toBe('about talk'));
    await click(button('Validate'));
    await thanks();
    // Without the platform's own fields.
    expect(sent(requests)).toEqual([
      { first: 'about talk', relatedTo: 'talk', creationDate: expect.anything() },
    ]);
  });

  it('asks about what the link names, whatever the earlier one of several answers was about', async () => {
    // The link only settles the first question; the second is still filled in from the earlier
    // answer.
    const survey = surveyWith({ allowMultipleAnswers: true }, 2);
    await renderBloc('survey', {
      eventData: { surveys: [survey] },
      properties: { surveyId: 'S1' },
      inputs: { location: { pathname: '/', search: '?first=Room+B', hash: '' } },
      api: withAnswers([{ first: 'Room A', second: 'clean' }]),
    });
    await waitFor(() => expect(shownValue()).toBe('Room B'));
    await click(button('Next'));
    await waitFor(() => expect(shownValue()).toBe('clean'));
  });

  it.each([
    ['opens before the earlier answer if it is stored on the device', local, [], 1],
    [
      'waits for the earlier answer if it had to be fetched',
      { properties: { surveyId: 'S1' } },
      [[surveyWith()]],
      0,
    ],
  ])('%s', async (_case, options, responses, openedEarly) => {
    const earlier = withResolvers<object[]>();
    // Responses are handed out in the order of the requests: the survey first if it has to be
    // fetched, then the earlier answer, which stays open.
    const pending: unknown[] = [...responses, earlier.promise];
    const { requests } = await renderBloc('survey', { ...options, api: () => pending.shift() });
    await waitFor(() => expect(requests).toHaveLength(responses.length + 1));
    // Lets updates that are already due take place, so that a count of 0 is not just a look taken
    // too early.
    await act(async () => {});
    expect(document.querySelectorAll('.surveyanswer')).toHaveLength(openedEarly);
    await act(async () => earlier.resolve([{ first: 'earlier' }]));
    await waitFor(() => expect(shownValue()).toBe('earlier'));
  });

  it('never replaces what is typed, nor asks again when the user’s data changes', async () => {
    const lateAnswers = withResolvers<object[]>();
    const api = (request: ApiRequest) => (isAnswer(request) ? {} : lateAnswers.promise);
    const { store, requests } = await renderBloc('survey', { ...local, api });
    // The Tab leaves the field, and the late answer must not replace the text even then.
    await fill(await screen.findByRole('textbox'), 'typed{Tab}');
    await act(async () => lateAnswers.resolve([{ first: 'stored' }]));
    // With void, act gets no return value; it would treat a returned promise as asynchronous work
    // to be awaited.
    act(() => void store.dispatch({ type: 'USER_DATACHANGED' }));
    await click(button('Validate'));
    await thanks();
    expect(sent(requests)).toMatchObject([{ first: 'typed' }]);
    // Once to show the earlier answer, and once to send this one over it.
    expect(requests.filter((request) => !isAnswer(request))).toHaveLength(2);
    // The form and its buttons have gone once the answer is thanked for.
    expect(screen.queryByRole('button')).toBeNull();
  });

  it.each([
    ['a visitor’s next idea', { allowAnonymous: true }, null, ''],
    ['their only answer, to change it,', {}, {}, 'mine'],
  ])('asks for %s when the menu leads to it again', async (_case, settings, user, shown) => {
    const answers: object[] = [];
    const { history } = await renderBloc('survey', {
      user,
      eventData: { surveys: [surveyWith(settings)] },
      properties: { surveyId: 's1' },
      // The push stores the answer for later readings, and the new length it returns serves as the
      // response. The visitor's form must stay empty although the list now holds an answer.
      api: (request) => (isAnswer(request) ? answers.push({ first: 'mine' }) : answers),
    });
    await fill(await screen.findByRole('textbox'), 'mine');
    await click(button('Validate'));
    await thanks();
    // Goes to the page anew, as a click in the menu would, and the bloc has to leave its thanks
    // for a form.
    await act(async () => history.replace('/demo/'));
    await screen.findByRole('textbox');
    await waitFor(() => expect(shownValue()).toBe(shown));
  });

  // In the first case the survey is on the device but does not admit visitors; in the second the
  // bloc has a scope but no id, and the event holds no survey.
  it.each([
    ['from a visitor', { ...local, user: null }],
    ['without a survey to look for', { properties: { scope: 'Event' } }],
  ])('is hidden %s, and asks the server nothing', async (_case, options) => {
    const { requests } = await renderBloc('survey', options);
    expect([document.querySelector('.bloc-survey'), requests]).toEqual([null, []]);
  });

  it('offers to retry when its survey cannot be fetched', async () => {
    // The first request gets undefined instead of a list, which counts as a failure; the retry
    // gets the survey.
    const responses = [undefined, [surveyWith()]];
    await renderBloc('survey', { properties: { surveyId: 'S1' }, api: () => responses.shift() });
    await click(await screen.findByRole('button', { name: 'Retry' }));
    await screen.findByRole('textbox');
  });
});

it('a teaser on a session’s page opens that session’s survey, whose end page can quote the answer', async () => {
  // In the end page "entity" is the answer itself, so "entity.first" shows the text typed for the
  // first question.
  const surveyEndTemplate = { type: 'p', fields: [{ name: 'entity.first' }] };
  const { requests } = await renderBloc('teasersurvey', {
    ...onSessionPage,
    eventData: { surveys: [surveyWith({ scope: 'Session', surveyEndTemplate })] },
    content: { actions: [{ label: { en: 'Answer' } }] },
    api: withAnswers(),
  });
  await click('.bottom-actions button');
  await fill(await screen.findByRole('textbox'), 'good');
  await click(button('Validate'));
  await waitFor(() => expect(textsOf('.endpage')).toEqual(['good']));
  expect(sent(requests)).toMatchObject([{ first: 'good', relatedKind: 'Session', relatedTo: 'talk' }]);
});

it('a teaser shows as soon as a sync has brought its survey', async () => {
  const { store, eventData } = await renderBloc('teasersurvey', {
    properties: { scope: 'Event' },
    content: { actions: [{ label: { en: 'Answer' } }] },
  });
  // The insertion alone does not tell the page anything; the dispatch below does, as a sync would.
  eventData.surveys.insert(surveyWith());
  act(() => void store.dispatch({ type: 'EVENT_SETDATA', payload: eventData }));
  // Read without waiting: the button has to be there as soon as the dispatch is done.
  expect(textsOf('.bottom-actions button')).toEqual(['Answer']);
});
