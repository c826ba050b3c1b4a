/** Channels from 0 to 255 of a colour written with six hexadecimal digits; null for any other form. */
export function hexToRgb(color: string): { r: number; g: number; b: number } | null {
  const digits = /^#?([\da-f]{6})$/i.exec(color)?.[1];
  if (!digits) return null;
  const value = Number.parseInt(digits, 16);
  return { r: value >> 16, g: (value >> 8) & 255, b: value & 255 };
}

export function getColorBrightness(r: number, g: number, b: number): number {
  return (299 * r + 587 * g + 114 * b) / 1000;
}

/** Returns a readable text colour for a background; black if the background can't be parsed. */
export function textColorFor(background: string): '#000000' | '#FFFFFF' {
  const rgb = hexToRgb(background);
  return rgb && getColorBrightness(rgb.r, rgb.g, rgb.b) / 255 < 0.5 ? '#FFFFFF' : '#000000';
}

/** The CSS value of a font setting, which holds one name or a list of them, with quotes or without. */
export const fontFamilies = (names: string | null | undefined): string =>
  (names ?? '')
    .split(',')
    .map((entry) => entry.replace(/["'\\]/g, '').trim())
    .filter(Boolean)
    .map((name) =>
      /^(serif|sans-serif|monospace|cursive|fantasy|system-ui)$/.test(name) ? name : `"${name}"`,
    )
    .join(', ');

/** Converts CSS property names to React's camel case. */
export function styleObject<V>(properties: Record<string, V> | null | undefined): Record<string, V> {
  return Object.fromEntries(
    Object.entries(properties ?? {}).map(([name, value]) => [
      // Custom properties keep their names.
      name.startsWith('--')
        ? name
        : name.replace(/-([a-z])/g, (_dash, letter: string) => letter.toUpperCase()),
      value,
    ]),
  );
}

/** Reads a custom property of the page, after setting it when a value is given. */
export function cssVariable(name: string, value?: string): string {
  const property = name.startsWith('-') ? name : `--${name}`;
  const root = document.documentElement;
  if (value) root.style.setProperty(property, value);
  return getComputedStyle(root).getPropertyValue(property);
}

export function getScrollParent(element: Element, includeHidden = false): Element {
  const { position } = getComputedStyle(element);
  if (position === 'fixed') return document.body;
  const scrolls = includeHidden ? /auto|scroll|hidden/ : /auto|scroll/;
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    const style = getComputedStyle(parent);
    if (position === 'absolute' && style.position === 'static') continue;
    if (scrolls.test(style.overflow + style.overflowY + style.overflowX)) return parent;
  }
  return document.body;
}
