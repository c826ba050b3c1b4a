import { getPropertyValue } from '#app/helpers/records/propertyPath.ts';

export function isAlphanumeric(text: string): boolean {
  return /^[a-z\d]*$/i.test(text);
}

/**
 * Fills "{key}" placeholders from data. Keys with other characters than letters and digits, and placeholders
 * with blanks inside the braces, stay as they are.
 */
export function templatedString<T extends string | null | undefined>(
  template: T,
  data?: unknown,
): T | string {
  if (!template) return template;
  let text: string = template;
  for (const [, inner = ''] of template.matchAll(/\{([^}]+)\}/g)) {
    const key = inner.trim();
    if (!isAlphanumeric(key)) continue;
    const value = String(getPropertyValue(data, key) || '');
    text = text.replaceAll(`{${key}}`, () => value);
  }
  return text;
}

/** Replaces every match of a regular expression's source; "$" in the replacement is not interpreted. */
export function replaceAll(
  text: string | null | undefined,
  pattern: string,
  replacement: string,
): string | null {
  return text == null ? null : text.replace(new RegExp(pattern, 'g'), () => replacement);
}

const baseLetters = new Map(
  Object.entries({
    a: 'àáâãäăå',
    ae: 'æ',
    c: 'ç',
    e: 'èéêë',
    i: 'ìíîï',
    n: 'ñ',
    o: 'òóôõö',
    oe: 'œ',
    u: 'ùúûü',
    y: 'ýÿ',
  }).flatMap(([base, accented]) => [...accented].map((letter) => [letter, base] as const)),
);

/** The text in lower case, its accented letters replaced by plain ones. */
export function removeDiacritics(text: string): string {
  return text.toLowerCase().replace(/[à-ÿăœ]/g, (letter) => baseLetters.get(letter) ?? letter);
}

export function toUrlSlug(text: string | null | undefined): string {
  if (!text) return '';
  return removeDiacritics(text)
    .replaceAll(' ', '-')
    .replace(/[^\w-]+/g, '-')
    .replaceAll('--', '-')
    .replaceAll('--', '-');
}

export function ellipsisizeString(
  text: string | null | undefined,
  maxLength: number,
  atWordBoundary = false,
): string {
  if (!text) return '';
  if (text.length <= maxLength) return text;
  const cut = text.slice(0, maxLength - 1);
  return `${atWordBoundary ? cut.slice(0, Math.max(cut.lastIndexOf(' '), 0)) : cut}...`;
}

/** Escapes every kind of line break as "\n", so that the text can be embedded in JSON. */
export function safeJSON(text: string | null | undefined): string | null {
  return text == null ? null : text.replace(/\r\n|[\r\n\u2028\u2029]/g, '\\n');
}
