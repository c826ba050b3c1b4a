import type { CSSProperties } from 'react';
import { hexToRgb, textColorFor } from '#app/helpers/styles.ts';
import type { StepContentItem } from '../stepDocuments.ts';

/**
 * The style of a choice or an input. They have a background of their own, so the colour chosen for the form's text
 * brings one on which it can be read.
 */
export function answerStyle({ style, itemStyle }: StepContentItem = {}): CSSProperties {
  const color = style?.color;
  if (!color || color === 'transparent') return { ...itemStyle };
  return { color, ...(hexToRgb(color) && { backgroundColor: textColorFor(color) }), ...itemStyle };
}
