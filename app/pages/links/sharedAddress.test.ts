// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { createI18nResource } from '#app/components/labels/texts.ts';
import { corePort } from '#app/core/corePort.ts';
import { fakePages } from '#app/testing/fakeCore.ts';
import { openEvent, template } from '#app/testing/fakeEvent.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { getShareData } from '../head/shareData.ts';
import { pageActions } from '../pageService.ts';
import { getSharedAddress } from './sharedAddress.ts';

/**
 * Having a detail is what makes a link name a page; the empty links in the table share the current
 * page instead.
 */
const item = { target: 'sessiondetail', detail: ['s1'] };
/**
 * Its origin differs from that of the test's window, so the results show whether the address was
 * rebuilt for people outside the shell.
 */
const outside = 'https://e.example/demo';

// An organiser's address on another origin is returned untouched, even on a phone.
it.each([
  ['the current page in a browser', false, {}, {}, window.location.href],
  ['the current page on a phone', true, {}, {}, `${outside}/sessions`],
  ['an item on a phone', true, item, {}, `${outside}/session/s1`],
  [
    'a page with an address of the organiser’s',
    true,
    {},
    { url: { en: 'https://us.example' } },
    'https://us.example',
  ],
])('%s is shared under an address that others can open', async (_what, isPhone, link, share, address) => {
  corePort.set({ ...fakePages(), getShareData });
  if (isPhone) fakeShell('ios');
  const store = openEvent([template('allsessions', { metadata: { share } })], { computedUrl: outside });
  // The current page must be set first, since sharing without an item reads it from the store.
  await store.dispatch(pageActions.initCurrentPage(null, null, 'allsessions'));
  const texts = createI18nResource(store.getState().i18n, []);
  expect(getSharedAddress(link, '/demo/session/s1', store, texts)).toBe(address);
});
