// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { expect, it } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { ActionQueueStatus } from './ActionQueueStatus.tsx';
import { actionQueue } from './appActionQueue.ts';

it('shows what waits and sends it at a press', async () => {
  const store = legacy_createStore(() => ({ user: { currentUser: null } }));
  const { dispatch, getState } = store as never;
  let accept = () => {};
  actionQueue.registerHandlers({
    deed: () => new Promise((resolve) => (accept = () => resolve(undefined))),
  });
  const { host, draw } = createTestRoot();
  await draw(
    <Provider store={store}>
      <ActionQueueStatus />
    </Provider>,
  );
  await act(() => actionQueue.enqueue({ type: 'deed', payload: 1 }, dispatch, getState, false));
  const button = host.querySelector('button');
  const waiting = actionQueue.getQueueCount();

  await act(async () => button?.click());
  expect([waiting, button?.disabled, button?.className]).toEqual([
    1,
    true,
    'lightbtn btnprocessqueue processing',
  ]);
  await act(async () => accept());
  expect([actionQueue.getQueueCount(), button?.disabled]).toEqual([0, false]);
});
