// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { click, drawInEvent } from '#app/testing/fakePage.tsx';
import type { TemplateLink } from '#app/types/templates.ts';
import { AppLink, type AppLinkProps } from './AppLink.tsx';

async function draw(props: AppLinkProps) {
  await drawInEvent(openEvent([]), () => <AppLink {...props} />);
  const link = document.querySelector('a');
  return ['href', 'target', 'role'].map((name) => link?.getAttribute(name) ?? null);
}

it.each<[string, TemplateLink, string | null, string | null]>([
  ['an address before a page', { url: 'https://a.test', target: 'home' }, 'https://a.test', 'blank'],
  ['the address of the language', { url: { fr: '/fr', en: '/en' } }, '/en', 'blank'],
  // Without its scheme it would replace the app by a page of its own server.
  ['an address without its scheme', { url: 'www.a.test' }, 'www.a.test', 'blank'],
  ['a place in the page', { url: '#map' }, '#map', null],
  ['a mail', { mailto: 'a@a.test' }, 'mailto:a@a.test', null],
  ['a phone', { tel: '+33 1' }, 'tel:+33 1', null],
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
  ['code', { url: 'javascript:steal()' }, null, null],
  ['a registration that the event has not', { action: 'register' }, null, null],
])('leads to %s', async (_name, link, href, target) => {
  expect(await draw({ link, datacontext: { kind: 'x' } })).toEqual([href, target, null]);
});

it('puts a query into an address, after the one that it has', async () => {
  const [href] = await draw({ link: { url: 'https://a.test?a=1' }, args: 'b={b}', datacontext: { b: 2 } });
  expect(href).toBe('https://a.test?a=1&b=2');
});

it.each([{ action: 'login' }, { action: 'register' }, undefined])(
  'is a button for everyone where it does something: %o',
  async (link) => {
    const onClick = vi.fn();
    expect(await draw({ link, onClick, role: undefined })).toEqual([null, null, 'button']);
    expect(document.querySelector('a')?.tabIndex).toBe(0);
    await click('a');
    expect(onClick).toHaveBeenCalledOnce();
  },
);
