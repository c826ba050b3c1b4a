import type { RgbaColor } from 'react-colorful';

/** Reads a hex, rgb() or rgba() colour. Anything else, such as "transparent" or the empty text, gives undefined. */
export function parseColor(text: string): RgbaColor | undefined {
  const hex = /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.exec(text)?.[1];
  if (hex) {
    const pairs = (hex.length < 6 ? hex.replace(/./g, '$&$&') : hex).match(/../g) ?? [];
    const [r = 0, g = 0, b = 0, a = 255] = pairs.map((pair) => Number.parseInt(pair, 16));
    return { r, g, b, a: Math.round((a / 255) * 100) / 100 };
  }
  const parts = /^rgba?\((\d+), *(\d+), *(\d+)(?:, *(\d*\.?\d+))?\)$/.exec(text);
  if (!parts) return undefined;
  return { r: Number(parts[1]), g: Number(parts[2]), b: Number(parts[3]), a: Number(parts[4] ?? 1) };
}

export const toHex = ({ r, g, b }: RgbaColor) =>
  `#${[r, g, b].map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;

/** The form stored in documents, such as "rgba(51,102,204, 0.5)". */
export const toRgba = ({ r, g, b, a }: RgbaColor) => `rgba(${r},${g},${b}, ${a})`;
