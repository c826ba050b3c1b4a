// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act, useState } from 'react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { Router } from '#app/components/router.tsx';
import { onBackButton } from '#app/platform/shell.ts';
import { AppUserMessage } from '#app/shell/messages/AppUserMessage.tsx';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { metadataActions } from './appMetaDataService.ts';
import { beforeBackNavigation } from './backNavigation.ts';
import { actions as messageActions } from './messages/userMessageService.ts';
import { storeFactory } from './store.ts';

/**
 * A modal whose popover is open from the start. The popover closes through its own state, so the
 * modal around it must survive the first press.
 */
function FormWithPicker() {
  const [isPicking, setPicking] = useState(true);
  return (
    <Popover show={isPicking} onhide={() => setPicking(false)}>
      <i id="picker" />
    </Popover>
  );
}

it('closes one overlay per press, topmost first, before going back', async () => {
  const store = storeFactory();
  const history = createMemoryHistory({ initialEntries: ['/a', '/b'] });
  onBackButton(() => beforeBackNavigation(store, history));
  await createTestRoot().render(
    <Provider store={store}>
      <Router history={history}>
        <AppUserMessage event={store.getState().event} />
      </Router>
    </Provider>,
  );
  // Opens everything at once, on top of the picker's host page /b.
  await act(async () => {
    store.dispatch(metadataActions.notifCenter(true));
    store.dispatch(metadataActions.toggleMenu());
    store.dispatch(messageActions.showModal(FormWithPicker));
  });

  // Lists what is open, topmost first, then the path. A popover with the class "dismiss" counts as
  // closed even while its element is still in the document.
  const open = () => {
    const { appMetaData, usermessage } = store.getState();
    const isOpen = {
      picker: document.querySelector('.popover-shell:not(.dismiss) #picker'),
      modal: usermessage.currentModal?.show,
      menu: appMetaData.showMenu,
      notifications: appMetaData.showNotificationCenter,
      [history.location.pathname]: true,
    };
    return Object.entries(isOpen).flatMap(([name, is]) => (is ? name : []));
  };
  const seen = [open().join(' ')];
  // Four presses close the four overlays, and the fifth goes back from /b to /a.
  for (let press = 0; press < 5; press += 1) {
    // act() applies the resulting renders before the next snapshot is taken.
    await act(async () => document.dispatchEvent(new Event('backbutton')));
    seen.push(open().join(' '));
  }
  // The modal closes before the menu, although beforeBackNavigation checks the menu first. This
  // order needs an open modal to count as an open popover too.
  expect(seen).toEqual([
    'picker modal menu notifications /b',
    'modal menu notifications /b',
    'menu notifications /b',
    'notifications /b',
    '/b',
    '/a',
  ]);
});
