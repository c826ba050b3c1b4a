// @vitest-environment jsdom
import { describe, expect, it, test, vi } from 'vitest';
import {
  arraysEqual,
  cleanLabels,
  cssUrl,
  cssVariable,
  ellipsisizeString,
  fontFamilies,
  getPropertyValue,
  getScrollParent,
  guid,
  hexToRgb,
  organiserUrl,
  pathCombine,
  removeDiacritics,
  removeScriptTags,
  replaceAll,
  safeExternalUrl,
  safeJSON,
  safeSourceUrl,
  sanitizeHtmlString,
  setPropertyValue,
  styleObject,
  templatedString,
  textColorFor,
  toUrlSlug,
  until,
  websiteUrl,
} from './utils.ts';

/**
 * The price looks like a replacement pattern, which replaceAll would expand if it got a string
 * instead of a function. The count of 0 is falsy, so templatedString writes "" for it.
 */
const person = { firstname: 'Ana', count: 0, price: '$& $1', a: { b: [1, 2, 3], none: null } };

// The calls run while the table is built, so one that throws stops the whole file from loading
// instead of failing its row. In the slug of "a - - b", five dashes shrink to three in the first
// pass and to two in the second. A cut at 10 keeps 9 characters and adds three dots, so the result
// can be longer than the limit.
test.each<[string, unknown, unknown]>([
  ['an index in a path', getPropertyValue(person, 'a.b[2]'), 3],
  ['a missing step', getPropertyValue(person, 'a.c.d'), undefined],
  ['a null at the end', getPropertyValue(person, 'a.none'), undefined],
  ['an empty path', getPropertyValue(person, ''), null],
  ['no object', getPropertyValue(null, 'a'), null],

  ['placeholders', templatedString('Hello {firstname} {user.name}', person), 'Hello Ana {user.name}'],
  ['blanks inside the braces', templatedString('{ firstname }', person), '{ firstname }'],
  ['a value of 0', templatedString('<{count}>', person), '<>'],
  ['a value with a replacement pattern', templatedString('{price}', person), '$& $1'],
  ['a replacement with a pattern', replaceAll('a-b-c', '-', '$&'), 'a$&b$&c'],

  ['accents', removeDiacritics('Œuvre À ŸÑ ß'), 'oeuvre a yn ß'],
  ['a slug', toUrlSlug('Été 2019 : Keynote!'), 'ete-2019-keynote-'],
  ['a slug of many dashes', toUrlSlug('a - - b'), 'a--b'],
  ['a slug with another letter', toUrlSlug('Smørrebrød'), 'sm-rrebr-d'],
  ['a cut text', ellipsisizeString('Hello wonderful world', 10), 'Hello won...'],
  ['a cut at a word', ellipsisizeString('Hello wonderful world', 10, true), 'Hello...'],
  ['a cut inside the only word', ellipsisizeString('abcdefghijklmnopqrst', 10, true), '...'],
  ['line breaks', safeJSON('a\r\nb\u2028c\rd'), 'a\\nb\\nc\\nd'],

  ['escaped labels', cleanLabels({ title: 'a<b', count: 2 }), { title: 'a&lt;b', count: 2 }],
  ['nested scripts', removeScriptTags('a<scr<script>x</script>ipt>y</SCRIPT>b'), 'ab'],
  [
    'a sanitised link',
    sanitizeHtmlString('<a target="_blank" onclick="x()">b</a>'),
    '<a target="_blank">b</a>',
  ],
  ['markup left alone on demand', sanitizeHtmlString('<b onclick="x()">', 'div', false), '<b onclick="x()">'],

  ['a short colour', hexToRgb('#fff'), null],
  ['text on a dark colour', textColorFor('#0076ce'), '#FFFFFF'],
  ['text on white', textColorFor('#ffffff'), '#000000'],
  ['text on a colour that cannot be read', textColorFor('red'), '#000000'],
  [
    'style names',
    styleObject({ 'background-color': 1, '-webkit-transform': 2, '--brand': 3 }),
    {
      backgroundColor: 1,
      WebkitTransform: 2,
      '--brand': 3,
    },
  ],

  ['combined paths', pathCombine('/fr/', '', '/sessions'), 'fr/sessions'],
  ['equal lists', arraysEqual([1, person], [1, person]), true],
  ['lists of equal records', arraysEqual([{}], [{}]), false],
])('%s', (_what, result, expected) => {
  // Records are compared by content, yet null and undefined still differ, which the rows on paths
  // rely on.
  expect(result).toEqual(expected);
});

describe('untrusted URLs', () => {
  // The scheme is read in lower case after blanks and control characters are dropped, so "
  // JaVa\tScRi\npt:" counts as "javascript". The last two rows separate the rules: safeExternalUrl
  // has a list of accepted schemes, organiserUrl a list of refused ones.
  it.each([
    ['javascript:alert(1)', false],
    [' JaVa\tScRi\npt:alert(1)', false],
    ['\u0001vbscript:x', false],
    ['data:text/html,<script>', false],
    ['file:///etc/hosts', false],
    ['geo:47.2,-1.5', true],
    ['x-app:y', true],
  ])('refuses %j, or lets only organisers link to it: %s', (url, isLink) => {
    expect(safeExternalUrl(url)).toBeUndefined();
    expect(safeSourceUrl(url)).toBeUndefined();
    expect(organiserUrl(url)).toBe(isLink ? url : undefined);
  });

  // A colon ends a scheme only if no slash, question mark or hash comes before it. "/fr/data:1"
  // and "page?x=data:y" thus have an empty scheme, which is accepted.
  it.each([
    'https://a.test/javascript:x',
    'HTTP://a.test',
    '//a.test',
    '/fr/data:1',
    'page?x=data:y',
    'mailto:a@b.test',
    'tel:1',
    'sms:1',
  ])('lets %j pass', (url) => {
    expect(safeExternalUrl(url)).toBe(url);
  });

  it('looks for "www.…" on its own host', () => {
    expect(safeExternalUrl(' www.a.test/b')).toBe('https://www.a.test/b');
  });

  // The host is added only where the text starts with labels joined by dots. In "javascript:a.b" a
  // colon follows the first label, so websiteUrl leaves it as it is; refusing a scheme is left to
  // the other functions.
  it.each([
    ['example.org', 'https://example.org'],
    ['café-été.fr/menu', 'https://café-été.fr/menu'],
    ['http://example.org', 'http://example.org'],
    ['/media/a.pdf', '/media/a.pdf'],
    ['javascript:a.b', 'javascript:a.b'],
  ])('reads the website %j as %j', (text, url) => {
    expect(websiteUrl(text)).toBe(url);
  });

  // safeSourceUrl tests for these two prefixes first and leaves everything else to
  // safeExternalUrl, which accepts neither scheme.
  it.each(['data:image/png;base64,AA', 'blob:https://a.test/1'])('allows %j as a source only', (url) => {
    expect(safeSourceUrl(url)).toBe(url);
    expect(safeExternalUrl(url)).toBeUndefined();
  });

  it('keeps a URL inside its CSS value', () => {
    expect(cssUrl('https://a.test/b.png?c=1&d=é')).toBe("url('https://a.test/b.png?c=1&d=é')");
    // Each character that could end the value becomes its code in two hexadecimal digits: a line
    // feed, code 10, is "A", padded to "%0A".
    expect(cssUrl("a');x:url(\n\\")).toBe("url('a%27%29;x:url%28%0A%5C')");
  });
});

it('writes at a path without prototype pollution', () => {
  const record = { x: 0 };
  // The argument of toBe is evaluated after the call, when the 0 at x has given way to an object.
  // The call has to return that very object, not a copy.
  expect(setPropertyValue(record, 'x.y', 1)).toBe(record.x);
  expect(record).toEqual({ x: { y: 1 } });
  setPropertyValue({}, '__proto__.polluted', 1);
  setPropertyValue({}, 'constructor.prototype.polluted', 1);
  // "in" also looks along the prototype chain, so a fresh object would reveal a key written to
  // Object.prototype.
  expect('polluted' in {}).toBe(false);
});

it('makes identifiers that differ', () => {
  const ids = Array.from({ length: 500 }, guid);
  for (const id of ids)
    expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89a-f][\da-f]{3}-[\da-f]{12}$/);
  // A Set drops duplicates, so any repeated identifier would make it smaller than 500.
  expect(new Set(ids).size).toBe(500);
});

it('waits until a condition holds, then acts once', () => {
  vi.useFakeTimers();
  const action = vi.fn();
  let ready = false;
  until(() => ready, action, 100);
  // The condition stays false for more than two spans of 100 ms.
  vi.advanceTimersByTime(250);
  ready = true;
  // Setting the flag runs nothing by itself; the action has to wait for the clock to move.
  expect(action).not.toHaveBeenCalled();
  // This leaves time for several more checks, so a single call shows that the waiting ended.
  vi.advanceTimersByTime(1000);
  expect(action).toHaveBeenCalledTimes(1);
  vi.useRealTimers();
});

it('reads the page: custom properties and the element that scrolls', () => {
  expect(cssVariable('brand', 'red')).toBe('red');
  // Reads what the line above set on the root element; both spellings lead to "--brand".
  expect(cssVariable('--brand')).toBe('red');
  // The paragraph between the two has no overflow of its own, so the search has to climb past it.
  document.body.innerHTML = '<div id="scroll" style="overflow-y: auto"><p><b id="leaf"></b></p></div>';
  const leaf = document.querySelector('#leaf')!;
  expect(getScrollParent(leaf).id).toBe('scroll');
  // A fixed element gets the body at once, before any parent is looked at.
  leaf.setAttribute('style', 'position: fixed');
  expect(getScrollParent(leaf)).toBe(document.body);
});

// Quotes are removed before names are wrapped again, so the one in 'a"; color: red' can't close
// the string early. Generic families such as sans-serif stay bare, and the entry after a trailing
// comma is dropped as empty.
it.each([
  ['Open Sans', '"Open Sans"'],
  ["'Open Sans', sans-serif", '"Open Sans", sans-serif'],
  ['Lato,"Noto Sans",', '"Lato", "Noto Sans"'],
  ['a"; color: red', '"a; color: red"'],
  [undefined, ''],
])('reads the font setting %j as %s', (setting, css) => {
  expect(fontFamilies(setting)).toBe(css);
});
