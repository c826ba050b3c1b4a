import type { Label } from '#app/types/texts.ts';

/** A label's text in exactly this language, without falling back to another one; "" when it has none. */
export function textIn(label: Label | null | undefined, language: string | null | undefined): string {
  if (typeof label === 'string') return label;
  return (language && label?.[language]) || '';
}
