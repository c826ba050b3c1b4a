/** Content controls and media: onboarding, galleries, videos, tags, the toolbar, the badge and the indoor map. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { day, evening, town } from '../pictures/town.ts';
import {
  action,
  type Bloc,
  bloc,
  type Config,
  content,
  group,
  menuEntry,
  node,
  page,
  titled,
} from '../templates/parts.ts';
import { type Bag, bag, same } from '../text.ts';
import { indoorMap } from '../venue.ts';

/**
 * The four bags up to `hallMap` label entries in the menus; the first three are also the titles of
 * the pages those entries open.
 */
const firstVisit = bag('First time here?', 'Première visite ?');
const inPictures = bag('In pictures', 'En images');
/**
 * Also the heading over the texts of the badge page. The last onboarding step quotes this label in
 * both languages, so a change here must be repeated there by hand.
 */
const myBadge = bag('My badge', 'Mon badge');
const hallMap = bag('Find a stand', 'Trouver un stand');

/**
 * One options object shared by several blocs; it is handed over as it is, so it should be treated
 * as read-only.
 */
const white = { themePreset: 'whitebloc' };

/**
 * Joins two bags into one bag of HTML, pairing English with English and French with French. The
 * texts go in unescaped: tags in them work as markup, and a literal '<' or '&' has to be written
 * as an entity. Without the third argument `actions` is undefined.
 */
const step = (title: Bag, text: Bag, actions?: Config[]) => ({
  html: bag(`<h3>${title.en}</h3><p>${text.en}</p>`, `<h3>${title.fr}</h3><p>${text.fr}</p>`),
  actions,
});

/**
 * The counts of days, stages and stands in the first step are plain text, not worked out from the
 * event, so they have to be edited by hand when the demo data changes.
 */
const onboarding = content('welcome-steps', 'onboarding', {
  storageKey: 'welcome',
  steps: [
    step(
      bag('Welcome aboard', 'Bienvenue à bord'),
      bag(
        'Three days, five stages and thirty stands fit in your pocket. Everything works without a network too.',
        'Trois jours, cinq scènes et trente stands tiennent dans votre poche. Tout fonctionne aussi sans réseau.',
      ),
    ),
    step(
      bag('Choose your sessions', 'Choisissez vos sessions'),
      bag(
        'Add them to your agenda. Workshops and visits have few seats, so be early.',
        'Ajoutez-les à votre agenda. Les ateliers et les visites ont peu de places : ne tardez pas.',
      ),
      [action(bag('See the programme', 'Voir le programme'), { target: 'allsessions' })],
    ),
    step(
      bag('Your phone is your badge', 'Votre téléphone est votre badge'),
      bag(
        'Log in, open “My badge” in the menu and show it at the blue doors.',
        'Connectez-vous, ouvrez « Mon badge » dans le menu et montrez-le aux portes bleues.',
      ),
    ),
  ],
});

/** An organiser's own script: the time in the hall, for those who travel from afar. */
const clockScript = `window.demo = { Clock: function (element) {
  var timer;
  element.style.cssText = 'font-size: 3rem; font-weight: 900; line-height: 1';
  this.render = function (props) {
    function show() {
      element.textContent = new Date().toLocaleTimeString(props.i18n.currentLanguageCode, { timeStyle: 'short', hour12: false, timeZone: props.event.detail.timeZone });
    }
    clearInterval(timer);
    timer = setInterval(show, 1000);
    show();
  };
  this.destroy = function () { clearInterval(timer); };
} };`;

/**
 * Both uses differ only in what they list: sessions by their format, exhibitors by their activity.
 */
const tags = (id: string, entityName: string, field: string, title: Bag) =>
  content(id, 'entitytags', { entityName, field }, titled(title));

/**
 * The component name 'demo.Clock' must match the object and function that `clockScript` puts on
 * `window`. Each render clears the previous timer before starting another, so repeated renders do
 * not pile up timers, and calls `show` at once because an interval first fires after a full
 * second. The hour follows the event's time zone, but the heading names the city in fixed text.
 */
const firstVisitPage = page(firstVisit, [
  bloc('welcome', [onboarding]),
  bloc('start', [
    tags(
      'start-formats',
      'session',
      'format',
      bag('What are you in the mood for?', 'De quoi avez-vous envie ?'),
    ),
    tags(
      'start-trades',
      'Exhibitor',
      'activity',
      bag('Whom would you like to meet?', 'Qui voulez-vous rencontrer ?'),
    ),
  ]),
  bloc(
    'clock',
    [
      content(
        'clock-plugin',
        'plugin',
        { type: 'script', component: 'demo.Clock', script: clockScript },
        titled(bag('The time in Nantes', 'L’heure à Nantes'), {
          description: bag(
            'All times in the programme are local.',
            'Tous les horaires du programme sont à l’heure locale.',
          ),
        }),
      ),
      content('install', 'addapptohomescreen', {
        buttonLabel: bag('Add to my home screen', 'Ajouter à mon écran d’accueil'),
        ios: bag(
          'Tap {share} below, then {plus} <b>Add to Home Screen</b>.',
          'Touchez {share} ci-dessous, puis {plus} <b>Sur l’écran d’accueil</b>.',
        ),
        android: bag(
          'Tap {share} above, then <b>Add to Home screen</b>.',
          'Touchez {share} ci-dessus, puis <b>Ajouter à l’écran d’accueil</b>.',
        ),
      }),
    ],
    white,
  ),
]);

/**
 * The keys are icon names and the values are labels. The host in each address is built from the
 * label in lower case and not from the icon, because the two differ: 'linkedin-big-logo' goes with
 * 'LinkedIn', which gives 'linkedin'.
 */
const socialLinks = content('social-links', 'linkstoolbar', {
  iconShape: 'round',
  coloredIcon: true,
  links: Object.entries({
    youtube: 'YouTube',
    'instagram-logo': 'Instagram',
    'linkedin-big-logo': 'LinkedIn',
  }).map(([icon, name]) =>
    menuEntry(same(name), icon, { url: `https://${name.toLowerCase()}.example/riveneuve` }),
  ),
});

/**
 * Registers the film and two drawings with `media`, then reuses their addresses in several blocs.
 * The path to the film starts from this module's folder, so it does not depend on where the
 * program is launched, and the file is read only when the callback runs. The poster narrows the
 * view box from 1600 to 996 wide at a height of 560, close to 16:9. That relies on `town` writing
 * exactly '0 0 1600 560': otherwise `replace` changes nothing and the poster stays wide.
 */
function picturesPage({ media, hero, themes }: DemoEvent): Config {
  const film = {
    url: media.addFile('film.mp4', 'video/mp4', () =>
      readFileSync(join(import.meta.dirname, '../pictures/film.mp4')),
    ),
    // The film's first frame.
    poster: media.add('film.svg', () => town(day).replace('0 0 1600 560', '0 0 996 560')).url,
    preload: 'metadata',
  };
  // Used in the highlights and again as the title of the video in the film bloc.
  const filmTitle = bag('From morning to evening', 'Du matin au soir');
  // Registered once and shown twice, as the last highlight and in the quay carousel.
  const dusk = media.add('dusk.svg', () => town(evening)).url;
  // Reduces each theme to what a gallery shows, with the picture as a plain address. All of them
  // appear in the posters bloc, and the first three also among the highlights.
  const posters = themes.map(({ picture, title, description }) => ({
    picture: picture.url,
    title,
    description,
  }));
  // Mixes the forms a gallery entry takes here: a picture with texts, a video with a thumbnail,
  // and a bare address. With at least three themes there are six entries: one picture, three
  // posters, the film and the dusk view.
  const highlights = [
    {
      picture: hero.url,
      title: bag('The quay on opening day', 'Le quai, le jour de l’ouverture'),
      description: bag(
        'The first boat brought four hundred people and sixty bicycles.',
        'Le premier bateau a amené quatre cents personnes et soixante vélos.',
      ),
    },
    ...posters.slice(0, 3),
    { thumbnail: film.poster, title: filmTitle, video: film },
    dusk,
  ];
  // Derives the content's id from the bloc's, so 'quay' holds 'quay-gallery'. Ids passed in must
  // therefore differ within the page. Leaving out `more` gives the bloc no theme preset.
  const gallery = (id: string, title: Bag, properties: Config, more?: Config): Bloc =>
    bloc(id, [content(`${id}-gallery`, 'picturegallery', properties, titled(title))], more);
  // The quay carousel states its ratio as 1600 / 560, about 2.86, the proportions of the view box
  // that `town` draws, whereas the posters are set to 5 / 3.
  return page(
    inPictures,
    [
      bloc('social', [socialLinks]),
      gallery(
        'highlights',
        bag('Last year in pictures', 'L’an dernier en images'),
        { pictures: highlights },
        white,
      ),
      bloc(
        'film',
        [content('film-video', 'video', { ...film, title: filmTitle }, titled(bag('The film', 'Le film')))],
        {
          themePreset: 'darkbloc',
        },
      ),
      gallery('posters', bag('This year’s posters', 'Les affiches de cette année'), {
        display: 'thumbcarousel',
        pictures: posters,
        ratio: 5 / 3,
        itemWidth: 230,
        itemMargin: 4,
        showPager: true,
      }),
      gallery(
        'quay',
        bag('The quay, by day and by night', 'Le quai, de jour et de nuit'),
        { display: 'carousel', pictures: [hero.url, dusk], ratio: 1600 / 560, showPager: true },
        white,
      ),
    ],
    { narrowcontent: true },
  );
}

/**
 * `more` is merged at the top level only: passing `actions` adds them, but passing `header` or
 * `layout` would replace that whole object, including the shared title or the centring.
 */
const badgeText = (id: string, text: Bag, more: Config = {}) =>
  content(
    id,
    'htmlcontent',
    { html: text },
    { header: { title: myBadge }, layout: { align: 'center' }, ...more },
  );

/**
 * The three blocs cover separate cases: logged in and registered shows the code, logged in but not
 * registered offers registration, and not logged in offers the log-in. Their conditions are meant
 * to be read together; changing one alone could leave a visitor with two blocs or with an empty
 * page.
 */
const badgePage = page(myBadge, [
  bloc(
    'badge',
    [
      badgeText(
        'badge-text',
        bag(
          'Show this code at the blue doors, or to an exhibitor.',
          'Montrez ce code aux portes bleues, ou à un exposant.',
        ),
      ),
      content('badge-code', 'qrcode', {}),
    ],
    { requireConnexion: true, requireRegistration: true },
  ),
  bloc(
    'unregistered',
    [
      badgeText(
        'unregistered-text',
        bag(
          'Your badge will be here once you are registered.',
          'Votre badge sera ici dès votre inscription.',
        ),
        { actions: [action(bag('Register', 'S’inscrire'), { registration: 'visitor' }, false)] },
      ),
    ],
    { requireConnexion: true, requireRegistration: false },
  ),
  bloc(
    'nobadge',
    [
      badgeText('nobadge-text', bag('Log in to see your badge.', 'Connectez-vous pour voir votre badge.'), {
        actions: [action(bag('Log in', 'Me connecter'), { action: 'login' }, false)],
      }),
    ],
    { requireConnexion: false },
  ),
]);

/**
 * The same node object is placed at the top of the details of sessions, themes and exhibitors, so
 * an edit here shows in all three and none of them should alter it in place.
 */
const showOnMap = group('showonmap', 'bloc-accent', [
  node('i', 'velmar-map-pin'),
  node('strong', '', { html: bag('Show on the map', 'Voir sur le plan') }),
]);

/**
 * Feeds the gallery's `entityFields` and the field definitions below. `withPhotos` and the
 * `showIf` condition spell the names out themselves, so a rename must be made there as well.
 */
const photoFields = ['photo1', 'photo2'];

/**
 * Reads its pictures from the fields of the exhibitor on display instead of a fixed list. The
 * group around it is shown on condition of `photo1`, which only the first six exhibitors receive
 * here.
 */
const standPhotos = node('picturegallery', '', {
  properties: {
    entityFields: photoFields,
    display: 'thumbcarousel',
    ratio: 5 / 3,
    itemWidth: 150,
    itemMargin: 4,
  },
});

/** The first exhibitors show two pictures of their work. */
const withPhotos = ({ exhibitors, themes }: DemoEvent) =>
  exhibitors.slice(0, 6).map(({ id }, index) => ({
    id,
    photo1: themes[index % themes.length]?.picture,
    photo2: themes[(index + 1) % themes.length]?.picture,
  }));

/**
 * Photos are dealt from the themes in turn, wrapping round at the end: with four themes, the
 * exhibitor at index 3 gets themes 3 and 0. With no themes the remainder is NaN, the lookup gives
 * undefined, and `?.` lets both photos stay undefined instead of throwing.
 */
export const feature: DemoFeature = {
  main: (event) => {
    // The indoor map supplies entities of its own, possibly including exhibitors. Since the
    // `exhibitor` key below replaces the one that was spread, the map's records are listed again
    // before the photos; without that they would be lost. The photo records hold just an id and
    // two pictures, so they count on records of the same id being merged.
    const { thirdParties, entities } = indoorMap(event);
    return {
      contentPages: { 'first-visit': firstVisitPage, pictures: picturesPage(event), badge: badgePage },
      menuEntries: {
        personal: [[40, menuEntry(myBadge, 'qr-code', { content: 'badge' })]],
        practical: [
          [10, menuEntry(firstVisit, 'info', { content: 'first-visit' })],
          [30, menuEntry(hallMap, 'compass', { action: 'showonmap' })],
        ],
        takingPart: [[40, menuEntry(inPictures, 'camera', { content: 'pictures' })]],
      },
      detailNodes: {
        sessiondetail: [[5, showOnMap]],
        eventthemedetail: [[5, showOnMap]],
        exhibitordetail: [
          [5, showOnMap],
          [
            30,
            group('div', '', [standPhotos], {
              showIf: ['photo1'],
              style: { maxWidth: '720px', marginTop: '24px' },
            }),
          ],
        ],
      },
      fields: {
        Exhibitor: photoFields.map((key, index) => defineField(key, 'picture', same(`Photo ${index + 1}`))),
      },
      thirdParties,
      entities: { ...entities, exhibitor: [...(entities?.exhibitor ?? []), ...withPhotos(event)] },
    };
  },
};
