/** What the item templates of several features share. */
import { themes } from '../themes.ts';

/** The same in both languages, to match the times in the practical pages. */
export const timeFormat = 'H:mm';

export const themeColourStyles = themes
  .map(({ key, colour, tint }) => `##contentid .theme-${key} { --tone: ${colour}; --tint: ${tint}; }`)
  .join('\n');
