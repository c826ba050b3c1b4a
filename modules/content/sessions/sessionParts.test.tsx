// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { advanceTimers, click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import type { PageRecord } from '#app/types/pages.ts';
import type { Session } from '#app/types/records.ts';
import { partnerApi } from '#modules/partnerworkspace/shared/partnerApi.ts';
import '../teasers/module.commonteasers.ts';
import { at, fieldNode, itemOf, runningEvent } from '../testing/fakeContent.ts';
import { registerSessionPageBlocs } from './sessionPageBlocs.ts';

// Has to run before the first renderBloc call, which finds these blocs by their registered type.
registerSessionPageBlocs();
// Restores the real clock even when a test fails halfway, so fake timers can't leak into the next
// one.
afterEach(() => void vi.useRealTimers());

/**
 * Has no timeslots, so it can't overlap another session; a refusal as occupied has to come from
 * the server's answer.
 */
const workshop: Session = { id: 's1', quota: 10, placesAvailable: 7 };
/**
 * Waits for the button and matches its accessible name, so it finds icon buttons by aria-label
 * too, and links with the role of a button.
 */
const button = (name: string | RegExp) => screen.findByRole<HTMLButtonElement>('button', { name });

/**
 * The options are spread last, so a test can replace the running event.
 */
const renderPart = (type: string, session: Session, options?: AppOptions) =>
  renderInApp(<ItemTemplate template={{ type }} data={session} />, { event: runningEvent(), ...options });

it.each(['entityactions.session', 'sessionitemaction'])(
  '%s offers no session of another audience',
  async (type) => {
    // The default user isn't of the kind vip, so neither template may show a button.
    await renderPart(type, { ...workshop, forKinds: ['vip'] });
    expect(screen.queryByRole('button')).toBeNull();
  },
);

const added = { registeredSessions: [{ sessionId: 's1', status: 'Active' as const }] };

// The audience doesn't hide the button from a visitor, from a user who isn't registered for the
// event, or from an attendee who already has the session and must be able to remove it.
it.each<[string, AppOptions, name: string]>([
  ['a visitor', { user: null }, 'Add to my agenda'],
  ['a user who is not registered', { user: { isRegistered: false } }, 'Add to my agenda'],
  ['an attendee who has it', { userData: added }, 'Remove from my agenda'],
])('offers %s a session of another audience', async (_who, options, name) => {
  const session = { ...workshop, forKinds: ['vip'] };
  await renderPart('entityactions.session', session, { eventData: { sessions: [session] }, ...options });
  await button(name);
});

it('keeps a refusal on the detail page', async () => {
  // Code 102 is the refusal for a session at the same time. The detail button itself turns into
  // that message and stays disabled, whereas the list item shows its refusal beside the button for
  // a while.
  await renderPart('entityactions.session', workshop, { api: () => ({ code: 102 }) });
  await click(await button('Add to my agenda'));
  expect((await button('You already have a session at the same time')).disabled).toBe(true);
});

it('shows a refusal on an item for three seconds, and sends a double click once', async () => {
  // Left unresolved until both clicks are done, so the second one arrives while the first request
  // is still pending.
  const response = withResolvers();
  const { requests } = await renderPart('sessionitemaction', workshop, { api: () => response.promise });
  await click('button');
  await click('button');
  // The clock is faked before the answer arrives, because the timer that clears the message starts
  // only when the refusal is shown.
  vi.useFakeTimers();
  response.resolve({ code: 101 });
  await screen.findByText('This session is full.');
  // The message lasts 3000 milliseconds: it is still there after 2800, and the further 200 reach
  // the limit.
  await advanceTimers(2800);
  expect(textsOf('.session-error')).toHaveLength(1);
  await advanceTimers(200);
  expect([textsOf('.session-error'), requests.filter(({ method }) => method === 'POST').length]).toEqual([
    [],
    1,
  ]);
});

it.each(['velmar.livesession.start.l1', 'velmar.realtime.reconnect'])(
  'offers to join after %s',
  async (name) => {
    // The api returns this same object on each call, so changing it below acts as a change on the
    // server.
    const live = { status: 'Published', isActive: false };
    const session = { id: 's1', liveSessionId: 'l1', speakers: [{ id: 'p1' }] };
    await renderPart('entityactions.session', session, { api: () => live });
    // Manage appears because the user is the speaker p1; join is missing as long as the live
    // session is inactive.
    await button('Manage my live');
    expect(screen.queryByText('Join live session')).toBeNull();
    live.isActive = true;
    // The change goes unnoticed until this event. The first event name ends in the live session's
    // id, l1, while the reconnect event names no session.
    act(() => void document.body.dispatchEvent(new Event(name)));
    expect((await button('Join live session')).getAttribute('href')).toBe('/demo/livesession/l1');
  },
);

describe("on a workspace's sessions page", () => {
  // The tinyurl and the exhibitor account are both needed: with either one missing, the item would
  // show the agenda button instead of these tools.
  const render = (exhibitorsSessionsExportMode: number) =>
    renderInApp(
      <ItemTemplate
        template={{
          type: 'sessionitemaction',
          properties: { itemActionLinks: [{ name: 'Share', url: 'https://share.test/' }] },
        }}
        data={{ id: 's1', title: { en: 'x'.repeat(60) } }}
        page={{ tinyurl: 'partnersessions', data: {} } as PageRecord}
        datacontext={{ customcontext: { exhibitorAccount: { exhibitorId: 'x1' } } }}
      />,
      { event: runningEvent({ exhibitors: { exhibitorsSessionsExportMode } }) },
    );

  it('an item has links and the export of leads instead of the agenda button', async () => {
    const exportSessionLeads = vi.spyOn(partnerApi, 'exportSessionLeads').mockResolvedValue();
    await render(1);
    const links = screen.getAllByRole('link').map((link) => link.getAttribute('href'));
    // The sharing link has no args, so it gets the default session path; the second link leads to
    // the session's own page.
    expect(links).toEqual(['https://share.test/session/s1', '/demo/session/s1']);
    await click(screen.getByRole('button'));
    // The export code is imported on click, so the call can be checked only after that import has
    // settled.
    await act(vi.dynamicImportSettled);
    expect(exportSessionLeads).toHaveBeenCalledWith(
      expect.anything(),
      'x1',
      `Leads - ${'x'.repeat(56)}...`,
      { order: [{ by: 'ScanDate', desc: true }] },
      expect.objectContaining({ Session: 'Session', PersonJobTitle: 'Job title' }),
    );
  });

  it('the event can forbid the export', async () => {
    // The account still suppresses the agenda button, so forbidding the export leaves no button at
    // all.
    await render(2);
    expect(screen.queryByRole('button')).toBeNull();
  });
});

/**
 * The later session is listed before the earlier one, so the expected order can come only from
 * sorting by date.
 */
const sessions = [
  workshop,
  { id: 'late', timeslots: at('15:00', '16:00') },
  { id: 'early', timeslots: at('09:00', '10:00') },
];
const sessionPage = { entityKind: 'Session', entityid: 's1', eventData: { sessions } };

// The answer may be an object with a recommended list or a bare array, and an entry may write its
// key as Id or id. The null entry and the unknown id are dropped without failing the rest.
it.each([
  [{ recommended: [{ Id: 'late' }, null, { id: 'gone' }, { id: 'early' }] }],
  [[{ id: 'late' }, { id: 'early' }]],
])('recommends the known sessions of %j by date', async (response) => {
  await renderBloc('recommendedsessions', {
    ...sessionPage,
    properties: { template: fieldNode('id') },
    api: () => response,
  });
  await waitFor(() => expect(textsOf('.velmar-item')).toEqual(['early', 'late']));
});

describe('questions', () => {
  // Contains tags, a lone < and an ampersand, so parsing it as HTML or escaping it twice would
  // change the text that the tests compare.
  const question = { id: 'm1', text: '<b>1 < 2</b> & more', likes: 4 };
  // Leaving the user out keeps the default signed-in user; null stands for a visitor.
  const renderQuestions = (user?: null, api: AppOptions['api'] = () => [question]) =>
    renderBloc('teasersessionmessages', {
      ...sessionPage,
      user,
      properties: { template: itemOf(fieldNode('text'), { type: 'sessionmessageitemaction' }) },
      api,
    });

  it('arrive once the network is back', async () => {
    // Only the first call fails. The later ones succeed, so the question can appear only if the
    // online event triggers another request.
    const api = vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue([question]);
    await renderQuestions(null, api);
    expect(textsOf('.velmar-item .text')).toEqual([]);
    act(() => void window.dispatchEvent(new Event('online')));
    await waitFor(() => expect(textsOf('.velmar-item .text')).toEqual([question.text]));
  });

  it('read as they were typed, and a second click takes a like back', async () => {
    await renderQuestions();
    const heart = await button('Like this question');
    expect(textsOf('.velmar-item .text')).toEqual([question.text]);
    // The count goes from 4 to 5 within a synchronous act, so it is checked without waiting for a
    // reply.
    act(() => heart.click());
    expect([textsOf('.likes'), heart.ariaPressed]).toEqual([['5'], 'true']);
    await act(async () => heart.click());
    expect([textsOf('.likes'), heart.ariaPressed]).toEqual([['4'], 'false']);
  });

  it('prompt a visitor who likes one', async () => {
    await renderQuestions(null);
    await click(await button('Like this question'));
    await screen.findByText('You should be logged in to like a message.');
    // The like was refused, so the count must still be the original 4.
    expect(textsOf('.likes')).toEqual(['4']);
  });

  // A refused question stays in the field so that the visitor doesn't lose it; a sent one leaves
  // the field empty.
  it.each([
    [false, 'You should be logged in to send a message.', 'Why?'],
    [true, 'Your question has been sent', ''],
  ])('of a visitor, with anonymous questions %s', async (allowAnonymous, message, kept) => {
    const event = runningEvent({ companion: { sessionMessages: { allowAnonymous } } });
    await renderBloc('sendsessionmessage', { ...sessionPage, event, user: null, api: () => ({}) });
    await fill('textarea', 'Why?');
    await click(await button('Send your question'));
    await screen.findByText(message);
    // Neither outcome may leave a failed mark, since being asked to log in isn't a failed sending.
    expect([screen.getByRole<HTMLTextAreaElement>('textbox').value, textsOf('.failed')]).toEqual([kept, []]);
  });

  it.each([
    ['a visitor', null, { requireConnexion: true }, 0],
    ['a user', {}, { requireConnexion: true }, 1],
    ['someone who is not registered', { isRegistered: false }, { requireRegistration: true }, 0],
    ['an attendee', { isRegistered: true }, { requireRegistration: false }, 0],
  ])('can be asked by %s (%j) under the rule %j: %i', async (_who, user, properties, count) => {
    await renderBloc('sendsessionmessage', { ...sessionPage, user, properties });
    // Counts text fields instead of looking for a message, so 0 means that the form offers nowhere
    // to type.
    expect(screen.queryAllByRole('textbox')).toHaveLength(count);
  });

  it('keep their text after a failure, whose message does not come back later', async () => {
    await renderBloc('sendsessionmessage', { ...sessionPage, api: () => ({}) });
    // Only the first call throws. The second click reaches the real queue with the text that was
    // kept, without typing it again.
    vi.spyOn(actionQueue, 'enqueue').mockImplementationOnce(() => {
      throw new Error('The queue is broken');
    });
    // Text made only of spaces counts as empty, so the button stays disabled.
    await fill('textarea', '  ');
    expect(await button('Send your question')).toHaveProperty('disabled', true);
    await fill('textarea', 'Why?');
    await click('.actions button');
    await screen.findByText(/An error has occured/);
    await click('.actions button');
    await screen.findByText('Your question has been sent');
    // Typing the next question has to clear the last message, or the old result would seem to
    // belong to the new text.
    await fill('textarea', 'And then?');
    expect(textsOf('.info')).toEqual([]);
  });
});
