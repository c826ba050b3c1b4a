/** A page with the organiser's social links, the share buttons and, before the event, the count-down. */
import type { DemoFeature } from '../feature.ts';
import { bloc, content, group, menuEntry, node, page, textNode, titled } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Offers a single content page that gathers an invitation, the count-down, the organiser's links
 * and the share buttons. The page is made of one `pictureteaser` content whose template is
 * replaced by the one built here, with the organiser's details passed along as its data.
 */
const title = bag('Stay in touch', 'Garder le contact');
/**
 * The target must equal the key under `contentPages` below, since the entry finds its page by that
 * name.
 */
const entry = menuEntry(title, 'share-2', { content: 'stay-in-touch' });

const organiser = {
  website: 'https://riveneuve.example',
  mail: 'bonjour@riveneuve.example',
  linkedin: 'company/rive-neuve-demo',
  instagram: 'riveneuve_demo',
};

const style = `##contentid .touch { display: grid; gap: 28px; max-width: 44em; text-align: left; }
##contentid .touch-text { margin: 0; font-size: 1.125rem; line-height: 1.6; }
##contentid h4 { margin: 0 0 8px; font-size: 1.125rem; font-weight: 900; }`;

const invitation = bag(
  'Between two gatherings we post photographs, recordings and the next dates. Bring a neighbour next time.',
  'Entre deux rendez-vous, nous publions photos, enregistrements et prochaines dates. La prochaine fois, amenez un voisin.',
);

/**
 * The wrapper around the social links exists to carry a title; the share node takes its title
 * directly.
 */
const template = group('div', 'touch', [
  textNode('p', 'touch-text', invitation),
  node('EventCountDown', ''),
  group('div', 'touch-follow', [node('SocialLinksTemplate', '')], {
    title: bag('Follow Rive Neuve', 'Suivre Rive Neuve'),
  }),
  node('EntityShare', '', { title: bag('Spread the word', 'Faire passer le mot') }),
]);

/**
 * The outer `template` is an object holding the markup and its CSS, so the name appears at two
 * levels. `data` sits beside it and holds the organiser's details.
 */
const properties = { data: organiser, template: { template, customCSS: style } };

export const feature: DemoFeature = {
  both: () => ({
    contentPages: {
      'stay-in-touch': page(title, [
        bloc('touch', [content('touch-links', 'pictureteaser', properties, titled(title))], {
          themePreset: 'whitebloc',
        }),
      ]),
    },
    menuEntries: { takingPart: [[60, entry]], pagefooter: [[90, entry]] },
  }),
};
