/** How people and the user's next appointments look in lists. */
import { shortDate, timeFormat } from '../templates/items.ts';
import {
  type Config,
  field,
  group,
  type Node,
  node,
  optionalField,
  pictureStyle,
  portrait,
} from '../templates/parts.ts';

/**
 * The shared picture rules come first, so the rules here win at equal specificity. Names and facts
 * are cut with an ellipsis, which works only because the text column is minmax(0, 1fr): a plain
 * 1fr column would grow to fit a long name and push the card wider. The last rule lets the
 * networking buttons span both columns below the portrait and the text.
 */
const personStyle = `${pictureStyle}
##contentid .velmar-item { display: flex; }
##contentid .person { position: relative; flex: 1; display: grid; grid-template-columns: 56px minmax(0, 1fr); align-content: space-between; align-items: center; column-gap: 14px; min-width: 0; padding: 14px 16px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 0 0 1px rgba(23, 24, 28, .06), 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s; }
##contentid .person:hover { box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .person-face { width: 56px; height: 56px; border-radius: 50%; font-size: 1.125rem; }
##contentid .person-name, ##contentid .person-fact { margin: 0; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
##contentid .person-name { font-size: 1.0625rem; line-height: 1.3; font-weight: 900; }
##contentid .person-fact { font-size: .875rem; line-height: 1.35; color: #5a5f6b; }
##contentid .person .contactitemactions { grid-column: 1 / -1; margin-top: 12px; }`;

/**
 * Extra nodes follow the portrait and the text group as further children of the grid. The first
 * two fill the 56px column and the text column, so a third starts a new row.
 */
const personCard = (itemsLayout: Config, ...more: Node[]): Config => ({
  itemsLayout,
  itemsAlign: 'left',
  template: group('div', 'person', [
    portrait('person-face'),
    group('div', '', [
      node('p', 'person-name', { fields: [field('firstname'), field('lastname')] }),
      optionalField('p', 'person-fact', 'jobTitle'),
      optionalField('p', 'person-fact', 'company'),
    ]),
    ...more,
  ]),
  customCSS: personStyle,
});

/**
 * The plain card, without extra nodes; lists ask for it by the name 'personitem'.
 */
export const personitem = personCard({ default: 'col1', XS: 'col2', M: 'col3' });

/** With the networking buttons. */
export const contactitem = personCard({ default: 'col1', S: 'col2' }, node('ContactItemActions', ''));

/**
 * The title's rule names .next as well as .next-title. With .next-title alone it would lose to the
 * rule for .next p, which has one more element in its selector, and the title would stay at
 * .875rem. The time needs no such prefix, since it sets nothing that the paragraph rule sets. Its
 * first letter is raised in CSS because the date arrives as one formatted string.
 */
export const upcomingitem: Config = {
  itemsLayout: { default: 'col1', M: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'next', [
    node('p', 'next-time bloc-accent', {
      fields: [field('startDate', { dateFormat: `${shortDate}, ${timeFormat}` })],
    }),
    node('p', 'next-title', { fields: [field('title')] }),
    optionalField('p', 'next-place bloc-lighttext', 'location'),
  ]),
  customCSS: `##contentid .next { flex: 1; height: 100%; padding: 14px 16px; border: 1px solid #e6e1d5; border-radius: 14px; }
##contentid .next p { margin: 0; font-size: .875rem; }
##contentid .next-time { font-weight: 700; }
##contentid .next-time::first-letter { text-transform: uppercase; }
##contentid .next .next-title { font-size: 1.0625rem; line-height: 1.3; font-weight: 900; }`,
};
