/** The list of exhibitors, their pages and favourites. */
import type { Entity } from '../../model.ts';
import type { Exhibitor } from '../exhibitors.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { camille, ines } from '../people.ts';
import { guid, randomFor } from '../random.ts';
import { detailPage } from '../templates/details.ts';
import { cardLink, cardLinkStyle } from '../templates/items.ts';
import {
  action,
  type Bloc,
  type Config,
  field,
  group,
  icon,
  image,
  menuEntry,
  node,
  optionalField,
  picture,
  pictureStyle,
} from '../templates/parts.ts';
import { idsOf, sortBy, teaser } from '../templates/teasers.ts';
import { type Bag, bag, same } from '../text.ts';

/**
 * Supplies the exhibitors' item templates, their detail page, the teasers that list them on other
 * pages, and sample records linked to them. Teasers refer to the templates by key, so the keys in
 * `feature` must match the `template` strings. The records are derived from the event's own
 * exhibitors, mostly through `named`, so that their ids point to exhibitors that exist. Templates,
 * detail page and related lists go to both events, while the partners' teaser, the menu entries
 * and the records go to the main one.
 */
const exhibitorsEntry = menuEntry(bag('Exhibitors', 'Exposants'), 'store', { target: 'allexhibitors' });

/**
 * The card as a whole is not a link because of `doNotApplyLink`: the link sits on the name, which
 * leaves the favourite button in the foot with a click of its own. The stand label is placed over
 * the card's corner, so it has `pointer-events: none` to let clicks through to what lies beneath.
 * It is positioned against `.exhibitor`, which must stay `position: relative`.
 */
const exhibitoritem: Config = {
  itemsLayout: { default: 'col1', XS: 'col2', M: 'col3' },
  itemsAlign: 'left',
  template: group(
    'div',
    'exhibitor card',
    [
      picture('exhibitor-logo', 'logo.url', icon('store')),
      group('div', 'exhibitor-about', [
        group('h3', 'exhibitor-name', [cardLink('name')]),
        optionalField('p', 'exhibitor-tagline', 'tagline'),
      ]),
      group('div', 'exhibitor-foot', [
        node('exhibitoritemeventthemes', ''),
        node('exhibitoritemaction', '', { properties: { buttonClassName: 'lightbtn favaction' } }),
      ]),
      optionalField('span', 'exhibitor-stand', 'stand'),
    ],
    { doNotApplyLink: true },
  ),
  customCSS: `${cardLinkStyle}
${pictureStyle}
##contentid .velmar-item { display: flex; }
##contentid .exhibitor { position: relative; flex: 1; display: flex; flex-direction: column; min-width: 0; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s; }
##contentid .exhibitor:hover { box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .exhibitor-logo { height: 116px; padding: 0 24px; background: none; border-bottom: 1px solid #efeae0; }
##contentid .exhibitor-logo img { width: 100%; height: 62px; object-fit: contain; }
##contentid .exhibitor-about { flex: 1; padding: 14px 16px 4px; }
##contentid .exhibitor-foot { display: flex; align-items: center; justify-content: space-between; gap: 8px; padding: 0 12px 12px 16px; }
##contentid .exhibitor-foot .keywordbubble { background: #f3f0e8; color: #17181c; font-size: .8125rem; }
##contentid .exhibitor-name { margin: 0; font-size: 1rem; line-height: 1.3; font-weight: 900; }
##contentid .exhibitor-tagline { margin: 3px 0 0; font-size: .875rem; line-height: 1.4; color: #5a5f6b; }
##contentid .exhibitor-stand { pointer-events: none; position: absolute; top: 10px; right: 10px; padding: 2px 8px; border-radius: 999px; background: #ece8de; color: #17181c; font-size: .8125rem; font-weight: 700; }`,
};

/** The partners' logos side by side, without text. */
const partnerlogo: Config = {
  itemsLayout: { default: 'col3' },
  itemsAlign: 'left',
  template: picture('partner', 'logo.url', node('strong', '', { fields: [field('name')] }), 'name'),
  customCSS: `${pictureStyle}
##contentid .partner { height: clamp(76px, 11vw, 124px); padding: 0 8%; border-radius: 14px; background: #f7f5f0; font-size: 1rem; transition: transform .2s; }
##contentid a.partner:hover { transform: translateY(-2px); }
##contentid .partner img { width: 100%; height: clamp(36px, 5.5vw, 62px); object-fit: contain; }`,
};

/**
 * Stand, website and mail each have a `showIf`, so an exhibitor without one of them gets no empty
 * label or dead link. The website is bound to `href` as it is and must be a full address, while
 * the mail goes through the `mailto` converter first.
 */
const exhibitordetail = detailPage(
  'exhibitor',
  ['name'],
  [
    image('detail-logo', 'logo.url'),
    node('h1', 'detail-title', { fields: [field('name')] }),
    optionalField('p', 'detail-facts', 'tagline'),
    node('EntityActions', 'detail-actions'),
    optionalField('p', 'detail-text', 'description'),
    group('div', 'detail-links', [
      node('span', '', { showIf: ['stand'], fields: [{ text: same('Stand') }, field('stand')] }),
      node('a', '', {
        showIf: ['website'],
        target: 'blank',
        fields: [{ text: bag('Website', 'Site web') }],
        bindings: [{ fields: [{ name: 'website' }], target: 'href' }],
      }),
      node('a', '', {
        showIf: ['mail'],
        fields: [{ text: bag('Write to them', 'Leur écrire') }],
        bindings: [{ fields: [{ name: 'mail' }], converters: [{ type: 'mailto' }], target: 'href' }],
      }),
    ]),
  ],
  [
    node('TagsList', 'detail-text', { fields: [field('activity')] }),
    node('eventthemes', '', { title: bag('Theme', 'Thème') }),
  ],
);

/**
 * Keeps every exhibitor whose level is not `exhibitor`, so `major` and `partner` both pass, and
 * hands their ids over as a whitelist. A new level would show up here without further change. The
 * theme preset is added after the spread, so it replaces any that `teaser` might set.
 */
const partners = (event: DemoEvent): Bloc => ({
  ...teaser(
    'partners',
    'teaserexhibitors',
    bag('With the support of', 'Avec le soutien de'),
    {
      template: 'partnerlogo',
      whitelist: idsOf(event.exhibitors.filter(({ level }) => level !== 'exhibitor')),
      ...sortBy('level'),
    },
    { actions: [action(bag('All exhibitors', 'Tous les exposants'), { target: 'allexhibitors' })] },
  ),
  themePreset: 'whitebloc',
});

/**
 * Contains no filter of its own: the options that narrow the list come through `more`, as with
 * `family`. `more` is spread last, so a caller can also replace the template, the sort or the
 * limit of 60.
 */
const relatedExhibitors = (id: string, title: Bag, more?: Config): Bloc =>
  teaser(id, 'teaserexhibitors', title, {
    template: 'exhibitoritem',
    ...sortBy('name'),
    maxItems: 60,
    ...more,
  });

/**
 * Depends on the `affiliatedToId` links between exhibitors. The sample links come from
 * `affiliates`, which only the main event adds.
 */
const family = relatedExhibitors('exhibitor-family', bag('In the same group', 'Dans le même groupe'), {
  grabParent: true,
  grabBrothers: true,
});

/**
 * Compares names exactly, including accents and the curly apostrophe. The result follows the order
 * of the event's exhibitors, not that of the arguments, and a name that is not found is left out
 * without an error, so the callers below then produce fewer records or none.
 */
const named = ({ exhibitors }: DemoEvent, ...names: string[]) =>
  exhibitors.filter(({ name }) => names.includes(name));

/**
 * Yields partial records with just an id and the link, meant to complete exhibitors that exist
 * already. Both point to the same parent, which makes them siblings for the family teaser. If the
 * parent is not in the event, `affiliatedToId` is undefined.
 */
const affiliates = (event: DemoEvent): Entity[] =>
  named(event, 'Acier d’Avant', 'Pisé Majeur').map(({ id }) => ({
    id,
    affiliatedToId: named(event, 'Seconde Poutre')[0]?.id,
  }));

/** Inès works for one exhibitor, so her workspace opens at once. Noé works for two, and gets a choice. */
const accountOfInes = (event: DemoEvent): Entity[] =>
  named(event, 'Atelier Bras Mort').map(({ id }) => ({
    id: guid('account:ines'),
    exhibitorId: id,
    personId: ines,
    roles: ['ADMIN'],
  }));

/**
 * Draws from the first 30 exhibitors only. The generator is keyed by the owner, so each user has a
 * separate draw. The id joins owner and exhibitor, so two users who picked the same exhibitor
 * still get distinct records.
 */
const favouritesOf = (owner: string, exhibitors: Exhibitor[]): Entity[] =>
  randomFor(`favourites:${owner}`)
    .some(exhibitors.slice(0, 30), 4)
    .map(({ id }) => ({
      id: guid(`favourite:${owner}:${id}`),
      personId: owner,
      exhibitorId: id,
      status: 'Active',
    }));

export const feature: DemoFeature = {
  // An event without exhibitors still gets the pages and templates, but both `hasExhibitors` and
  // `useExhibitorFavorites` turn false. The blocs are keyed by the page they join, and two of
  // those pages, for sessions and themes, are not defined here.
  both: (event) => ({
    pages: { exhibitordetail },
    itemTemplates: { exhibitoritem, partnerlogo },
    blocs: {
      sessiondetail: [
        [
          20,
          relatedExhibitors(
            'session-exhibitors',
            bag('Meet them at their stand', 'À rencontrer sur leur stand'),
          ),
        ],
      ],
      eventthemedetail: [[20, relatedExhibitors('theme-exhibitors', bag('Exhibitors', 'Exposants'))]],
      exhibitordetail: [[20, family]],
    },
    configuration: {
      exhibitors: { hasExhibitors: event.exhibitors.length > 0, exhibitorsCanHaveSessions: true },
      companion: { useExhibitorFavorites: event.exhibitors.length > 0 },
    },
  }),
  // The same entry goes into four menus. It stays out of `both` because the second event adds an
  // entry of its own from the lists feature, and would otherwise have it twice.
  main: (event) => ({
    blocs: { home: [[60, partners(event)]] },
    menuEntries: {
      mainmenu: [[40, exhibitorsEntry]],
      mainheader: [[40, exhibitorsEntry]],
      mainfooter: [[40, exhibitorsEntry]],
      pagefooter: [[40, exhibitorsEntry]],
    },
    entities: {
      exhibitor: affiliates(event),
      'exhibitor/account': accountOfInes(event),
      'favorite-exhibitors': [camille, ines].flatMap((owner) => favouritesOf(owner, event.exhibitors)),
    },
  }),
};
