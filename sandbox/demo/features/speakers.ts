/** The list of speakers and the page of a person. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { detailPage } from '../templates/details.ts';
import {
  action,
  type Bloc,
  type Config,
  field,
  group,
  menuEntry,
  node,
  optionalField,
  pictureStyle,
  portrait,
} from '../templates/parts.ts';
import { idsOf, sortBy, teaser } from '../templates/teasers.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Presents the speakers as cards in a home page carousel, in lists on session and theme pages, and
 * on a page for each person. The teasers refer to the card by the name `speakeritem`, under which
 * `both` registers it, so the two names must change together. The same menu entry is reused in
 * several menus; the one for `mainfooter` comes from `second`.
 */
const speakersEntry = menuEntry(bag('Speakers', 'Intervenants'), 'mic', { target: 'allspeakers' });

/**
 * The hover rule is tied to `a.speaker`, so a card that is not rendered as a link stays still. The
 * photo is kept square by `aspect-ratio`, which lines up the names below it whatever the shape of
 * the picture.
 */
const speakeritem: Config = {
  itemsLayout: { default: 'col2', XS: 'col3', S: 'col4', M: 'col5' },
  itemsAlign: 'left',
  template: group('div', 'speaker', [
    portrait('speaker-photo'),
    group('h3', 'speaker-name', [node('span', '', { fields: [field('firstname'), field('lastname')] })]),
    optionalField('p', 'speaker-job', 'jobTitle'),
    optionalField('p', 'speaker-company', 'company'),
  ]),
  customCSS: `${pictureStyle}
##contentid .speaker { display: block; height: 100%; padding-bottom: 12px; border-radius: 14px; color: inherit; text-align: left; text-decoration: none; }
##contentid .speaker-photo { aspect-ratio: 1; border-radius: 14px; font-size: 2.5rem; transition: transform .25s; }
##contentid a.speaker:hover .speaker-photo { transform: scale(1.02); }
##contentid .speaker-name { margin: 12px 0 2px; font-size: 1.0625rem; line-height: 1.25; font-weight: 900; }
##contentid .speaker-job, ##contentid .speaker-company { margin: 0; font-size: .875rem; line-height: 1.35; opacity: .78; }`,
};

/**
 * The last argument is empty, whereas the session page passes its theme node there.
 */
const persondetail = detailPage(
  'person',
  ['firstname', 'lastname'],
  [
    portrait('detail-face'),
    node('h1', 'detail-title', { fields: [field('firstname'), field('lastname')] }),
    optionalField('p', 'detail-facts', 'jobTitle'),
    optionalField('p', 'detail-place', 'company'),
    optionalField('p', 'detail-text', 'biography'),
  ],
  [],
);

/**
 * Takes the first twelve speakers in the event's own order, or fewer if there are fewer. The
 * carousel width is clamped: a window 1000px wide gives 160px per item, one below 937.5px stays at
 * 150px, and one above 1250px at 200px.
 */
const homeSpeakers = (event: DemoEvent): Bloc => ({
  ...teaser(
    'speakers',
    'teaserspeakers',
    bag('They know the terrain', 'Elles et ils connaissent le terrain'),
    { template: 'speakeritem', whitelist: idsOf(event.speakers.slice(0, 12)), itemsDisplayMode: 'carousel' },
    {
      actions: [action(bag('All speakers', 'Tous les intervenants'), { target: 'allspeakers' })],
      customCSS: '##contentid .bloc-carousel-measure .carouselitem { width: clamp(150px, 16vw, 200px); }',
    },
  ),
  themePreset: 'lightgreybloc',
});

/**
 * Unlike the home carousel this passes no whitelist; it sorts by last name and stops at 20. The id
 * is a parameter because the session page and the theme page each have their own teaser.
 */
const relatedSpeakers = (id: string, title: Bag): Bloc =>
  teaser(id, 'teaserspeakers', title, { template: 'speakeritem', ...sortBy('lastname'), maxItems: 20 });

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { persondetail },
    itemTemplates: { speakeritem },
    blocs: {
      home: [[40, homeSpeakers(event)]],
      sessiondetail: [[10, relatedSpeakers('session-speakers', bag('With', 'Avec'))]],
      eventthemedetail: [[15, relatedSpeakers('theme-speakers', bag('Speakers', 'Intervenants'))]],
    },
    menuEntries: {
      mainmenu: [[30, speakersEntry]],
      mainheader: [[30, speakersEntry]],
      pagefooter: [[30, speakersEntry]],
    },
    configuration: { content: { hasSpeakers: true } },
  }),
  // The footer entry is kept apart from `both`, which fills the other three menus with the same
  // object.
  second: () => ({ menuEntries: { mainfooter: [[30, speakersEntry]] } }),
};
