/** The pages that list what an event holds. */
import { type Level, levels } from '../exhibitorsTable.ts';
import { type Bag, bag } from '../text.ts';
import { welcome } from './home.ts';
import { exhibitorList, sessionList, speakerList } from './lists.ts';
import { type NaturalBloc, natural } from './modules.ts';
import { action, type Bloc, bloc, type Config, content, node } from './parts.ts';
import { dayName, daysOf, page, type Subject, sessionsOfDay, titled } from './subject.ts';

/**
 * A field starts out as a 'selectlist'. Only timeslotday and activity name a type of their own.
 */
const choice = (name: string, type = 'selectlist') => ({ name, type });

/**
 * Makes one bloc for each date that daysOf returns. The index starts at zero, so the first date
 * becomes bloc day-1 with the list day-1-sessions and the pretitle "Day 1". The display config
 * travels through sessionList into the properties of the items list; left undefined, it adds
 * nothing there. The template is named here because sessionList would otherwise fall back to
 * 'sessionitem'.
 */
const programmeByDay = (subject: Subject, display?: Config): Bloc[] =>
  daysOf(subject).map((date, index) =>
    bloc(`day-${index + 1}`, [
      sessionList(`day-${index + 1}-sessions`, sessionsOfDay(subject, date), {
        ...titled(dayName(date), { preTitle: bag(`Day ${index + 1}`, `Jour ${index + 1}`) }),
        template: 'sessionofday',
        display,
      }),
    ]),
  );

/**
 * The filters and the last title reach the page only when natural finds the sessions module.
 * Otherwise the day blocs are drawn, each under its own heading, and nothing on the page can be
 * searched.
 */
export const allsessions = (subject: Subject): Config =>
  page(
    bag('Programme', 'Programme'),
    natural(
      'sessionslist',
      {
        template: 'sessionitem',
        filters: {
          textsearch: ['title', 'byline', 'description'],
          textsearchPlaceholder: bag('Search the programme', 'Chercher dans le programme'),
          searchablefields: [
            choice('timeslotday', 'timeslotdays'),
            choice('theme'),
            choice('format'),
            choice('spoken'),
          ],
        },
      },
      () => programmeByDay(subject),
      titled(bag('Programme', 'Programme')),
    ),
  );

export const eventagenda = (subject: Subject): Config =>
  page(
    bag('Agenda', 'Agenda'),
    natural(
      'eventagenda',
      { tinyUrl: 'event-agenda', dayFormat: 'dddd D MMMM' },
      () => programmeByDay(subject, { itemsDisplayMode: 'timeline', className: 'alternate' }),
      titled(bag('Agenda', 'Agenda')),
    ),
  );

/**
 * Made once, since building a collator costs far more than comparing with it. French collation
 * puts É beside E, where a plain comparison of strings would put it after Z. The order is the same
 * whichever language the page is read in.
 */
const alphabet = new Intl.Collator('fr');

export const allspeakers = ({ speakers }: Subject): Config =>
  page(
    bag('Speakers', 'Intervenants'),
    natural(
      'speakerslist',
      {
        template: 'speakeritem',
        filters: {
          textsearch: ['firstname', 'lastname', 'company'],
          textsearchPlaceholder: bag('Search the speakers', 'Chercher une personne'),
          searchablefields: [choice('country')],
        },
      },
      () => [
        bloc('speakers-all', [
          speakerList(
            'speakers-all-list',
            [...speakers].sort((a, b) => alphabet.compare(a.lastname, b.lastname)),
            titled(bag('Speakers', 'Intervenants')),
          ),
        ]),
      ],
      titled(bag('Speakers', 'Intervenants')),
    ),
  );

/**
 * The Record type asks for a heading for every Level, so a new level doesn't compile until it has
 * one here.
 */
const partnerGroups: Record<Level, Bag> = {
  major: bag('Major partners', 'Grands partenaires'),
  partner: bag('Partners', 'Partenaires'),
  exhibitor: bag('Exhibitors', 'Exposants'),
};

/**
 * The blocs follow the key order of levels, so reordering that table reorders this page. Each
 * exhibitor is matched on its exact level, and a level without exhibitors still gets its bloc. The
 * cast is needed because Object.keys returns plain strings.
 */
export const allexhibitors = ({ exhibitors }: Subject): Config =>
  page(
    bag('Partners and exhibitors', 'Partenaires et exposants'),
    natural(
      'exhibitorslist',
      {
        template: 'exhibitoritem',
        filters: {
          textsearch: ['name', 'tagline', 'description'],
          textsearchPlaceholder: bag('Search the exhibitors', 'Chercher un exposant'),
          searchablefields: [choice('level'), choice('activity', 'multiselectlist')],
        },
      },
      () =>
        (Object.keys(levels) as Level[]).map((level) =>
          bloc(`exhibitors-${level}`, [
            exhibitorList(
              `exhibitors-${level}-list`,
              exhibitors.filter((exhibitor) => exhibitor.level === level),
              titled(partnerGroups[level]),
            ),
          ]),
        ),
      titled(bag('Partners and exhibitors', 'Partenaires et exposants')),
    ),
  );

const wall = ({ messages }: Subject): Bloc[] => [
  bloc('messages', [
    content(
      'messages-list',
      'itemslist',
      {
        template: 'eventmessageitem',
        items: messages,
        sort: { propName: 'messageDate', order: 'desc' },
        allowEmpty: true,
        emptyMessage: bag('Nobody has written yet.', 'Personne n’a encore écrit.'),
      },
      titled(bag('Heard on the quay', 'Entendu sur le quai')),
    ),
  ]),
];

/**
 * The sort is repeated here because the module's bloc never sees the properties set in wall. A
 * change of order has to be made in both places.
 */
export const alleventmessages = (subject: Subject): Config =>
  page(
    bag('Messages', 'Messages'),
    natural(
      'eventmessageslist',
      {
        template: 'eventmessageitem',
        filters: { textsearch: ['text'] },
        sort: { propName: 'messageDate', order: 'desc' },
      },
      () => wall(subject),
      titled(bag('Heard on the quay', 'Entendu sur le quai')),
    ),
  );

export const eventmessageswall = (subject: Subject): Config =>
  page(
    bag('Messages', 'Messages'),
    natural('eventmessageswall', { template: 'eventmessageitem' }, () => wall(subject)),
  );

/** Where the search page leads as long as it can't search. */
const doors = (subject: Subject): Bloc[] => {
  // Shaped like the items of an embedded list, with the link under $link. Its target is the name
  // of a page, where a record's link would be a kind and an id, such as session:12.
  const door = (id: string, icon: string, title: Bag, text: Bag, target: string) => ({
    id,
    icon,
    title,
    text,
    $link: { target },
  });
  // Counts the full list, so the number can be higher than what a capped list shows. With 48
  // speakers it gives "48 people" and "48 personnes"; an empty list gives a zero, and its door
  // stays.
  const amount = (list: unknown[], en: string, fr: string) =>
    bag(`${list.length} ${en}`, `${list.length} ${fr}`);
  // The targets are plain strings, so the compiler won't notice when a page they name is renamed.
  return [
    bloc('doors', [
      content(
        'doors-list',
        'itemslist',
        {
          template: 'card',
          items: [
            door(
              'door-sessions',
              'calendar',
              bag('Programme', 'Programme'),
              amount(subject.sessions, 'sessions', 'sessions'),
              'allsessions',
            ),
            door(
              'door-speakers',
              'mic',
              bag('Speakers', 'Intervenants'),
              amount(subject.speakers, 'people', 'personnes'),
              'allspeakers',
            ),
            door(
              'door-exhibitors',
              'store',
              bag('Exhibitors', 'Exposants'),
              amount(subject.exhibitors, 'stands', 'stands'),
              'allexhibitors',
            ),
          ],
        },
        titled(bag('What are you looking for?', 'Que cherchez-vous ?')),
      ),
    ]),
  ];
};

/**
 * The module's bloc needs no properties, only its title. The doors bring a heading of their own.
 */
export const globalsearch = (subject: Subject): Config =>
  page(
    bag('Search', 'Recherche'),
    natural('globalsearch', {}, () => doors(subject), titled(bag('Search', 'Recherche'))),
  );

/** A sentence and a way on, for what comes with a later module. */
const sentence = (id: string, title: Bag, html: Bag, actions: Config[]): Bloc[] => [
  bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...titled(title), actions })], {
    themePreset: 'whitebloc',
  }),
];

/**
 * One object shared by every page that calls sentence, so it must not be changed for one of them.
 * The functions that alone returns read it when a page is drawn, not when they are created.
 */
const toProgramme = action(bag('See the programme', 'Voir le programme'), { target: 'allsessions' }, false);

export const agenda = (): Config =>
  page(
    bag('My agenda', 'Mon agenda'),
    natural(
      'myagenda',
      { template: 'sessionitem' },
      () =>
        sentence(
          'agenda',
          bag('My agenda', 'Mon agenda'),
          bag(
            '<p>Your sessions and meetings, day by day. Choose what you would like to see from the programme.</p>',
            '<p>Vos sessions et vos rendez-vous, jour après jour. Choisissez dans le programme ce que vous aimeriez voir.</p>',
          ),
          [toProgramme],
        ),
      titled(bag('My agenda', 'Mon agenda')),
    ),
  );

export const me = (): Config =>
  page(
    bag('My space', 'Mon espace'),
    natural(
      'myspace',
      {
        profile: {
          enabled: true,
          modules: [
            {
              type: 'userprofile',
              fields: ['firstname', 'lastname', 'company', 'jobTitle', 'photo'].map((key) => ({ key })),
            },
            { type: 'qrcode' },
            { type: 'networking' },
            { type: 'notifspreferences' },
            { type: 'unregister' },
          ],
          speakermodules: [{ type: 'speakersessions', showRegistered: true }, { type: 'speakerdocs' }],
        },
        networking: { enabled: true, showMeetings: true },
        messages: { enabled: true },
        agenda: { enabled: true },
      },
      () =>
        sentence(
          'me',
          bag('My space', 'Mon espace'),
          bag(
            '<p>Your profile, your contacts and your agenda.</p>',
            '<p>Votre profil, vos contacts et votre agenda.</p>',
          ),
          [toProgramme],
        ),
    ),
  );

/**
 * The numbers in the sentence are fixed text, not counted from any list, so they have to be edited
 * by hand when the demo's story changes.
 */
export const allattendees = (): Config =>
  page(
    bag('Attendees', 'Participants'),
    natural(
      'attendeeslist',
      { template: 'speakeritem', filters: { textsearch: ['firstname', 'lastname', 'company'] } },
      () =>
        sentence(
          'attendees',
          bag('Attendees', 'Participants'),
          bag(
            '<p>Six hundred people from forty towns.</p>',
            '<p>Six cents personnes venues de quarante villes.</p>',
          ),
          [toProgramme],
        ),
      titled(bag('Attendees', 'Participants')),
    ),
  );

/** Pages that are nothing but their one bloc. */
const alone = (type: NaturalBloc, title: Bag, html: Bag) => (): Config =>
  page(
    title,
    natural(type, {}, () => sentence(type, title, html, [toProgramme])),
  );

/**
 * The type does double duty: natural looks up the module by it, and sentence uses it as the id of
 * the bloc. That gives contacts-content with the module and contacts-text without it.
 */
export const contacts = alone(
  'contacts',
  bag('Contacts', 'Contacts'),
  bag('<p>The people you meet here.</p>', '<p>Les personnes que vous rencontrez ici.</p>'),
);
export const discussionthread = alone(
  'discussionthread',
  bag('Discussions', 'Discussions'),
  bag('<p>Your messages with your contacts.</p>', '<p>Vos messages avec vos contacts.</p>'),
);
export const userprofile = alone(
  'userprofile',
  bag('My profile', 'Mon profil'),
  bag('<p>What others see of you.</p>', '<p>Ce que les autres voient de vous.</p>'),
);
/**
 * Here the export and the bloc type have different names. The type must be a key of moduleOf,
 * which the compiler checks.
 */
export const partnerWorkspace = alone(
  'partnerworkspaceteaser',
  bag('Exhibitor’s space', 'Espace exposant'),
  bag(
    '<p>Your stand, your team and your visitors.</p>',
    '<p>Votre stand, votre équipe et vos visiteurs.</p>',
  ),
);

/** What a gathering shows to those who are not, or not yet, known as its own people. */
export const nouserlogged = (subject: Subject): Config => {
  // The id and requireConnexion come after the spread so that they replace whatever welcome sets.
  // Without that, both blocs would carry the id welcome gives them. The slogan is swapped in a
  // copy of the subject, which itself stays as it is.
  const threshold = (isSignedIn: boolean, slogan: Bag, button: string, text: Bag): Bloc => ({
    ...welcome({ ...subject, slogan }, [node(button, '', { fields: [{ text }] })]),
    id: isSignedIn ? 'unregistered' : 'strangers',
    requireConnexion: isSignedIn,
  });
  // Both blocs are always in the page. requireConnexion tells them apart: false goes with the
  // sign-in button, true with the sign-out button.
  return page(subject.title, [
    threshold(
      false,
      bag(
        'This gathering is for the people who are registered. Sign in to see its programme.',
        'Ce rendez-vous est réservé aux personnes inscrites. Connectez-vous pour voir son programme.',
      ),
      'LoginButton',
      bag('Sign in', 'Se connecter'),
    ),
    threshold(
      true,
      bag(
        'You are signed in, but not registered for this gathering.',
        'Vous êtes connecté, mais pas inscrit à ce rendez-vous.',
      ),
      'LogoutButton',
      bag('Sign out', 'Se déconnecter'),
    ),
  ]);
};
