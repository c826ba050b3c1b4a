// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { bloc, content, openEvent, template } from '#app/testing/fakeEvent.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { PageArgs } from '#app/types/pages.ts';
import type { BlocContent } from '#app/types/templates.ts';
import { loadBlocsActions } from './loadBlocs.ts';
import { preloadHomePage } from './preloadHomePage.ts';

/**
 * The second content requires a sign-in and the test signs nobody in, so the first case expects
 * 'video' alone.
 */
const contents = [content('a', 'video'), content('b', 'qrcode', { requireConnexion: true })];

// '/demo' minus the matched '/demo' leaves an empty path, which means home. '/demo/sessions'
// leaves 'sessions', which is no supported language, so the thunk returns early.
it.each([
  ['the visible blocs of the home page', '/demo', contents, ['video']],
  ['nothing for another page', '/demo/sessions', contents, []],
  ['nothing for a malformed template, without throwing', '/demo', [null], []],
])('preloads %s', (_what, pathname, homeContents, types) => {
  // The stub returns an empty thunk because its result is dispatched. No module gets loaded.
  const load = vi.spyOn(loadBlocsActions, 'loadAsyncBloc').mockReturnValue(async () => {});
  const store = openEvent([template('home', { blocs: [bloc('top', homeContents as BlocContent[])] })]);
  const route = { location: { pathname }, match: { url: '/demo', params: {} } } as PageArgs;
  store.dispatch(preloadHomePage(store.getState().event.data as EventRepository, route));
  expect(load.mock.calls.flat()).toEqual(types);
});
