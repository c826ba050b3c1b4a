// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { fillMarkup } from './fillMarkup.ts';

/**
 * Closes both kinds of quotes and a tag, so it would add an element if it were filled in as it is.
 */
const attack = `"'><img src=x onerror=alert(1)>`;
const coded = attack.replace(/\W/g, (unit) => `\\u00${unit.charCodeAt(0).toString(16)}`);

// Each row holds the markup, the value for the name and the expected result. A placeholder without
// a value, such as {id}, stays as written.
it.each([
  ['<b>{name}</b>', 'Zoë O’Neil & Co', '<b>Zoë O’Neil &amp; Co</b>'],
  ['<p title={name}>', 'Ada onclick=alert(1)', '<p title="Ada onclick=alert(1)"></p>'],
  ['<a href="{name}">', 'https://ada.test/?a=b', '<a href="https://ada.test/?a=b"></a>'],
  ['<a href="{name}">', 'java\tscript:alert(1)', '<a href=""></a>'],
  [`<i onclick="track('{name}')">`, "O'Neil", `<i onclick="track('O\\u0027Neil')"></i>`],
  [`<a href="javascript:track('{name}')">`, '%27', `<a href="javascript:track('\\u002527')"></a>`],
  ['<script>track({name}, {id})</script>', '-12.5', '<script>track(-12.5, {id})</script>'],
  ['<script>track({name})</script>', 'alert(1)', '<script>track(alert\\u00281\\u0029)</script>'],
  ['<style>{name}</style>', attack, `<style>${coded}</style>`],
  ['<xmp>{name}</xmp>', attack, `<xmp>${coded}</xmp>`],
  ['<noscript><img alt="{name}"></noscript>', `</noscript>${attack}`, ''],
])('fills %s with %s', (html, name, filled) => {
  expect(fillMarkup(html, { name })).toBe(filled);
});

it('writes a value into a script as a string that holds just that value', () => {
  // Contains what would end the script element, a string or a template literal, and line breaks
  // that a quoted string may not hold.
  const name = "</script>`${'\\\n\u2028é";
  const { textContent } = new DOMParser().parseFromString(
    fillMarkup("<script>return '{name}'</script>", { name }),
    'text/html',
  ).head;
  // Running the script shows that the escapes decode to exactly the original value.
  expect(new Function(textContent ?? '')()).toBe(name);
});
