// @vitest-environment jsdom
import { act, cleanup, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { useRouter } from '#app/components/router.tsx';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { appendMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import type { DiscussionMessage, DiscussionThread } from '#app/types/records.ts';
import { MySpaceMessagesSmartphone } from './MySpaceMessagesSmartphone.tsx';

// The tests share one document, so a screen left mounted would answer the queries of the next
// test.
afterEach(cleanup);

/** Owns the selection as the messages section does. */
function Section() {
  const { history, route } = useRouter();
  const [current, setCurrent] = useState<DiscussionThread | null>(null);
  // Each selection is also written to the URL, and the resulting location goes back down as a
  // prop. Closing pushes an empty search, which removes the discussion from the URL.
  const select = (thread: DiscussionThread | null) => {
    setCurrent(thread);
    history.push({ search: thread ? `?discussion=${thread.id}` : '' });
  };
  return (
    <MySpaceMessagesSmartphone
      location={route.location}
      currentDiscussion={current}
      onDiscussionSelected={select}
    />
  );
}

/**
 * Renders the section with two threads, Bo and Cy, and opens Bo through the URL.
 */
async function openThread(user: AppOptions['user'] = {}) {
  // The new id for each call is also a participant in both threads, which leaves Bo or Cy as the
  // other person.
  const id = crypto.randomUUID();
  const discussionThreads = ['Bo', 'Cy'].map((name) => ({
    id: name,
    thread: { id: name, participants: [{ id }, { id: name, firstname: name }] },
  }));
  // Queued actions are recorded and not carried out, so a sent message gets no answer from a
  // server. `queued` reads their payloads.
  const enqueue = vi.spyOn(actionQueue, 'enqueue').mockResolvedValue();
  onTestFinished(() => enqueue.mockRestore());
  const app = await renderInApp(<Section />, {
    user: { id, ...user },
    userData: { discussionThreads },
    path: '/demo/me?discussion=Bo',
  });
  // Waiting for the empty thread's text ensures that Bo is open before a test continues.
  await screen.findByText("You don't have any messages in this discussion.");
  // Messages are stored first and the change announced after, so that the screens read the new
  // data. Both happen within `act`, which applies the resulting renders.
  const receive = (...messages: DiscussionMessage[]) =>
    act(async () => {
      await appendMessages(app.userData, 'Bo', messages, true);
      app.store.dispatch({ type: 'USER_DATACHANGED' });
    });
  return { ...app, receive, queued: () => enqueue.mock.calls.map(([queued]) => queued?.payload) };
}

/**
 * The index is the minute of the hour, so a higher index means a later message. The sender is Bo
 * unless a test overrides it.
 */
const message = (index: number, text: string, fields?: object): DiscussionMessage => ({
  id: `m${index}`,
  person: { id: 'Bo' },
  text,
  userMessageDate: new Date(2020, 0, 1, 0, index).toISOString(),
  extendedFields: fields && JSON.stringify(fields),
});

/**
 * These helpers query again on each call, so they do not hold on to elements of an earlier render.
 * `button` throws when no button or more than one matches.
 */
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const box = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Send' });
const shownTexts = () => textsOf('.message .text');

test('shows ten messages at a time, and reads those that arrive', async () => {
  const { receive, userData } = await openThread();
  // The messages arrive newest first, from n24 down to n0, yet n24 must be shown last. Of the 25,
  // ten show at first, then 20, then all, at which point the button for previous ones is gone.
  await receive(...Array.from({ length: 25 }, (_, index) => message(24 - index, `n${24 - index}`)));
  expect([shownTexts().length, shownTexts().at(-1)]).toEqual([10, 'n24']);
  expect(userData.discussionThreads.findOne({ id: 'Bo' })?.hasUnread).toBe(false);
  await click(button('Show previous messages'));
  await click(button('Show previous messages'));
  expect([shownTexts().length, document.querySelector('.showprevious')]).toEqual([25, null]);
});

test('leaves messages unread while the page is hidden', async () => {
  const { receive, userData } = await openThread();
  // The getter is replaced because the test cannot hide the page itself. Changing its value fires
  // no event, so the test dispatches `visibilitychange` by hand.
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  onTestFinished(() => isHidden.mockRestore());
  const hasUnread = () => userData.discussionThreads.findOne({ id: 'Bo' })?.hasUnread;
  await receive(message(1, 'Are you there?'));
  expect(hasUnread()).toBe(true);
  isHidden.mockReturnValue(false);
  await act(async () => document.dispatchEvent(new Event('visibilitychange')));
  expect(hasUnread()).toBe(false);
});

test('lists a message that was sent twice once, and one from a clock that is ahead by its arrival', async () => {
  const { receive } = await openThread();
  // This message claims minute 50 but has a `messageDate` of minute 2, which places it between
  // those of minutes 1 and 3.
  const ahead = { ...message(50, 'ahead'), messageDate: message(2, '').userMessageDate };
  // The resent copy has the same text and time under another id and is dropped. The message of
  // minute 3 repeats the text at another time and stays.
  await receive(message(1, 'yes'), { ...message(1, 'yes'), id: 'resent' }, ahead, message(3, 'yes'));
  expect(shownTexts()).toEqual(['yes', 'ahead', 'yes']);
});

test('a message shows before it is saved, is sent once, and comes back to the box if saving fails', async () => {
  const { userData, queued } = await openThread();
  // Blank text must not be sent: below, `first` is the only message shown.
  await fill(box(), '  ');
  await click(button('Send'));
  // Holding the promise open lets the test look at the screen while the first save is pending.
  // Later saves go to the real method.
  const saving = withResolvers<void>();
  vi.spyOn(userData, 'save').mockReturnValueOnce(saving.promise);
  await fill(box(), 'first');
  await click(button('Send'));
  // The second click finds an empty box and must not send again.
  await click(button('Send'));
  expect([shownTexts(), box().value]).toEqual([['first'], '']);
  await fill(box(), 'second');
  saving.reject(new Error('disk'));
  // The failed text returns ahead of what was typed meanwhile, on a line of its own, and nothing
  // typed is lost.
  await waitFor(() => expect(box().value).toBe('first\nsecond'));
  await waitFor(() => expect(shownTexts()).toEqual([]));
  await click(button('Send'));
  await waitFor(() => expect(queued()).toMatchObject([{ threadId: 'Bo', text: 'first\nsecond' }]));
  // The stubbed queue delivers nothing, so the message keeps its sending label.
  expect(textsOf('.message .date')).toEqual(['sending message...']);
});

test('the selection follows the URL, and each thread keeps its own draft', async () => {
  const { history } = await openThread();
  await fill(box(), 'for Bo');
  // The selection changes here through the URL alone, without a click in the list. Cy's box is
  // empty because the draft belongs to Bo.
  act(() => history.push({ search: '?discussion=Cy' }));
  expect([textsOf('.currentthread .title'), box().value]).toEqual([['Cy'], '']);
  act(() => history.push({ search: '' }));
  // The modal remains in the document while it fades out, so the test looks for its `dismiss`
  // class and not for its absence.
  await waitFor(() => expect(document.querySelector('.myspace-messages-modal.dismiss')).not.toBeNull());
  await click('.discussion button');
  expect([history.location.search, box().value]).toEqual(['?discussion=Bo', 'for Bo']);
});

test('answers a request and an invitation on behalf of an exhibitor, beside a malformed message', async () => {
  // With two exhibitor accounts the answer has to name one, and the test expects the first, a1.
  const exhibitorAccounts = ['a1', 'a2'].map((id) => ({ id, exhibitorId: id }));
  const { receive, queued, userData } = await openThread({ exhibitorAccounts });
  // `at(10)` is a slot from 10:00 to 10:30 on the same day.
  const at = (hour: number) => ({
    startDate: `2030-05-01T${hour}:00:00`,
    endDate: `2030-05-01T${hour}:30:00`,
    capacity: 4,
  });
  // The first message has an object for a text and is left out. The second is a meeting request
  // without content: its text appears with the tags as plain characters, and it adds no second
  // Accept button, which `button('Accept')` would reject.
  await receive(
    message(0, {} as string),
    message(1, '<b>broken</b>', { type: 'meetingrequest', payload: {} }),
    message(2, 'Coffee?', {
      type: 'meetingrequest',
      payload: { requestedMeetingId: 'r', timeslots: [at(10), at(11)] },
    }),
  );
  expect(shownTexts()).toEqual(['<b>broken</b>', 'Coffee?']);
  // With two slots on offer, accepting has to wait until one is chosen.
  expect(button('Accept').disabled).toBe(true);
  await click(button(/11:00/));
  await click(button('Accept'));
  // Once answered, the request shows neither buttons nor a loader, so the button counts below
  // concern the invitations alone.
  await waitFor(() => expect(textsOf('.message-meeting button, .message-meeting .loader')).toEqual([]));

  const meeting = { id: 'i', location: 'Bar', timeslots: [{ ...at(12), roomName: 'Nef' }] };
  const invitation = message(3, 'Join us', { type: 'meetinginvite', payload: { meeting } });
  // An invitation sent by the user has no answer buttons. The same one from Bo does.
  await receive({ ...invitation, id: 'own', person: { id: userData.userId } });
  expect(textsOf('.message-meeting button')).toEqual([]);
  await receive(invitation);
  // Both copies show the time, with the slot's room name, Nef, in place of the meeting's location,
  // Bar.
  expect(textsOf('.when')).toEqual(Array(2).fill('Nef, May 1, 2030 12:00 PM - 12:30 PM'));
  await click(button('Deny'));
  // The first payload carries the chosen slot of 11:00 and the account. The second declines with a
  // text key instead of a translated sentence.
  await waitFor(() =>
    expect(queued()).toMatchObject([
      { ...at(11), messageId: 'm2', requestedMeetingId: 'r', exhibitorAccountId: 'a1' },
      { messageId: 'm3', meetingId: 'i', text: 'trad:discussionthreads.msg.declinemeetinginvitation' },
    ]),
  );
});

// A user who has not decided yet is asked for consent, while one who agreed sees the empty list.
test.each([
  [null, 'Activate the networking'],
  [true, "You don't have any messages"],
])(
  'the chat page of a user without threads whose consent is %s shows %j',
  async (allowNetworking, text) => {
    await renderBloc('discussionthread', { user: { id: crypto.randomUUID(), allowNetworking } });
    await screen.findByText(text);
  },
  20_000,
);

test('the chat page shows the text of an invitation, which only the newer screens can answer', async () => {
  const id = crypto.randomUUID();
  const discussionThreads = [{ id: 'Bo', thread: { id: 'Bo', participants: [{ id }, { id: 'Bo' }] } }];
  const { userData, store } = await renderBloc('discussionthread', {
    user: { id, allowNetworking: true },
    userData: { discussionThreads },
    path: '/demo/chat?discussion=Bo',
  });
  const payload = { meeting: { id: 'i', location: 'Bar' } };
  // The bloc is rendered without `openThread`, so storing the message and announcing it are done
  // by hand.
  await act(async () => {
    await appendMessages(userData, 'Bo', [message(1, 'Join us', { type: 'meetinginvite', payload })], true);
    store.dispatch({ type: 'USER_DATACHANGED' });
  });
  // The text alone is shown, with no meeting block to answer in.
  expect([shownTexts(), textsOf('.message-meeting')]).toEqual([['Join us'], []]);
});
