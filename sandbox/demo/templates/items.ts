/** What the item templates of several features share. */
import { themes } from '../themes.ts';
import { field, type Node, node } from './parts.ts';

/** In the form of the user's region, like the times in the app's own screens. */
export const timeFormat = 'LT';

export const longDate = 'dddd D MMMM';
export const shortDate = 'ddd D MMM';

export const themeColourStyles = themes
  .map(({ key, colour, tint }) => `##contentid .theme-${key} { --tone: ${colour}; --tint: ${tint}; }`)
  .join('\n');

/** The item's link, stretched over its card. A card that holds buttons cannot be a link itself. */
export const cardLink = (name: string): Node =>
  node('span', 'card-link', { useItemLink: true, fields: [field(name)] });

export const cardLinkStyle = '##contentid a.card-link::after { content: ""; position: absolute; inset: 0; }';
