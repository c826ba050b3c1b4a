// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { createI18nResource } from '#app/components/labels/texts.ts';
import { corePort } from '#app/core/corePort.ts';
import { fakePages } from '#app/testing/fakeCore.ts';
import { openEvent, template } from '#app/testing/fakeEvent.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { getShareData } from '../head/shareData.ts';
import { pageActions } from '../pageService.ts';
import { getUrlToShare } from './urlToShare.ts';

/**
 * With a detail and the page path given below, this link makes getUrlToShare choose the item's
 * page. The empty links of the other rows fall back to the current page's share data.
 */
const item = { target: 'sessiondetail', detail: ['s1'] };
const publicRoot = 'https://e.example/demo';

// The last row has no scheme, so `new URL` throws in isOwnOrigin and the text is returned
// unchanged, even on a phone.
it.each([
  ['the current page in a browser', false, {}, {}, window.location.href],
  ['the current page on a phone', true, {}, {}, `${publicRoot}/sessions`],
  ['an item on a phone', true, item, {}, `${publicRoot}/session/s1`],
  [
    'a page with a configured share URL',
    true,
    {},
    { url: { en: 'https://us.example' } },
    'https://us.example',
  ],
  ['a page whose share URL has no scheme', true, {}, { url: { en: 'www.example.org' } }, 'www.example.org'],
])('%s is shared with a public URL', async (_what, isPhone, link, share, url) => {
  corePort.set({ ...fakePages(), getShareData });
  // In a shell, a URL of the window's own origin is replaced by one under the event's computedUrl,
  // so '/demo/session/s1' becomes `${publicRoot}/session/s1`.
  if (isPhone) fakeShell('ios');
  const store = openEvent([template('allsessions', { metadata: { share } })], { computedUrl: publicRoot });
  // Without a current page, getPublicShareUrl has no record to build the second row's URL from.
  await store.dispatch(pageActions.initCurrentPage(null, null, 'allsessions'));
  const texts = createI18nResource(store.getState().i18n, []);
  expect(getUrlToShare(link, '/demo/session/s1', store, texts)).toBe(url);
});
