/*
 * Checks that markup comes back unchanged until setSanitizer installs a function, which then
 * handles it; the order of the calls matters.
 */
import { expect, it } from 'vitest';
import { sanitizeHtmlString, setSanitizer } from './html.ts';

// No page here, as in a worker.
it('leaves markup alone where no page could run it, unless told how to clean it', () => {
  expect(sanitizeHtmlString('<b>a</b>')).toBe('<b>a</b>');
  setSanitizer((html) => html.toUpperCase());
  expect(sanitizeHtmlString('<b>a</b>')).toBe('<B>A</B>');
  // Upper case here would mean that plain text had gone through the installed function.
  expect(sanitizeHtmlString('a > b')).toBe('a > b');
});
