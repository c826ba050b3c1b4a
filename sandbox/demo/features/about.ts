/** The organiser's own page, made of blocs that store their items in the template. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import {
  action,
  bloc,
  content,
  field,
  group,
  menuEntry,
  node,
  page,
  textNode,
  titled,
} from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * One bag serves as the page title, the heading of the introduction and the menu label, so an edit
 * here changes all three together.
 */
const title = bag('Who we are', 'Qui sommes-nous');

const story = bag(
  'Rive Neuve began in 2019 with forty neighbours and one flooded car park. The association now brings together everyone who builds, plants or governs a town on a river.',
  'Rive Neuve est née en 2019, avec quarante voisins et un parking inondé. L’association réunit aujourd’hui celles et ceux qui bâtissent, plantent ou gouvernent une ville au bord d’un fleuve.',
);

/**
 * A function, since the logo comes from the event's branding, while the blocs that need nothing
 * from the event are constants built once when the module loads. The `field` names in the template
 * must match the keys of `data`, here `logo` and `name`; the story itself is put straight into its
 * text node and has no key.
 */
const introduction = ({ branding }: DemoEvent) =>
  content(
    'about-story',
    'teaser',
    {
      hideActions: true,
      data: { name: 'Rive Neuve', logo: branding.logo },
      template: {
        template: group('div', 'story', [
          node('ItemTemplateLogoPicture', 'picture', {
            fields: [field('logo')],
            customfields: [field('name')],
          }),
          textNode('p', 'story-text', story),
          node('BlocContentActions', ''),
        ]),
        customCSS: `##contentid .story { display: grid; gap: 20px; max-width: 44em; text-align: left; }
##contentid .logo-photo { width: 180px; height: 48px; background: left center / contain no-repeat; }
##contentid .story-text { margin: 0; font-size: 1.125rem; line-height: 1.6; }`,
      },
    },
    {
      ...titled(title),
      actions: [action(bag('Stay in touch', 'Garder le contact'), { content: 'stay-in-touch' })],
    },
  );

/**
 * Each row is read by position: name, duty, path, then the label of the link. The row's index
 * becomes the id as a string, from '0' for the first to '2' for the third, so moving a row changes
 * the ids of those it passes.
 */
const team = [
  [
    'Judith Lavergnolle',
    bag('Programme', 'Programmation'),
    'sessions',
    bag('See the sessions', 'Voir les sessions'),
  ],
  ['Anselme Brivadec', bag('Partners', 'Partenariats'), 'partners', bag('See the stands', 'Voir les stands')],
  ['Ysée Tournebize', bag('Welcome desk', 'Accueil'), 'content/plan', bag('See the plan', 'Voir le plan')],
].map(([name, duty, path, pathLabel], index) => ({ id: `${index}`, name, duty, path, pathLabel }));

/**
 * The template is written once and names keys of the `team` items, so renaming a key in the `map`
 * above means renaming it here too. In the link, `url: 'path'` also names a key and is not an
 * address: the first teammate's link takes its value, 'sessions'.
 */
const teamList = content(
  'about-team',
  'itemslist',
  {
    items: team,
    template: {
      itemsLayout: { default: 'col1', M: 'col3' },
      template: group('div', 'teammate', [
        node('ItemTemplateUserPicture', 'picture', {
          fields: [field('photo')],
          customfields: [field('name')],
        }),
        group('div', '', [
          node('h3', 'teammate-name', { fields: [field('name')] }),
          node('p', 'teammate-duty', { fields: [field('duty')] }),
          node('VelmarLink', 'teammate-link', { fields: [field('pathLabel')], link: { url: 'path' } }),
        ]),
      ]),
      customCSS: `##contentid .teammate { display: flex; align-items: center; gap: 16px; padding: 16px; border-radius: 14px; background: #fff; text-align: left; }
##contentid .teammate-name { margin: 0; font-size: 1.0625rem; font-weight: 900; }
##contentid .teammate-duty { margin: 2px 0 4px; color: #5a5f6b; }
##contentid .teammate-link { color: ##accentbg; font-weight: 700; }
##contentid .userpicture { flex: none; background: #ece8de; }`,
    },
  },
  titled(bag('The team', 'L’équipe')),
);

/**
 * Takes the first three themes in the event's own order; with fewer themes the list is just
 * shorter, and with none it is empty. Each is cut down to the id, title and picture, so the
 * description and other data of a theme are not copied into the page.
 */
const causes = ({ themes }: DemoEvent) =>
  content(
    'about-causes',
    'itemslist',
    {
      items: themes.slice(0, 3).map(({ id, title, picture }) => ({ id, title, picture })),
      template: {
        itemsLayout: { default: 'col1', S: 'col3' },
        template: group('div', 'cause', [
          node('ItemTemplatePicture', 'picture', {
            fields: [field('picture')],
            customfields: [field('title')],
          }),
        ]),
        customCSS: `##contentid .picture { display: flex; flex-direction: column-reverse; gap: 8px; font-weight: 900; text-align: left; }
##contentid .picture-photo { aspect-ratio: 2; border-radius: 14px; background: center / cover; }`,
      },
    },
    titled(bag('What we work on all year', 'Nos chantiers toute l’année')),
  );

/**
 * Its bloc is given `requireConnexion: false`, the same setting the badge page uses for its
 * message asking people to log in.
 */
const invitation = content('about-join', 'teaserlogin', {
  icon: 'velmar-ticket',
  label: bag('Come and meet us', 'Venez nous rencontrer'),
});

/**
 * The link names its target by the key 'plan', while the third row of the team spells it as the
 * path 'content/plan'. A rename of that page has to reach both.
 */
const directions = content('about-directions', 'eventinfos', {
  links: [
    {
      label: bag('Find us in the hall', 'Nous trouver dans la halle'),
      description: bag('Our table is next to the welcome desk.', 'Notre table est à côté de l’accueil.'),
      icon: { className: 'velmar-map' },
      page: 'plan',
    },
  ],
});

/**
 * The same entry object goes into two menus below. Its target 'about' has to equal the key of the
 * page under `contentPages`.
 */
const aboutEntry = menuEntry(title, 'users', { content: 'about' });

export const feature: DemoFeature = {
  // The blocs alternate between the white and the light grey preset, so a bloc inserted in the
  // middle means swapping the presets of those after it to keep neighbours apart.
  main: (event) => ({
    contentPages: {
      about: page(title, [
        bloc('story', [introduction(event)], { themePreset: 'whitebloc' }),
        bloc('team', [teamList], { themePreset: 'lightgreybloc' }),
        bloc('causes', [causes(event)], { themePreset: 'whitebloc' }),
        bloc('directions', [directions], { themePreset: 'lightgreybloc' }),
        bloc('join', [invitation], { themePreset: 'whitebloc', requireConnexion: false }),
      ]),
    },
    menuEntries: { takingPart: [[70, aboutEntry]], pagefooter: [[85, aboutEntry]] },
  }),
};
