// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { otherSiteUrl, parseLiveMarkup } from './liveMarkup.ts';

/**
 * A page of the app, another service of its platform, and a URL that isn't configured. The last
 * has no host, so it must neither throw nor match.
 */
const own = ['https://app.test/en', 'https://identity.test/connect', undefined];

it.each([
  ['https://player.test/embed?a=1', 'https://player.test/embed?a=1'],
  ['//maps.test/embed', 'https://maps.test/embed'],
  ['https://app.test/en/me', undefined],
  ['http://user@APP.test:80/', undefined],
  ['//app.test/', undefined],
  ['\\\\app.test/', undefined],
  [' ht\ttps://identity.test/', undefined],
  ['/en/me', undefined],
  ['en/me', undefined],
  ['', undefined],
  ['https://', undefined],
  ['file:///index.html', undefined],
  ['about:blank', undefined],
  ['blob:https://player.test/x', undefined],
  ['data:text/html,x', undefined],
])('frames %j as %j', (url, expected) => {
  expect(otherSiteUrl(url, own)).toBe(expected);
});

/** Text at first. When this is parsed again, the inner form is gone, and the text becomes elements. */
const hidden = (html: string) => `<form><math><mtext></form><form><mglyph><xmp></math>${html}</xmp>`;

it.each([
  ['<p class="a" id="title" style="color: red" onclick="x()" popover autofocus slot="x">a</p>'],
  ['<table><tbody><tr><td colspan="2">a</td></tr></tbody></table><img src="/a.png" alt="">'],
  ['<a href="/en/speakers">a</a><a href="#title">b</a>'],
])('keeps text, tables, pictures and links: %s', (html) => {
  const { content } = parseLiveMarkup(html);
  // Only the first case contains this run, from `onclick` up to `slot="x"`. The other two must
  // come back unchanged.
  const kept = html.replace(/ onclick.*"x"/, '');
  expect(Array.from(content.children, ({ outerHTML }) => outerHTML).join('')).toBe(kept);
});

it('takes out style sheets, and keeps nothing that parsing could bring out', () => {
  const { content, styles } = parseLiveMarkup(
    `<style>a { color: red }</style>${hidden('<style>*{}</style>')}`,
  );
  // The style within `hidden` must not be listed, since it was text when the markup was parsed.
  expect(styles).toEqual(['a { color: red }']);
  expect(content.querySelector('*')).toBeNull();
});

// HTML itself caps `colspan` at 1000, so parsing alone doesn't lower this value. The 30 comes from
// `limitSpans`, which `parseLiveMarkup` calls for each cell.
it('limits the columns that a cell spans, which could keep a phone busy for minutes', () => {
  const { content } = parseLiveMarkup('<table><tr><td colspan="1000">a');
  expect(content.querySelector('td')?.colSpan).toBe(30);
});
