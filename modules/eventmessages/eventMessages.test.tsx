// @vitest-environment jsdom
import './module.eventmessages.teaser.ts';
import { act, screen, waitFor } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { expect, it, onTestFinished, vi } from 'vitest';
import { syncActions } from '#app/core/event/eventService.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { openApp, renderBloc } from '#app/testing/renderInApp.tsx';

/**
 * The like button and the text are both needed here: tests read `.eventmessagetext` to see which
 * messages show, and press the button to like them.
 */
const template = { type: 'div', blocs: [{ type: 'EventMessageText' }, { type: 'EventMessageItemAction' }] };
/**
 * The text doubles as the id, so texts within one test must differ. `more` is spread last and can
 * override the status, even with `undefined`.
 */
const message = (text: string, more: object = {}) => ({ id: text, text, status: 'Published', ...more });
/**
 * Retries until the texts match exactly, order included, because the messages arrive
 * asynchronously.
 */
const messagesAre = (texts: string[]) => waitFor(() => expect(textsOf('.eventmessagetext')).toEqual(texts));
const enabled = (allowAnonymous = false) => ({
  configuration: { companion: { eventMessages: { enabled: true, allowAnonymous } } },
});
/**
 * Made so that each order gives a different result: by date it is new, old, best, by likes best
 * comes first, and old and new tie at 3 likes. The refused message must not appear in either.
 */
const stored = {
  eventmessage: [
    message('old', { messageDate: '2026-01-01', likes: 3 }),
    message('refused', { status: 'Refused' }),
    message('new', { messageDate: '2026-01-02', likes: 3 }),
    message('best', { messageDate: '2025-01-01', likes: 9 }),
  ],
};

/**
 * Stands in for the real queue, so nothing is stored or sent. The spy is restored even when the
 * test fails, which keeps it from leaking into the next one.
 */
function watchQueue() {
  const enqueue = vi.spyOn(actionQueue, 'enqueue').mockReturnValue(undefined as never);
  onTestFinished(() => enqueue.mockRestore());
  return enqueue;
}

it('teases what the server returns, except refused messages, and counts a like at once', async () => {
  const enqueue = watchQueue();
  const api = () => [
    message('refused', { status: 'Refused' }),
    message('unmoderated', { status: undefined }),
  ];
  await renderBloc('teasereventmessages', { api, properties: { template } });
  await messagesAre(['unmoderated']);
  // The message starts without a `likes` value, so the first like must give 1 and taking it back
  // must give 0.
  await click(screen.getByRole('button', { pressed: false }));
  expect(textsOf('.likes')).toEqual(['1']);
  await click(screen.getByRole('button', { pressed: true }));
  expect(textsOf('.likes')).toEqual(['0']);
  await waitFor(() =>
    expect(enqueue.mock.calls.map(([queued]) => queued?.type)).toEqual([
      'addtofavorites',
      'removefromfavorites',
    ]),
  );
});

// A promise that never settles stands for a hanging server: the stored messages must show without
// waiting for its answer.
it.each([
  ['fails', () => new Response(null, { status: 500 })],
  ['never responds', () => new Promise(() => {})],
])('teases the stored messages, newest first, when the server %s', async (_name, api) => {
  // Three stored messages are published, and `maxItems` of 2 cuts off best, the oldest.
  await renderBloc('teasereventmessages', { api, eventData: stored, properties: { template, maxItems: 2 } });
  await messagesAre(['new', 'old']);
});

it.each(['eventmessageslist', 'alleventmessages'])(
  '%s sorts the stored messages when the sync fails',
  async (type) => {
    const sorts = [{ propName: 'messageDate', order: 'desc' }];
    // `sorts` runs first and gives new, old, best. Sorting by likes then moves best (9) to the
    // front and leaves new before old, as both have 3.
    const properties = { template, sorts, sort: { propName: 'likes', order: 'desc' } };
    const { requests } = await renderBloc(type, { event: enabled(), eventData: stored, properties });
    await waitFor(() => expect(requests).toHaveLength(1));
    await messagesAre(['best', 'new', 'old']);
    // The configured array belongs to the template, so the list must not add its own `sort` to it.
    expect(sorts).toHaveLength(1);
  },
);

it('tells a failed sync from an empty list, and retries it', async () => {
  // Only the first call fails; later ones return a message, so the list can fill only through the
  // retry.
  const api = vi
    .fn()
    .mockReturnValueOnce(new Response(null, { status: 500 }))
    .mockReturnValue([message('first')]);
  await renderBloc('eventmessageslist', {
    api,
    event: enabled(),
    properties: { template },
  });
  await screen.findByText(/Cannot load data/);
  await click(screen.getByRole('button', { name: 'Retry' }));
  await messagesAre(['first']);
});

it('waits for a running sync of the event before it syncs the messages', async () => {
  const { store, eventData, requests } = await openApp({ event: enabled(), api: () => [message('first')] });
  eventData.syncInProgess = true;
  const synced = store.dispatch(syncActions.syncEventMessages());
  expect(requests).toEqual([]);
  // Nothing else in this test clears the flag, so the dispatched sync would keep waiting without
  // this line.
  eventData.syncInProgess = false;
  await synced;
  expect(eventData.eventmessage.count()).toBe(1);
});

it('keeps the text when queueing fails, and posts it once on a double click', async () => {
  // Only the first call throws. Later calls fall back to the return value set in `watchQueue`.
  const enqueue = watchQueue().mockImplementationOnce(() => {
    throw new Error('storage is full');
  });
  const properties = { maxChars: 5, additionalProperties: { room: 'A' } };
  await renderBloc('sendeventmessage', { user: null, event: enabled(true), properties });
  // The limit of 5 cuts the typed text to "Hello", which is also what must be posted below.
  await fill('textarea', 'Hello there');
  expect(textsOf('.character-counter')).toEqual(['5/5']);
  const send = screen.getByRole('button');
  await click(send);
  await screen.findByText(/An error occured/);

  // Both clicks happen in one `act`, before React renders again, so a button disabled by the first
  // render after the click would come too late to stop the second.
  await act(async () => {
    send.click();
    send.click();
  });
  await screen.findByText('Your question was sended');
  // `slice(1)` drops the call that threw. The array must then hold exactly one payload, although
  // `toMatchObject` lets that payload have further fields.
  expect(enqueue.mock.calls.slice(1).map(([queued]) => queued?.payload)).toMatchObject([
    { message: 'Hello', additionalProperties: { room: 'A' } },
  ]);
});

it('asks before a picture that is being uploaded is lost', async () => {
  const { history } = await renderBloc('sendeventmessage', {
    event: enabled(),
    properties: { allowSendPicture: true },
    // The upload never finishes, so the picture is still under way when the navigation is tried.
    api: () => new Promise(() => {}),
  });
  const picture = await screen.findByLabelText<HTMLInputElement>(/Picture/);
  await userEvent.upload(picture, new File(['x'], 'boat.png', { type: 'image/png' }));
  act(() => history.push('/demo/elsewhere'));
  await screen.findByText('Unsaved changes');
  // The path is unchanged: the navigation is held back while the question is open.
  expect(history.location.pathname).toBe('/demo/');
});

it('asks a visitor to sign in where posts need an author, without an error notice', async () => {
  await renderBloc('sendeventmessage', { user: null, event: enabled() });
  await fill('textarea', 'Hello');
  await click(screen.getByRole('button'));
  await screen.findByText('You should be logged in to send a message.');
  // The selector also matches `.info`, so a single result shows both that the text was kept and
  // that no notice was rendered.
  expect(textsOf('textarea, .info')).toEqual(['Hello']);
});
