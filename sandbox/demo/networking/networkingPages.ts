/*
 * Builds the pages, teasers and menu entries through which visitors find other people and reach
 * their own profile, contacts and appointments. Titles come from one shared table, so a page and
 * the entry that leads to it read the same. Pages are put together from blocs and contents, with
 * one local helper for a page of a single bloc and another for profile panels. Entries, lists and
 * forms refer to pages, item templates and the profile form by name or id, so a renamed key has to
 * be changed on both sides.
 */
import { profileFormId } from '../features/profile.ts';
import { bloc, type Config, type Content, content, menuEntry, page, titled } from '../templates/parts.ts';
import { sortBy, teaser } from '../templates/teasers.ts';
import { type Bag, bag } from '../text.ts';

const titles = {
  attendees: bag('Attendees', 'Participants'),
  contacts: bag('My contacts', 'Mes contacts'),
  discussions: bag('Discussions', 'Discussions'),
  profile: bag('My profile', 'Mon profil'),
  preparation: bag('Before you come', 'Avant de venir'),
  today: bag('My event', 'Mon événement'),
};

/**
 * One type names the bloc, the content and the content's id: 'contacts' gives a bloc 'contacts'
 * that holds 'contacts-content'. The optional last argument goes to the content, not to the page.
 */
const blocPage = (title: Bag, type: string, properties: Config, more?: Config): Config =>
  page(title, [bloc(type, [content(`${type}-content`, type, properties, more)])]);

/**
 * The gap is zero because the title is a content of its own and would otherwise stand apart from
 * its panel; its header margin sets the distance instead. Start any further rule with ##blocid
 * too, as these do.
 */
const profileStyle = `##blocid .dynamicbloc-wrapper-contentblocs { gap: 0; max-width: 760px; }
##blocid .bloc-htmlcontent .bloc-header { margin: 0 4px 8px; }`;

/** The profile's blocs render no header, so a content of its own carries the page's title. */
const profileBloc = (title: Bag, panel: Content) =>
  bloc('profile', [content('profile-title', 'htmlcontent', {}, titled(title)), panel], {
    customCSS: profileStyle,
  });

/** `listType` is the attendee list of either generation. */
export const networkingPages = (listType: string, pageSize: number): Record<string, Config> => ({
  allattendees: blocPage(
    titles.attendees,
    listType,
    {
      template: 'personitem',
      pageSize,
      pagerPosition: 'both',
      itemslabel: bag('people', 'personnes'),
      filters: {
        textsearch: ['firstname', 'lastname', 'company'],
        textsearchPlaceholder: bag('Name or organisation', 'Nom ou organisation'),
      },
    },
    titled(titles.attendees),
  ),
  contacts: blocPage(titles.contacts, 'contacts', { template: 'personitem', sidebarTheme: 'darkbloc' }),
  userprofile: page(titles.profile, [
    profileBloc(
      titles.profile,
      content('userprofile-content', 'userprofile', { formTemplateId: profileFormId }),
    ),
  ]),
});

/** Two panels of the profile, each as a bloc of its own. */
export const preparationPage = page(titles.preparation, [
  profileBloc(
    titles.preparation,
    content('details-content', 'userprofiledetail', { formTemplateId: profileFormId }),
  ),
  bloc('interests', [content('interests-content', 'userfavoritethemes', {})]),
]);

/**
 * Both templates are given by name and match the exports upcomingitem and personitem in
 * personTemplates.ts.
 */
export const myEventPage = page(titles.today, [
  bloc(
    'myevent',
    [
      content('myevent-content', 'myevent', {
        template: 'upcomingitem',
        contactTemplate: 'personitem',
        maxItems: 3,
        enableContacts: true,
      }),
    ],
    { themePreset: 'whitebloc' },
  ),
]);

/**
 * The flag sits beside the teaser's own fields, not among its settings, and comes after the spread
 * so that it wins over a field of the same name.
 */
export const peopleToMeet = {
  ...teaser('meet', 'teasercontacts', bag('People to meet', 'Des personnes à rencontrer'), {
    template: 'contactitem',
  }),
  requireConnexion: true,
};

/**
 * Sorting is spread into the same settings object as the template.
 */
export const exhibitorTeam = teaser('team', 'teaserexhibitoraccounts', bag('At the stand', 'Sur le stand'), {
  template: 'personitem',
  ...sortBy('lastname'),
});

/**
 * Points to its page through content, whereas the attendee list is reached through target.
 */
export const myEventEntry = menuEntry(titles.today, 'layout-grid', { content: 'my-event' });

/**
 * The target is the key in networkingPages, which stays allattendees whichever listType the page
 * was built with.
 */
export const attendeesEntry = menuEntry(
  titles.attendees,
  'users',
  { target: 'allattendees' },
  { requireConnexion: true },
);

/** An event without the personal space links to the older pages itself. */
export const olderEntries = [
  menuEntry(titles.contacts, 'networking', { target: 'contacts' }),
  menuEntry(titles.discussions, 'chat', { target: 'discussionthread' }),
  menuEntry(titles.profile, 'user', { target: 'userprofile' }),
  menuEntry(titles.preparation, 'list-checks', { content: 'before-you-come' }),
];
