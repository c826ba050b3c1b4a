/** Chart series colours, distinguishable on white and for most colour-blind users. */
export const colorPalette: readonly string[] = [
  '#0b6e99',
  '#e8833a',
  '#3f9c6d',
  '#c2405b',
  '#7a5fb5',
  '#d9a514',
  '#4aa8c9',
  '#8a5a3b',
  '#d372a8',
  '#6b7785',
  '#96b83c',
  '#264f8c',
];
