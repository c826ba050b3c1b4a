/**
 * A typed or pasted code or URL, as its user sees it. Mails, tables and web pages bring along characters without a width,
 * and blanks that don't break.
 */
export const visibleText = (text: string): string =>
  text
    .replace(/\p{Cf}/gu, '')
    .replace(/\s/g, ' ')
    .trim();
