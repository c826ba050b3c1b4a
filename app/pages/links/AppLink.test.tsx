// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInEvent } from '#app/testing/fakePage.tsx';
import { click } from '#app/testing/interactions.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { AppLink, type AppLinkProps } from './AppLink.tsx';

// Replaces the module with mocks, so that a test can check the call to renderToast without showing
// a toast.
vi.mock('#app/components/overlays/renderToast.ts');

/**
 * Returns the href, target and role of the first anchor in the document, with null for each one
 * that is missing.
 */
async function renderLink(props: AppLinkProps) {
  await renderInEvent(openEvent([]), () => <AppLink {...props} />);
  const link = document.querySelector('a');
  return ['href', 'target', 'role'].map((name) => link?.getAttribute(name) ?? null);
}

// Web URLs and document paths expect the target 'blank'; fragments, other schemes and pages of the
// event expect none. The first row sets both `url` and `target`, and the URL wins. In the page
// row, '{kind}' is filled from the datacontext, which gives '?tab=x'.
it.each<[string, TemplateLink, string | null, string | null]>([
  ['a URL rather than a page', { url: 'https://a.test', target: 'home' }, 'https://a.test', 'blank'],
  ['the URL for the current language', { url: { fr: '/fr', en: '/en' } }, '/en', 'blank'],
  ['a URL without a scheme', { url: 'www.a.test' }, 'https://www.a.test', 'blank'],
  ['a fragment', { url: '#map' }, '#map', null],
  ['a mail', { mailto: 'a@a.test' }, 'mailto:a@a.test', null],
  ['a phone', { tel: '+33 1' }, 'tel:+33 1', null],
  ['another app', { url: 'webcal://a.test/a.ics' }, 'webcal://a.test/a.ics', null],
  ['a document', { doc: { file: { url: '/a.pdf' } } }, '/a.pdf', 'blank'],
  [
    'a page',
    { target: 'sessiondetail', detail: ['s1'], args: '?tab={kind}' },
    '/demo/session/s1?tab=x',
    null,
  ],
  [
    'a share',
    { share: 'linkedin', target: 'sessiondetail', detail: ['s1'] },
    'https://www.linkedin.com/shareArticle?mini=true&url=http%3A%2F%2Flocalhost%3A3000%2Fdemo%2Fsession%2Fs1',
    'blank',
  ],
  ['nothing for a script URL', { url: 'javascript:steal()' }, null, null],
])('links to %s', async (_name, link, href, target) => {
  // The role is null in each row, even the one without an href: with no `onClick` and no action,
  // AppLink renders a plain anchor.
  expect(await renderLink({ link, datacontext: { kind: 'x' } })).toEqual([href, target, null]);
});

it('appends args to the existing query string', async () => {
  // The URL already has a query string, so `args` has to be joined with '&', and '{b}' becomes 2.
  const [href] = await renderLink({
    link: { url: 'https://a.test?a=1' },
    args: 'b={b}',
    datacontext: { b: 2 },
  });
  expect(href).toBe('https://a.test?a=1&b=2');
});

it('says that an event has no registration page', async () => {
  // No registration target is found for this link, so the click runs the fallback that shows the
  // toast.
  await renderLink({ link: { action: 'register' } });
  await click('a');
  expect(renderToast).toHaveBeenCalledExactlyOnceWith('registration.unavailable');
});

// A missing link and a registration without a page take different branches in AppLink, but both
// must end in an ActionAnchor.
it.each([{ action: 'login' }, { action: 'register' }, undefined])(
  'is a focusable button when it runs an action: %o',
  async (link) => {
    const onClick = vi.fn();
    // The explicit undefined must not erase the role: a default in destructuring also applies to
    // undefined, so ActionAnchor still sets 'button'.
    expect(await renderLink({ link, onClick, role: undefined })).toEqual([null, null, 'button']);
    expect(document.querySelector('a')?.tabIndex).toBe(0);
    await click('a');
    // The caller's handler runs once per click, also when the link has an action of its own.
    expect(onClick).toHaveBeenCalledOnce();
  },
);
