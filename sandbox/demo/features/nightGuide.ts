/** Pages that the private event's organiser has put together from the built-in blocs, without any styling. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { action, bloc, type Config, content, field, menuEntry, page, titled } from '../templates/parts.ts';
import { plain, plainCard, plainField, plainText } from '../templates/plain.ts';
import { type Bag, bag, same } from '../text.ts';

/**
 * Assembles three content pages for the second event, a guest page, an exhibition page and a hosts
 * page, and links them from the home page, the menu and one another. Most of it is constant data
 * shared between several blocs, so an edit to the links, places or actions shows up in more than
 * one spot. Only the hosts page is a function, because it needs the event's pictures and
 * exhibitors. The pages refer to each other by the names under which the feature registers them.
 */
const guests = bag('For guests from Saarbrücken', 'Pour les invités de Sarrebruck');
const lights = bag('Stadtbeleuchtung: the exhibition', 'Stadtbeleuchtung : l’exposition');
const hosts = bag('Hosts and Gastgeber', 'Vos hôtes');

/**
 * Both teasereventinfos contents receive the whole list, including the null at index 3, while the
 * guest page's last content takes slice(0, 2), the first two entries. Reordering the list
 * therefore changes that shorter selection. The last entry has neither description nor icon, so an
 * entry needs no more than a label and a link.
 */
const links = [
  {
    label: bag('Hallenplan', 'Hallenplan'),
    description: bag('Rooms, lifts and quiet corners.', 'Salles, ascenseurs et coins calmes.'),
    icon: { className: 'velmar-map' },
    link: { content: 'stadtbeleuchtung' },
  },
  {
    label: bag('Übernachtungsmöglichkeiten', 'Où dormir'),
    description: bag(
      'Hotels by the Straßenbahnhaltestelle, and spare rooms of members.',
      'Des hôtels près du tramway, et les chambres d’amis des membres.',
    ),
    icon: { className: 'velmar-house' },
    link: { content: 'hosts' },
  },
  {
    label: bag('Barrierefreiheit', 'Accessibilité'),
    description: bag('Step-free from the quay to the table.', 'De plain-pied, du quai à la table.'),
    icon: { className: 'velmar-accessibility' },
    link: { content: 'hosts' },
  },
  null,
  { label: bag('Abendveranstaltung', 'La soirée'), link: { target: 'allsessions' } },
];

/**
 * Both languages carry the same structure: heading, paragraph with a link, and a list of two
 * items. Keep them in step when changing one, since each is a complete piece of HTML and not a set
 * of translated fragments.
 */
const letter = bag(
  '<h3>Herzlich willkommen</h3><p>The council speaks French and English, and the Freundschaftsgesellschaft translates. Ask at the <a href="https://riveneuve.example">welcome desk</a> for a headset.</p><ul><li>Bring your Personalausweis for the boat.</li><li>Supper starts at eight.</li></ul>',
  '<h3>Bienvenue</h3><p>Le conseil parle français et anglais, et la Freundschaftsgesellschaft traduit. Demandez un casque à <a href="https://riveneuve.example">l’accueil</a>.</p><ul><li>Prenez une pièce d’identité pour le bateau.</li><li>Le souper commence à vingt heures.</li></ul>',
);

/**
 * This bloc goes to the home page and repeats the links of the guest page under its own title and
 * ids.
 */
const homeLinks = bloc('night-links', [
  content('night-infos', 'teasereventinfos', { links }, titled(bag('Good to know', 'Bon à savoir'))),
]);

/**
 * The two blocs show the same links twice, once in full and once cut to two. Only the second bloc
 * has the morning preset, which applies to the bloc and not to the page.
 */
const guestPage = page(guests, [
  bloc('guest-links', [
    content('guest-infos', 'teasereventinfos', { links }, titled(guests)),
    content('guest-letter', 'htmlcontent', { html: letter }),
  ]),
  bloc(
    'guest-contact',
    [
      content('guest-banner', 'teaserbanner', {
        icon: { className: 'velmar-ticket' },
        text: bag('Your Eintrittskarte is on your phone.', 'Votre billet est sur votre téléphone.'),
        action: { title: bag('See the programme', 'Voir le programme'), link: 'allsessions' },
      }),
      content('guest-more', 'eventinfos', { links: links.slice(0, 2) }),
    ],
    { themePreset: 'morning' },
  ),
]);

/**
 * The shape of one item in the place lists. The card and line templates read name and text by
 * these exact property names.
 */
interface Place {
  /**
   * Must differ between places; it is the only value here that tells two items apart whatever
   * their names.
   */
  id: string;
  name: Bag;
  /**
   * Left out for places that have nothing but a name, such as the quay.
   */
  text?: Bag;
  /**
   * Holds either a content name or a target, as in { content: 'hosts' } and { target:
   * 'allsessions' }.
   */
  $link?: Config;
}

/**
 * The conditional spreads leave a key out entirely instead of setting it to undefined. The quay
 * passes undefined for its text and so becomes an object with id, name and $link, while the stars
 * end up with id, name and text.
 */
const place = (id: string, name: Bag, text?: Bag, $link?: Config): Place => ({
  id,
  name,
  ...(text && { text }),
  ...($link && { $link }),
});

/**
 * Seven places and one null, mixed on purpose in length: some have no text, one has no link. The
 * same array feeds all five lists of the exhibition page, so its order is the order in each of
 * them.
 */
const places: (Place | null)[] = [
  place(
    'ahren',
    same('Ähren im Laternenlicht'),
    bag(
      'A field of brass wheat that lights up when someone walks by.',
      'Un champ de blé en laiton, qui s’allume au passage.',
    ),
    { content: 'hosts' },
  ),
  null,
  place(
    'bridge',
    same('Straßenbeleuchtungsverordnung'),
    bag('Forty paragraphs, projected on the weir.', 'Quarante paragraphes, projetés sur le seuil.'),
    { content: 'night-guests' },
  ),
  place('quay', bag('The dark quay', 'Le quai noir'), undefined, { target: 'allsessions' }),
  place('stars', bag('Sternwarte', 'L’observatoire'), bag('Bring a coat.', 'Prenez un manteau.')),
  place('bakers', bag('Bakers at three', 'Trois heures, les boulangers'), undefined, { content: 'hosts' }),
  place('bats', bag('Fledermausführung', 'Chauves-souris'), bag('By ear only.', 'À l’oreille seulement.'), {
    content: 'hosts',
  }),
  place('boats', bag('Lightships', 'Bateaux-phares'), undefined, { content: 'hosts' }),
];

/**
 * A card in the form that the item lists expect, an object with a template key. It is the default
 * of placeList and shows the name as a heading above the text.
 */
const placeCard = { template: plainCard(plainField('h3', 'name'), plainField('p', 'text')) };
/** The shortest template that shows something. */
const placeLine = { template: plain('div', { isCard: true, fields: [field('name'), field('text')] }) };

/**
 * The properties are spread after the defaults, so a caller can replace the template, as the
 * alternate timeline does with placeLine. In the same way, more follows the title and can add to
 * it or override it, as the first list does with actions.
 */
const placeList = (id: string, title: Bag, properties: Config, more: Config = {}) =>
  content(
    id,
    'itemslist',
    { items: places, template: placeCard, ...properties },
    { ...titled(title), ...more },
  );

/**
 * Used by the first list of the exhibition page and by the house teaser on the hosts page. The
 * null between the two actions is part of the data, so code that walks this array has to expect
 * it.
 */
const actions = [
  action(bag('See the programme', 'Voir le programme'), { target: 'allsessions' }, false),
  null,
  action(bag('Your hosts', 'Vos hôtes'), { content: 'hosts' }),
];

/**
 * Five lists show the same places in different ways: a grid of one to three columns, a carousel,
 * two timelines and a list limited by maxItems to 3. Because the data does not vary, differences
 * between them come from the properties alone.
 */
const exhibitionPage = page(lights, [
  bloc('lights-list', [
    placeList(
      'lights-places',
      lights,
      { itemsLayout: { default: 'col1', S: 'col2', L: 'col3' } },
      { actions },
    ),
  ]),
  bloc('lights-walk', [
    placeList('lights-carousel', bag('Along the river', 'Au fil de l’eau'), { itemsDisplayMode: 'carousel' }),
  ]),
  bloc('lights-hours', [
    placeList('lights-timeline', bag('Hour by hour', 'Heure par heure'), { itemsDisplayMode: 'timeline' }),
    placeList('lights-alternate', bag('And back', 'Et retour'), {
      template: placeLine,
      itemsDisplayMode: 'timeline',
      className: 'alternate',
    }),
  ]),
  bloc(
    'lights-morning',
    [placeList('lights-after', bag('The morning after', 'Le lendemain matin'), { maxItems: 3 })],
    { themePreset: 'morning' },
  ),
]);

/**
 * Ids are the array positions as strings, '0' to '2', so they shift when a name is inserted before
 * others. Mail and job are the same for all, and the first name is long enough to strain a
 * three-column card.
 */
const people = ['Annegret von Hohenstein-Wiesengrund zu Altenkessel', 'Jürgen Müller', 'Käthe Schäfer'].map(
  (name, index) => ({ id: `${index}`, name, mail: 'gast@saar.example', job: 'Stadtbeleuchtungsbeauftragte' }),
);

/**
 * Runs once per call with the event's data, unlike the other two pages. The people list builds its
 * mail link with a binding that passes the mail field through a mailto converter into href. The
 * house teaser gets its name and picture through data, and its template places BlocContentActions
 * itself while hideActions is set. The partner list copies just id, name and logo of the first
 * four exhibitors, or of fewer if there are not as many.
 */
const hostsPage = ({ branding, exhibitors, hero }: DemoEvent): Config =>
  page(hosts, [
    bloc('hosts-people', [
      content(
        'hosts-list',
        'itemslist',
        {
          items: people,
          itemsLayout: { default: 'col1', M: 'col3' },
          template: {
            template: plainCard(
              plain('ItemTemplateUserPicture', { fields: [field('photo')], customfields: [field('name')] }),
              plainField('h3', 'name'),
              plainField('p', 'job'),
              plain('a', {
                fields: [{ text: bag('Write a message', 'Écrire un message') }],
                bindings: [{ fields: [{ name: 'mail' }], converters: [{ type: 'mailto' }], target: 'href' }],
              }),
            ),
          },
        },
        titled(hosts),
      ),
    ]),
    bloc('hosts-places', [
      content(
        'hosts-about',
        'pictureteaser',
        {
          hideActions: true,
          data: { name: 'Halle des Gabares', picture: hero.url, logo: branding.whiteLogo.url },
          template: plain('div', {
            blocs: [
              plain('ItemTemplatePicture', { fields: [field('picture')], customfields: [field('name')] }),
              plainText(
                'p',
                'Built for barges, lit by oil until 1911, and open all night since.',
                'Bâtie pour les péniches, éclairée à l’huile jusqu’en 1911, ouverte toute la nuit depuis.',
              ),
              plain('BlocContentActions'),
              plain('button', { link: { content: 'night-guests' }, fields: [{ text: guests }] }),
            ],
          }),
        },
        { ...titled(bag('The house', 'La maison')), actions },
      ),
      content(
        'hosts-partners',
        'itemslist',
        {
          items: exhibitors.slice(0, 4).map(({ id, name, logo }) => ({ id, name, logo })),
          itemsLayout: { default: 'col2', M: 'col4' },
          template: {
            template: plain('div', {
              blocs: [
                plain('ItemTemplateLogoPicture', { fields: [field('logo')], customfields: [field('name')] }),
              ],
            }),
          },
        },
        titled(bag('They pay for the candles', 'Ils offrent les bougies')),
      ),
    ]),
  ]);

/**
 * The name must be one of the contentPages keys registered below, for example 'hosts'.
 */
const entry = (title: Bag, icon: string, name: string) => menuEntry(title, icon, { content: name });

export const feature: DemoFeature = {
  // The three page keys are what links and menu entries use as content, so renaming one means
  // changing links, places, actions, the house button and the entries too. The line added to
  // session details reads the session's format field and makes it a link.
  second: (event) => ({
    contentPages: { 'night-guests': guestPage, stadtbeleuchtung: exhibitionPage, hosts: hostsPage(event) },
    blocs: { home: [[10, homeLinks]] },
    detailNodes: {
      sessiondetail: [
        [
          10,
          plain('p', {
            fields: [
              { text: bag('More like this:', 'Dans le même genre :') },
              field('format', { useLink: true }),
            ],
          }),
        ],
      ],
    },
    menuEntries: {
      practical: [
        [
          10,
          entry(guests, 'info', 'night-guests'),
          entry(lights, 'sun', 'stadtbeleuchtung'),
          entry(hosts, 'users', 'hosts'),
        ],
      ],
    },
  }),
};
