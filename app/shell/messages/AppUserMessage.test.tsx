// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act, createRef, memo, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { Router } from '#app/components/router.tsx';
import { actions } from '#app/core/messages/userMessageService.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { advanceTimers, click } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import type { AppStore, AppThunk, DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { AppUserMessage } from './AppUserMessage.tsx';

/**
 * Created anew before each test, so that no entry, route or mounted host carries over to the next
 * one.
 */
let root: TestRoot;
let store: AppStore;
let history: ReturnType<typeof createMemoryHistory>;

/**
 * Stands in for a caller's component: its button completes with 'yes', and its id is what isShown
 * looks for.
 */
const Question = ({ onCompleted, text }: DismissProps & { text?: string }) => (
  <button type="button" id="answer" onClick={() => onCompleted('yes')}>
    {text}
  </button>
);

/**
 * A different key makes React unmount the host and mount a new one, while the same key keeps it
 * and only changes the page beside it. The store and history stay the same in both cases.
 */
const renderHost = (key: string, page?: ReactNode) =>
  root.render(
    <Provider store={store}>
      <Router history={history}>
        {page}
        <AppUserMessage key={key} event={store.getState().event} />
      </Router>
    </Provider>,
  );

beforeEach(async () => {
  vi.useFakeTimers();
  root = createTestRoot();
  store = openEvent([]);
  // Starting on the second of two entries leaves '/a' behind it, so that going back has somewhere
  // to go and a wrong navigation would show in the path.
  history = createMemoryHistory({ initialEntries: ['/a', '/b'], initialIndex: 1 });
  await renderHost('first');
});

afterEach(() => {
  vi.useRealTimers();
});

/** Returns a spy that is called with the value that the prompt resolves with. */
async function dispatchPrompt(question: AppThunk<Promise<unknown>>) {
  const onResult = vi.fn();
  await act(async () => {
    // The promise is deliberately not awaited, because it stays pending until the prompt closes
    // and the test would hang before it could answer.
    store.dispatch(question).then(onResult);
  });
  return onResult;
}
const isShown = () => document.getElementById('answer') !== null;

it('resolves with the result of a message, and hides it in the store', async () => {
  const onResult = await dispatchPrompt(actions.showMessage(Question, { text: 'Really?' }));
  expect(document.querySelector('.appuserpopover.event-e1 .bloctheme-primarycolorbloc')?.textContent).toBe(
    'Really?',
  );
  await click('#answer');
  // With fake timers a closing delay passes only when the test advances the clock, so the result
  // is checked after this step.
  await advanceTimers(1200);
  expect(onResult).toHaveBeenCalledWith('yes');
  expect(isShown()).toBe(false);
  // Otherwise the phone's back button would try to close it again.
  expect(store.getState().usermessage.currentMessage?.show).toBe(false);
});

// Each row has a name, a way to close and the path expected afterwards. Going back must leave '/b'
// in place, whereas a link must really arrive at '/c'. All four resolve with undefined, as no
// answer was given.
it.each([
  ['its close button', () => click('.btnclose'), '/b'],
  ['the store', () => act(async () => store.dispatch(actions.hideModal())), '/b'],
  ['going back, without navigating', () => act(async () => history.back()), '/b'],
  ['a link, which navigates', () => act(async () => history.push('/c')), '/c'],
])('closes a modal by %s', async (_way, close, path) => {
  const onResult = await dispatchPrompt(actions.showModal(Question, 'A title', null, 'large'));
  expect(document.querySelector('.appusermodal.large h3')?.textContent).toBe('A title');
  await close();
  await advanceTimers(1200);
  expect(onResult).toHaveBeenCalledWith(undefined);
  expect(isShown()).toBe(false);
  expect(history.location.pathname).toBe(path);
});

it('stays open while a search behind it replaces the query', async () => {
  await dispatchPrompt(actions.showModal(Question));
  // Replacing the entry changes only the query here, in contrast to the push of '/c' above, which
  // closes the modal.
  await act(async () => history.replace('/b?q=ada'));
  await advanceTimers(1200);
  expect([isShown(), history.location.search]).toEqual([true, '?q=ada']);
});

// The first title holds markup, and comparing the text content shows that the tags became elements
// rather than visible text. The second is an object, since memo doesn't return a function, so it
// checks that components and language bags are told apart.
it.each([
  ['a text per language', { en: 'Your <i>opinion</i>' }],
  ['a component', memo(() => <>Your opinion</>)],
])('has a title from %s', async (_name, title) => {
  await dispatchPrompt(actions.showModal(Question, title));
  expect(document.querySelector('.appusermodal h3')?.textContent).toBe('Your opinion');
});

it('keeps a pending modal open when the layout is remounted', async () => {
  const onResult = await dispatchPrompt(actions.showModal(Question));
  // The new key unmounts the host while the question is open. The promise must stay pending, and
  // the new host must show the same entry again so that it can still be answered.
  await renderHost('second');
  await advanceTimers(1200);
  expect(onResult).not.toHaveBeenCalled();
  await click('#answer');
  await advanceTimers(1200);
  expect(onResult).toHaveBeenCalledWith('yes');
});

it('hides the modal of a page that is unmounted with the layout', async () => {
  const manager = createRef<PopoverManagerHandle>();
  // The key is unchanged, so this only adds the page's own manager next to the host.
  await renderHost('first', <PopoverManager ref={manager} />);
  await dispatchPrompt(
    actions.showModal(Question, '', null, '', null, undefined, manager.current ?? undefined),
  );
  expect(isShown()).toBe(true);
  // This render has no page, so the manager goes away together with the host. Unlike the pending
  // modal in the previous test, this one can't be shown again and must end up hidden in the store.
  await renderHost('second');
  expect(store.getState().usermessage.currentModal?.show).toBe(false);
});
