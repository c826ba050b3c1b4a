// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { AppConfig } from '#app/types/config.ts';
import { builtInConfig } from './builtInConfig.ts';
import { getInitialState, getSetUp } from './initialState.ts';
import { readConfiguration } from './readConfiguration.ts';

const event = { id: 'e1', tinyUrl: 'demo' };
// Each row gives the configured ids, the expected set-up and the expected path of the sessions
// page. The tiny URL "demo" leads the path unless an event id is configured, whatever the set-up
// is.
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
  // Without a startupEventId there is no event slice at all, so both sides are undefined.
  expect(state.event?.eventid).toBe(ids.startupEventId);
  expect(state.rootwebsite?.websiteid).toBe(setUp === 'rootwebsite' ? 'w1' : undefined);
});

it('keeps the objects of the configuration script unmerged, and defaults the missing ones', () => {
  const config = { apiUrl: '/api' } as AppConfig;
  window.velmar = { config, visualconf: { primaryColor: 'red' } };
  expect(readConfiguration()).toMatchObject({
    config: { apiUrl: '/api' },
    visualconf: { primaryColor: 'red', splashscreen: { backgroundColor: 'black' } },
  });
  // A script that sets only apiUrl gets no authority from the built-in configuration.
  expect(config.authority).toBeUndefined();
  // Clears the global, so that the next call starts from nothing and returns the built-in object
  // itself, not a copy.
  delete window.velmar;
  expect(readConfiguration().config).toBe(builtInConfig);
});
