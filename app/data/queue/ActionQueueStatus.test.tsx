// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { expect, it } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { ActionQueueStatus } from './ActionQueueStatus.tsx';
import { actionQueue } from './appActionQueue.ts';

it('shows the pending actions and sends them on click', async () => {
  const store = legacy_createStore(() => ({ user: { currentUser: null } }));
  const { dispatch, getState } = store as never;
  // Replaced once the handler runs. Its promise stays pending until the test calls `accept`, which
  // holds the queue in its processing state long enough to be checked.
  let accept = () => {};
  actionQueue.registerHandlers({
    action: () => new Promise((resolve) => (accept = () => resolve(undefined))),
  });
  const { host, render } = createTestRoot();
  await render(
    <Provider store={store}>
      <ActionQueueStatus />
    </Provider>,
  );
  await act(() => actionQueue.enqueue({ type: 'action', payload: 1 }, dispatch, getState, false));
  const button = host.querySelector('button');
  // Read before the click, so the first expectation covers the queue as enqueue left it.
  const pendingCount = actionQueue.getQueueCount();

  // Waits for the click to take effect but not for the action, which is still unresolved here.
  await act(async () => button?.click());
  expect([pendingCount, button?.disabled, button?.className]).toEqual([
    1,
    true,
    'lightbtn btnprocessqueue processing',
  ]);
  // Resolving the handler's promise inside act lets the queue empty and the button render again
  // before the last check.
  await act(async () => accept());
  expect([actionQueue.getQueueCount(), button?.disabled]).toEqual([0, false]);
});
