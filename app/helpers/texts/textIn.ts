import type { Label } from '#app/types/texts.ts';

/** A label's text in exactly this language, without falling back to another one; "" when it has none. */
export function textIn(label: Label | null | undefined, language: string | null | undefined): string {
  if (typeof label === 'string') return label;
  return (language && label?.[language]) || '';
}

/** The label, or undefined if it has no text in any language: editors leave `{ en: "" }` where one was removed. */
export function nonEmptyLabel<T extends Label>(label: T | null | undefined): T | undefined {
  const hasText = typeof label === 'object' ? label && Object.values(label).some(Boolean) : label;
  return hasText ? (label ?? undefined) : undefined;
}
