import DOMPurify from 'dompurify';
import { organiserUris } from '../urls/urls.ts';

const entities: Record<string, string> = { '&': '&amp;', '"': '&quot;', '<': '&lt;', '>': '&gt;' };

/** Escapes text for use between tags or inside a double-quoted attribute. */
export function escapeHtml(text: string): string {
  return text.replace(/[&"<>]/g, (character) => entities[character] ?? character);
}

/** Escapes a text, or every text of a record (one level deep). */
export function cleanLabels(value: null | undefined): undefined;
export function cleanLabels<T>(value: T): T;
export function cleanLabels(value: unknown): unknown {
  if (value == null) return undefined;
  if (typeof value === 'string') return escapeHtml(value);
  if (typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, text]) => [key, typeof text === 'string' ? escapeHtml(text) : text]),
  );
}

export function removeScriptTags(html: string): string {
  const scripts = /<script\b[\s\S]*?<\/script>/gi;
  let rest = html;
  // Removing one element can join the pieces of another.
  while (rest.search(scripts) >= 0) rest = rest.replace(scripts, '');
  return rest;
}

type Sanitizer = (html: string) => string;

// A worker has no DOM: markup can't run there, and DOMPurify can't parse it.
let sanitizer: Sanitizer = (html) =>
  DOMPurify.isSupported
    ? DOMPurify.sanitize(html, { ADD_ATTR: ['target'], ALLOWED_URI_REGEXP: organiserUris })
    : html;

export function setSanitizer(sanitize: Sanitizer): void {
  sanitizer = sanitize;
}

/** Strips scripts and event handlers from untrusted markup. `_wrapperTag` is accepted but unused. */
export function sanitizeHtmlString<T extends string | null | undefined>(
  html: T,
  _wrapperTag = 'div',
  enabled = true,
): T | string {
  return enabled && html?.includes('<') ? sanitizer(html) : html;
}
