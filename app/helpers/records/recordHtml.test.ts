// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { sanitizeHtmlString } from '#app/helpers/texts/html.ts';
import { sanitizeRecordHtml } from './recordHtml.ts';

// A cell may cover at most 30 places. A colspan of 1000 becomes 30, which leaves 30 / 30 = 1 row;
// a rowspan of 0, meaning all following rows, becomes 30; beside a colspan of 4, floor(30 / 4) =
// 7, so 9 is cut and 7 stays. The fifth nested list has four indenting elements around it, so it
// alone loses its margin and padding. A refused form or dialog leaves its text behind, whereas a
// style sheet goes with its content.
it.each([
  ['a<style>body{display:none}</style>', 'a'],
  ['<a style="position:fixed;inset:0;color:red">a</a>', '<a style="color: red;">a</a>'],
  ['<form action="//x.example">a<input type="password"><button>b</button></form>', 'ab'],
  ['<i id="phoneShell" name="velmar" class="appmenu-overlay" data-x="1">a</i>', '<i>a</i>'],
  ['<dialog open>a</dialog><p popover onclick="x()">b</p><svg width="9999"></svg>', 'a<p>b</p>'],
  ['<b style="font-size:900px;margin:-99px">a</b><b style="font-size:2em">b</b>', '<b>a</b><b>b</b>'],
  ['<h1><b><h1>a</h1></b></h1>', '<h1><b><h1 style="font-size: inherit;">a</h1></b></h1>'],
  ['<pre>a</pre>', '<pre style="white-space: break-spaces;">a</pre>'],
  ['<table align="left"></table>', '<table style="display: block; overflow-x: auto;"></table>'],
  [
    '<table><tbody><tr><td colspan="1000" rowspan="65534"></td><td rowspan="0"></td><td colspan="4" rowspan="9"></td><td colspan="4" rowspan="7">a',
    '<table style="display: block; overflow-x: auto;"><tbody><tr><td colspan="30" rowspan="1"></td><td rowspan="30"></td><td colspan="4" rowspan="7"></td><td colspan="4" rowspan="7">a</td></tr></tbody></table>',
  ],
  [
    '<ul><ol><ul><ol><ul>a',
    '<ul><ol><ul><ol><ul style="margin: 0px; padding: 0px;">a</ul></ol></ul></ol></ul>',
  ],
  ['<hr width="9999" size="9999"><a href="javascript:x()">a</a>', '<hr><a>a</a>'],
  ['<a href="//a.test" target="x">a</a>', '<a href="//a.test" target="_blank" rel="noopener">a</a>'],
  ['<a href="/fr/a">a</a><a href="tel:1">b</a>', '<a href="/fr/a">a</a><a href="tel:1">b</a>'],
  [
    '<img src="a.png" width="9999" height="9999">',
    '<img src="a.png" width="9999" style="max-width: 100%; max-height: 80vh; object-fit: contain;">',
  ],
])('confines %s', (html, expected) => {
  expect(sanitizeRecordHtml(html)).toBe(expected);
});

it('keeps formatting and links', () => {
  // Written just as the DOM serialises it, with `target` and `rel` already set, because the
  // comparison is of exact text.
  const html =
    '<ul><li style="font-size: 18px; text-align: center;"><a href="https://a.example" target="_blank" rel="noopener"><em>a</em></a></li></ul>';
  expect(sanitizeRecordHtml(html)).toBe(html);
});

it("leaves the sanitiser of organisers' markup as it is", () => {
  const html = '<p id="a" class="b" style="position:fixed">a</p>';
  // Called first, so that the configured instance and its hook exist before the other sanitiser
  // runs, even when this test runs alone.
  sanitizeRecordHtml(html);
  expect(sanitizeHtmlString(html)).toBe(html);
});
