// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { expect, it, vi } from 'vitest';
import { enterPopoverStack } from '#app/components/popoverStack.ts';
import type { AppConfig } from '#app/types/config.ts';
import { metadataActions } from './appMetaDataService.ts';
import { beforeBackNavigation } from './backNavigation.ts';
import { builtInConfig } from './builtInConfig.ts';
import { getInitialState, getSetUp } from './initialState.ts';
import { readConfiguration } from './readConfiguration.ts';
import { storeFactory } from './store.ts';
import { actions as messageActions } from './userMessageService.ts';

const event = { id: 'e1', tinyUrl: 'demo' };
// A website id decides the set-up only together with a customer id, so w1 alone still starts as
// 'anyevent'. The page URLs depend on the event id instead: the last row starts as 'rootwebsite',
// yet its path is /sessions without the tiny URL, because startupEventId is set.
it.each<[Partial<AppConfig>, string, string]>([
  [{}, 'anyevent', '/demo/sessions'],
  [{ startupEventId: 'e1' }, 'fixedevent', '/sessions'],
  [{ startupWebsiteId: 'w1' }, 'anyevent', '/demo/sessions'],
  [{ startupWebsiteId: 'w1', startupCustomerId: 'c1' }, 'rootwebsite', '/demo/sessions'],
  [{ startupWebsiteId: 'w1', startupCustomerId: 'c1', startupEventId: 'e1' }, 'rootwebsite', '/sessions'],
])('starts %o as %s', (ids, setUp, sessions) => {
  const config = { ...builtInConfig, ...ids };
  const state = getInitialState(config);
  expect(getSetUp(config)).toBe(setUp);
  expect(state.appMetaData?.urls.pageUrl(event, 'en', 'sessions')).toBe(sessions);
  expect(state.event?.eventid).toBe(ids.startupEventId);
  expect(state.rootwebsite?.websiteid).toBe(setUp === 'rootwebsite' ? 'w1' : undefined);
});

it('takes what the configuration script set, whole, and completes the rest', () => {
  const config = { apiUrl: '/api' } as AppConfig;
  window.velmar = { config, visualconf: { primaryColor: 'red' } };
  expect(readConfiguration()).toMatchObject({
    config: { apiUrl: '/api' },
    visualconf: { primaryColor: 'red', splashscreen: { backgroundColor: 'black' } },
  });
  // The script's own object must stay as it was: taking over single built-in fields would mix two
  // environments.
  expect(config.authority).toBeUndefined();
  // The defaults are only assigned where a value is missing, so the object set above has to go
  // before the built-in configuration can show up.
  delete window.velmar;
  expect(readConfiguration().config).toBe(builtInConfig);
});

const Shown = () => null;

it('closes what lies on top before it goes back', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const store = storeFactory(getInitialState(builtInConfig));
  const history = createMemoryHistory({ initialEntries: ['/a', '/b'] });
  const press = () => beforeBackNavigation(store, history);

  // Opens four layers that the store knows, then a popover that is kept on a stack of its own.
  store.dispatch(messageActions.showModal(Shown, 'title'));
  store.dispatch(messageActions.showMessage(Shown));
  store.dispatch(metadataActions.notifCenter(true));
  store.dispatch(metadataActions.toggleMenu());
  const popover = enterPopoverStack();

  // Counts the open layers in the store. The popover isn't among them, so it needs the separate
  // checks below.
  const open = () => {
    const { appMetaData, usermessage } = store.getState();
    return [
      appMetaData.showMenu,
      appMetaData.showNotificationCenter,
      usermessage.currentMessage?.show,
      usermessage.currentModal?.show,
    ].filter(Boolean).length;
  };
  // Four presses close one store layer each, from 4 down to 0. The fifth finds none left there but
  // is still held back, because the popover hasn't left its stack. Only after leave() does a press
  // return true and move from /b to /a.
  for (const left of [3, 2, 1, 0, 0]) {
    expect(press()).toBe(false);
    expect(open()).toBe(left);
  }
  expect(history.location.pathname).toBe('/b');
  popover.leave();
  expect(press()).toBe(true);
  expect(history.location.pathname).toBe('/a');
});
