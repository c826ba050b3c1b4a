/** The messages that attendees post: their list, the home page's teaser, the guest book and two big screens. */
import type { Entity } from '../../model.ts';
import { later } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { posts } from '../messagesTable.ts';
import { messageAuthor } from '../people.ts';
import { guid, randomFor } from '../random.ts';
import { shortDate, timeFormat } from '../templates/items.ts';
import {
  action,
  bloc,
  type Config,
  content,
  field,
  group,
  menuEntry,
  type Node,
  node,
  page,
  pictureStyle,
  portrait,
  titled,
} from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Builds the attendee messages and the screens that show or collect them. `eventMessages` turns
 * the imported `posts` into entities, and two item templates draw them: a card for the list and
 * the home teaser, and a larger text for the walls. The `screen` and `wall` helpers assemble the
 * big-screen blocs, so that the plain wall page and the most-liked page share one definition. The
 * `feature` at the end hands templates, entities and the wall page to both events, while the list
 * page is built separately for each with its own content type.
 */
const messages = bag('Messages', 'Messages');
const heard = bag('Heard on the quay', 'Entendu sur le quai');
const mostLiked = bag('Most liked', 'Les plus aimés');
const guestBook = bag('Guest book', 'Livre d’or');
const write = bag('Write a message', 'Écrire un message');
const send = bag('Send', 'Envoyer');

/**
 * This entry is added for both events, so `main` and `second` must each register a page under
 * `alleventmessages`, or the entry has no target there.
 */
const messagesEntry = menuEntry(messages, 'message-circle', { target: 'alleventmessages' });

/**
 * Footer shared by both message templates. The portrait has a `showIf` on `person`, so a message
 * with a null `personId` keeps its date without a photo. Nodes passed as `more` land after the
 * name and date, which is where the list card puts its action.
 */
const author = (...more: Node[]): Node =>
  group('div', 'message-footer', [
    { ...portrait('message-photo', 'person.'), showIf: ['person'] },
    group('div', 'message-by', [
      node('strong', 'message-author', { fields: [field('person.firstname'), field('person.lastname')] }),
      node('span', 'message-date', {
        fields: [field('messageDate', { dateFormat: `${shortDate}, ${timeFormat}` })],
      }),
    ]),
    ...more,
  ]);

/**
 * Starts with `pictureStyle` because the footer holds a portrait. The `margin-top: auto` pins the
 * footer to the bottom only when its parent is a flex column, so each template that uses this
 * style has to set up that column itself.
 */
const authorStyle = `${pictureStyle}
##contentid .message-footer { display: flex; align-items: center; gap: .7em; margin-top: auto; padding-top: .8em; }
##contentid .message-photo { flex: none; width: 2.5em; height: 2.5em; border-radius: 50%; font-size: .9em; }
##contentid .message-by { flex: 1; display: grid; line-height: 1.25; }
##contentid .message-date { font-size: .875em; opacity: .75; }`;

/**
 * The item is a flex box so that its card stretches to the height of the row, and the card is a
 * flex column so that the footers line up at the bottom whatever the length of the text.
 * `min-width: 0` lets a card shrink below the width of a long word.
 */
const eventmessageitem: Config = {
  itemsLayout: { default: 'col1', S: 'col2', L: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'message-card', [
    node('EventMessageText', ''),
    author(node('EventMessageItemAction', '')),
  ]),
  customCSS: `${authorStyle}
##contentid .velmar-item { display: flex; }
##contentid .message-card { flex: 1; display: flex; flex-direction: column; min-width: 0; padding: 18px; border-radius: 14px; background: #fff; color: #17181c; font-size: .9375rem; text-align: left; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); }
##contentid .eventmessagetext { font-size: 1.125rem; line-height: 1.4; }
@media (min-width: 600px) { ##contentid .eventmessagetext .media img { aspect-ratio: 3; } }`,
};

/**
 * Calls `author()` without extra nodes, so the wall has no action on its messages. The footer
 * scales with the wall's text through `.68em`, but `max` keeps it from dropping below `.875rem`.
 */
const wallmessage: Config = {
  template: group('div', '', [node('EventMessageText', ''), author()]),
  customCSS: `${authorStyle}
##contentid :is(.eventmessage, .eventmessage-item) { display: flex; flex-direction: column; }
##contentid .eventmessagetext { font-weight: 700; }
##contentid .message-footer { font-size: max(.875rem, .68em); }`,
};

/**
 * Produces the records under `eventmessage`. An event without attendees takes its speakers as
 * authors instead.
 */
function eventMessages({ calendar, attendees, speakers, hero, themes }: DemoEvent): Entity[] {
  const authors = attendees.length > 0 ? attendees : speakers;
  // The text is the key of both the id and the random likes, so two messages with the same text
  // would share an id, and rewording a post changes both. The index sets author, time and likes:
  // index 3 gives a pick plus 3 plus 40, so 45 to 77, while index 8 gives a pick plus 1, so 3 to
  // 35. `more` is spread last and therefore wins over every default.
  const message = (text: string, index: number, more: Config = {}): Entity => ({
    id: guid(`wall:${text}`),
    text,
    personId: messageAuthor(authors, index),
    messageDate: calendar.at(-1, later('18:40', -11 * index)),
    status: 'Published',
    likes: randomFor(`likes:${text}`).pick([2, 5, 8, 13, 21, 34]) + (index % 7) + (index < 8 ? 40 : 0),
    picture: null,
    source: null,
    sourceMetadata: null,
    ...more,
  });
  const entities = {
    user_mentions: [{ start: 16, end: 26, screen_name: 'riveneuve' }],
    hashtags: [{ start: 27, end: 34, text: 'Nantes' }],
  };
  // Keyed by position in `posts`, so reordering the posts moves these special cases to other
  // texts. They cover a message with the event's hero picture, one without an author, and one with
  // the third theme's picture, which falls back to null when there are fewer themes.
  const extras: Record<number, Config> = {
    5: { picture: hero },
    11: { personId: null },
    31: { picture: themes[2]?.picture ?? null },
  };
  // Most posts have no entry in `extras`, and the undefined value then becomes the empty default
  // of `more`. The two messages added by hand reuse indexes 4 and 0, which only affect author,
  // date and likes, since ids come from the text. The refused one sets its likes to 0 explicitly,
  // as index 0 would otherwise give at least 42.
  return [
    ...posts.map((text, index) => message(text, index, extras[index])),
    message('On our way! See @riveneuve #Nantes', 4, {
      source: 'Twitter',
      sourceMetadata: JSON.stringify({ entities }),
    }),
    message('Cheap watches, best prices, click here', 0, { status: 'Refused', likes: 0 }),
  ];
}

/**
 * The caller chooses the content type and the actions, and everything else is the same for both
 * events. Newest messages come first.
 */
const listPage = (type: string, actions: Config[]): Config =>
  page(messages, [
    bloc('messages', [
      content(
        'messages-list',
        type,
        {
          template: 'eventmessageitem',
          pageSize: 18,
          itemslabel: bag('messages', 'messages'),
          filters: {
            textsearch: ['text'],
            textsearchPlaceholder: bag('Search the messages', 'Chercher un message'),
          },
          sort: { propName: 'messageDate', order: 'desc' },
          emptyMessage: bag('No message here yet.', 'Pas encore de message ici.'),
          askQuestionLabel: write,
          askQuestionModal: { title: write, buttonTitle: send, maxChar: 140, allowSendPicture: true },
        },
        { ...titled(messages), actions },
      ),
    ]),
  ]);

/** From the width of a hall's screen, the bloc takes the whole window. */
const bigScreenStyle = `@media (min-width: 1600px) {
##blocid { position: fixed; inset: 0; z-index: var(--z-menu); --page-width: none; padding: 2vw 3vw 0; overflow: hidden; }
##blocid .bloc-title { font-size: 2.8vw; }
}`;

/**
 * Derives the content's id from the bloc's, so `wall` holds `wall-messages`. Ids must therefore
 * differ between screens on one page. `properties` comes after the default template and can
 * replace it.
 */
const screen = (id: string, type: string, title: Bag, properties: Config, more: Config) =>
  bloc(
    id,
    [content(`${id}-messages`, type, { template: 'wallmessage', ...properties }, titled(title))],
    more,
  );

/**
 * `more` is for the bloc, not for its content, and it can override the theme preset. The caller
 * decides whether the wall fills the window.
 */
const wall = (more: Config) =>
  screen(
    'wall',
    'eventmessageswall',
    heard,
    {
      itemspace: 16,
      columnspace: 16,
      refreshdelay: 10_000,
      messageOptions: { order: [{ by: 'MessageDate', desc: true }] },
    },
    { themePreset: 'primarycolorbloc', ...more },
  );

/**
 * Here the wall gets the full-window style. On the most-liked page it goes without, because there
 * the board takes the window and a second fixed bloc after it would cover it.
 */
const eventmessageswall = page(heard, [wall({ customCSS: bigScreenStyle })]);

/** The board's module is only fetched for a page that has the moving wall too. */
const mostLikedPage = page(mostLiked, [
  screen(
    'board',
    'eventmessageswallmaple',
    mostLiked,
    { displayMode: 'wall', messageOptions: { order: [{ by: 'Likes', desc: true }] } },
    { themePreset: 'darkbloc', customCSS: bigScreenStyle },
  ),
  wall({}),
]);

/**
 * Reached through `{ content: 'guestbook' }`, so it is registered under `contentPages` with that
 * same key.
 */
const guestBookPage = page(guestBook, [
  bloc(
    'guestbook',
    [
      content(
        'guestbook-form',
        'sendeventmessage',
        { title: write, buttonTitle: send, maxChars: 140, allowSendPicture: true },
        titled(guestBook, {
          description: bag(
            'No account needed. Your message will show on the screens of the hall.',
            'Pas besoin de compte. Votre message s’affichera sur les écrans de la halle.',
          ),
        }),
      ),
    ],
    { themePreset: 'whitebloc' },
  ),
]);

/**
 * Reuses the list's card but sets its own layout, so that the three messages fill exactly one row
 * of three columns from size S. Its guest book action needs a content page that only `main`
 * registers, which is why the teaser is added there too.
 */
const homeTeaser = bloc(
  'heard',
  [
    content(
      'heard-messages',
      'teasereventmessages',
      { template: 'eventmessageitem', maxItems: 3, itemsLayout: { default: 'col1', S: 'col3' } },
      {
        ...titled(heard),
        actions: [
          action(bag('All messages', 'Tous les messages'), { target: 'alleventmessages' }),
          action(guestBook, { content: 'guestbook' }),
        ],
      },
    ),
  ],
  { themePreset: 'lightgreybloc' },
);

const toWall = action(bag('The wall', 'Le mur'), { target: 'messageswall' });

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { eventmessageswall },
    itemTemplates: { eventmessageitem, wallmessage },
    menuEntries: { takingPart: [[30, messagesEntry]] },
    configuration: { companion: { eventMessages: { enabled: true, allowAnonymous: true } } },
    fields: {
      EventMessage: [
        defineField('text', 'multilinetext', bag('Message', 'Message'), {
          isStatic: true,
          isMandatory: true,
        }),
        defineField('picture', 'picture', bag('Picture', 'Image'), { isStatic: true }),
      ],
    },
    entities: { eventmessage: eventMessages(event) },
  }),
  main: () => ({
    pages: {
      alleventmessages: listPage('eventmessageslist', [toWall, action(mostLiked, { content: 'most-liked' })]),
    },
    contentPages: { guestbook: guestBookPage, 'most-liked': mostLikedPage },
    blocs: { home: [[55, homeTeaser]] },
  }),
  // No link to the most-liked page here, since only `main` registers it.
  second: () => ({ pages: { alleventmessages: listPage('alleventmessages', [toWall]) } }),
};
