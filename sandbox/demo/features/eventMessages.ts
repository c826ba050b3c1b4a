/** The messages that attendees post, as a list and as a wall. */
import type { Entity } from '../../model.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { messageAuthor, type Person } from '../people.ts';
import { guid } from '../random.ts';
import { timeFormat } from '../templates/items.ts';
import {
  type Bloc,
  background,
  bloc,
  type Config,
  content,
  field,
  group,
  menuEntry,
  node,
  page,
  titled,
} from '../templates/parts.ts';
import { blocOrStandIn } from '../templates/standIns.ts';
import { bag } from '../text.ts';

const messagesEntry = menuEntry(bag('Messages', 'Messages'), 'message-circle', {
  target: 'alleventmessages',
});

const eventmessageitem: Config = {
  itemsLayout: { default: 'col1', S: 'col2', L: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'message', [
    background('message-photo', 'person.photo'),
    group('div', 'message-body', [
      node('strong', 'message-author', { fields: [field('person.firstname'), field('person.lastname')] }),
      node('span', 'message-date', {
        fields: [field('messageDate', { dateFormat: `ddd ${timeFormat}` })],
      }),
      node('p', 'message-text', { fields: [field('text')] }),
    ]),
  ]),
  customCSS: `##contentid .velmar-item { display: flex; }
##contentid .message { flex: 1; display: flex; gap: 12px; padding: 16px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; }
##contentid .message-photo { flex: 0 0 44px; height: 44px; border-radius: 50%; background-color: #ece8de; background-size: cover; }
##contentid .message-author { font-size: .9375rem; font-weight: 900; }
##contentid .message-date { margin-left: 8px; font-size: .8125rem; color: #5a5f6b; }
##contentid .message-text { margin: 4px 0 0; font-size: 1rem; line-height: 1.45; }`,
};

/** What attendees write on the event's wall, each in their own language. */
const posts: [text: string, day: number, time: string, likes: number][] = [
  ['Badge retiré, café trouvé, fleuve admiré. On peut commencer.', -1, '18:40', 41],
  ['Anyone else taking the 8:10 boat tomorrow? I have a spare croissant.', -1, '18:22', 63],
  [
    'Le mur en terre crue a déjà un admirateur : mon fils de quatre ans refuse de le quitter.',
    -1,
    '17:55',
    58,
  ],
  ['Practical tip: the quietest table is behind stand C7, next to the bird boxes.', -1, '17:31', 27],
  [
    'Je cherche une personne qui a déjà retiré des feux rouges. Promis, je n’ai que trois questions.',
    -1,
    '16:48',
    19,
  ],
  ['The view from the Belvédère at sunset. That is all.', -1, '16:20', 88],
  ['Nous serons douze de Belle-Anse demain. Repérez les parapluies jaunes.', -2, '12:05', 34],
  ['Lost: one blue notebook full of kerb measurements. Great sentimental value.', -2, '09:44', 72],
];

const eventMessages = ({ calendar, attendees }: DemoEvent): Entity[] =>
  posts.map(([text, day, time, likes], index) => ({
    id: guid(`wall:${index}`),
    text,
    personId: messageAuthor(attendees, index),
    messageDate: calendar.at(day, time),
    status: 'Published',
    likes,
    picture: null,
    source: null,
    sourceMetadata: null,
  }));

/** The stand-in embeds the messages in the page, so they need their authors. */
const withAuthors = (messages: Entity[], people: Person[]): Entity[] => {
  const authors = new Map(people.map((person) => [person.id, person]));
  return messages.flatMap((message) => {
    const author = authors.get(String(message.personId));
    if (!author) return [];
    const { firstname, lastname, photo } = author;
    return [{ ...message, person: { firstname, lastname, photo } }];
  });
};

const wall = (event: DemoEvent): Bloc[] => [
  bloc('messages', [
    content(
      'messages-list',
      'itemslist',
      {
        template: 'eventmessageitem',
        items: withAuthors(eventMessages(event), event.attendees),
        sort: { propName: 'messageDate', order: 'desc' },
        allowEmpty: true,
        emptyMessage: bag('Nobody has written yet.', 'Personne n’a encore écrit.'),
      },
      titled(bag('Heard on the quay', 'Entendu sur le quai')),
    ),
  ]),
];

const alleventmessages = (event: DemoEvent): Config =>
  page(
    bag('Messages', 'Messages'),
    blocOrStandIn(
      'module.eventmessages',
      'eventmessageslist',
      {
        template: 'eventmessageitem',
        filters: { textsearch: ['text'] },
        sort: { propName: 'messageDate', order: 'desc' },
      },
      () => wall(event),
      titled(bag('Heard on the quay', 'Entendu sur le quai')),
    ),
  );

const eventmessageswall = (event: DemoEvent): Config =>
  page(
    bag('Messages', 'Messages'),
    blocOrStandIn('module.eventmessageswall', 'eventmessageswall', { template: 'eventmessageitem' }, () =>
      wall(event),
    ),
  );

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { alleventmessages: alleventmessages(event), eventmessageswall: eventmessageswall(event) },
    itemTemplates: { eventmessageitem },
    configuration: { companion: { eventMessages: { enabled: true, allowAnonymous: false } } },
    fields: {
      EventMessage: [
        defineField('text', 'multilinetext', bag('Message', 'Message'), {
          isStatic: true,
          isMandatory: true,
        }),
        defineField('picture', 'picture', bag('Picture', 'Image'), { isStatic: true }),
      ],
    },
  }),
  main: (event) => ({
    menuEntries: { mainmenu: [[50, messagesEntry]] },
    entities: { eventmessage: eventMessages(event) },
  }),
};
