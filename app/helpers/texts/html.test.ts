import { expect, it } from 'vitest';
import { sanitizeHtmlString, setSanitizer } from './html.ts';

// Runs without a DOM, as in a worker.
it('leaves markup unchanged without a DOM, unless a sanitiser is set', () => {
  expect(sanitizeHtmlString('<b>a</b>')).toBe('<b>a</b>');
  setSanitizer((html) => html.toUpperCase());
  expect(sanitizeHtmlString('<b>a</b>')).toBe('<B>A</B>');
  expect(sanitizeHtmlString('a > b')).toBe('a > b');
});
