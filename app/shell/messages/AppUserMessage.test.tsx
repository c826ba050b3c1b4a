// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act, memo } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Router } from '#app/components/router.tsx';
import { actions } from '#app/core/messages/userMessageService.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import type { AppStore, AppThunk, DismissProps } from '#app/types/state.ts';
import { AppUserMessage } from './AppUserMessage.tsx';

let root: TestRoot;
let store: AppStore;
let history: ReturnType<typeof createMemoryHistory>;

const Question = ({ onCompleted, text }: DismissProps & { text?: string }) => (
  <button type="button" id="answer" onClick={() => onCompleted('yes')}>
    {text}
  </button>
);

const draw = (key: string) =>
  root.draw(
    <Provider store={store}>
      <Router history={history}>
        <AppUserMessage key={key} event={store.getState().event} />
      </Router>
    </Provider>,
  );

beforeEach(async () => {
  vi.useFakeTimers();
  root = createTestRoot();
  store = openEvent([]);
  history = createMemoryHistory({ initialEntries: ['/a', '/b'], initialIndex: 1 });
  await draw('first');
});

afterEach(() => {
  vi.useRealTimers();
});

/** What the caller has got, once it has got anything. */
async function ask(question: AppThunk<Promise<unknown>>) {
  const answer = vi.fn();
  await act(async () => {
    store.dispatch(question).then(answer);
  });
  return answer;
}
const passes = () => act(async () => vi.advanceTimersByTime(1200));
const click = (selector: string) => act(async () => document.querySelector<HTMLElement>(selector)?.click());
const isShown = () => document.getElementById('answer') !== null;

it('answers with the value of a message, and forgets it', async () => {
  const answer = await ask(actions.showMessage(Question, { text: 'Really?' }));
  expect(document.querySelector('.appuserpopover.event-e1 .bloctheme-primarycolorbloc')?.textContent).toBe(
    'Really?',
  );
  await click('#answer');
  await passes();
  expect(answer).toHaveBeenCalledWith('yes');
  expect(isShown()).toBe(false);
  // Else the phone's back button would try to close it once more.
  expect(store.getState().usermessage.currentMessage?.show).toBe(false);
});

it.each([
  ['its close button', () => click('.btnclose'), '/b'],
  ['the store', () => act(async () => store.dispatch(actions.hideModal())), '/b'],
  ['going back, which does no more than that', () => act(async () => history.back()), '/b'],
  ['a link, which leads on', () => act(async () => history.push('/c')), '/c'],
])('closes a modal by %s', async (_way, close, path) => {
  const answer = await ask(actions.showModal(Question, 'A title', null, 'large'));
  expect(document.querySelector('.appusermodal.large h3')?.textContent).toBe('A title');
  await close();
  await passes();
  expect(answer).toHaveBeenCalledWith(undefined);
  expect(isShown()).toBe(false);
  expect(history.location.pathname).toBe(path);
});

it.each([
  ['a text per language', { en: 'Your <i>opinion</i>' }],
  ['a component', memo(() => <>Your opinion</>)],
])('has a title from %s', async (_name, title) => {
  await ask(actions.showModal(Question, title));
  expect(document.querySelector('.appusermodal h3')?.textContent).toBe('Your opinion');
});

it('shows in another layout what is still to be answered', async () => {
  const answer = await ask(actions.showModal(Question));
  await draw('second');
  await passes();
  expect(answer).not.toHaveBeenCalled();
  await click('#answer');
  await passes();
  expect(answer).toHaveBeenCalledWith('yes');
});
