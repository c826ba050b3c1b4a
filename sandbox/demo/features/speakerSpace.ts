/** What Inès, the speaker who can sign in, finds in her space: sessions with their figures, tasks and documents. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { ines } from '../people.ts';
import { guid } from '../random.ts';
import type { Config } from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';

const sessionFormId = guid('form:speaker-session');

export const speakerModules = [
  { type: 'speakertasks' },
  { type: 'speakersessions', formTemplateId: sessionFormId, showRegistered: true, showAttended: true },
  { type: 'speakerdocs' },
];

const sessionForm = {
  groups: [{ fields: ['title', 'description', 'spoken'].map((key) => ({ key, type: 'field' })) }],
};

const bestPart = defineField('best', 'selectlist', bag('What did you like best?', 'Qu’avez-vous préféré ?'), {
  values: {
    cases: bag('The case studies', 'Les études de cas'),
    method: bag('The method', 'La méthode'),
    debate: bag('The debate', 'Le débat'),
  },
});

const words = {
  concret: 19,
  inspiring: 15,
  clair: 12,
  vivant: 10,
  useful: 9,
  dense: 6,
  drôle: 5,
  bold: 4,
  court: 3,
};

const questions: [{ key: string; labels: Bag }, Config & { count: number }][] = [
  [
    defineField('rating', 'number', bag('Your rating', 'Votre note')),
    { type: 'number', count: 64, average: 4.25, repartition: { 1: 1, 2: 2, 3: 8, 4: 22, 5: 31 } },
  ],
  [
    defineField('recommend', 'bool', bag('Would you recommend it?', 'La recommanderiez-vous ?')),
    { type: 'bool', count: 60, trueCount: 54, falseCount: 6 },
  ],
  [bestPart, { type: 'select', count: 58, repartition: { cases: 29, method: 17, debate: 12 } }],
  [
    defineField('word', 'text', bag('In a word', 'En un mot')),
    { type: 'text', count: 47, words: Object.entries(words).map(([term, score]) => ({ term, score })) },
  ],
];

function sessionReports({ sessions, calendar }: DemoEvent) {
  const count = 64;
  const fields = questions.map(([{ key, labels }, stats]) => [
    key,
    { labels, nullCount: count - stats.count, ...stats },
  ]);
  return sessions
    .filter(({ speakers }) => speakers.some(({ id }) => id === ines))
    .slice(0, 1)
    .map(({ id }) => ({
      id,
      attended: 96,
      template: { fields: questions.map(([definition]) => definition) },
      evaluation: {
        count,
        evaluation: 4.25,
        creationDate: calendar.at(0, '12:00'),
        fields: Object.fromEntries(fields),
      },
    }));
}

interface TaskRow {
  key: string;
  title: Bag;
  /** Each field of the task, with the settings of its form entry. */
  fields: [{ key: string }, Config?][];
  dueDay?: number;
  closing?: Config;
  answer?: Config;
}

const mandatory = { isMandatory: true };

const tasks: TaskRow[] = [
  {
    key: 'slides',
    title: bag('Send your slides', 'Envoyez vos diapositives'),
    fields: [
      [defineField('slides', 'file', bag('Slides', 'Diapositives')), mandatory],
      [
        defineField('ratio', 'selectlist', bag('Screen format', 'Format d’écran'), {
          values: { wide: bag('16:9', '16:9'), classic: bag('4:3', '4:3') },
        }),
        { type: 'radio', defaultValues: 'wide' },
      ],
    ],
    dueDay: 1,
    closing: { closeAfterAnswer: true },
  },
  {
    key: 'travel',
    title: bag('Tell us when you arrive', 'Dites-nous quand vous arrivez'),
    fields: [[defineField('arrival', 'text', bag('Train or flight', 'Train ou vol')), mandatory]],
    dueDay: -3,
  },
  {
    key: 'dinner',
    title: bag('Book the speakers’ dinner', 'Réservez le dîner des intervenants'),
    fields: [[defineField('diet', 'text', bag('Dietary needs', 'Régime alimentaire'))]],
    dueDay: -5,
    closing: { closeAfterDueDate: true },
  },
  {
    key: 'introduction',
    title: bag('How should we introduce you?', 'Comment vous présenter ?'),
    fields: [[defineField('introduction', 'multilinetext', bag('In two sentences', 'En deux phrases'))]],
    answer: {
      introduction: 'Je dessine des villes à hauteur de piéton, et je les parcours avant de les dessiner.',
    },
  },
  {
    key: 'recording',
    title: bag('Consent to the recording', 'Autorisez la captation'),
    fields: [
      [
        defineField(
          'consent',
          'bool',
          bag('My talks may be filmed', 'Mes interventions peuvent être filmées'),
        ),
      ],
    ],
    closing: { closeAfterAnswer: true },
    answer: { consent: true },
  },
];

const taskRecords = ({ calendar }: DemoEvent) => ({
  speakertask: tasks.map(({ key, title, fields, dueDay, closing }) => ({
    id: guid(`speakertask:${key}`),
    title,
    dueDate: dueDay === undefined ? null : `${calendar.at(dueDay, '18:00')}+00:00`,
    ...closing,
    template: { fields: fields.map(([field]) => field) },
    formTemplate: {
      groups: [{ fields: fields.map(([field, entry]) => ({ key: field.key, type: 'field', ...entry })) }],
    },
  })),
  speakertaskanswer: tasks.map(({ key, answer }) => ({
    id: guid(`speakertaskanswer:${key}`),
    taskId: guid(`speakertask:${key}`),
    personId: ines,
    isCompleted: !!answer,
    answerDate: answer ? calendar.at(-12, '09:20') : null,
    ...answer,
  })),
});

function documentRecords({ calendar, media, hero }: DemoEvent) {
  const guide = [
    'Come to the speakers’ lounge 30 minutes before your session. A technician will fit your microphone.',
    'Rendez-vous au salon des intervenants 30 minutes avant votre session. Un technicien vous équipera.',
  ].join('\n\n');
  const guideUrl = media.addFile('documents/speaker-guide.txt', 'text/plain; charset=utf-8', () => guide);
  const rows = [
    {
      key: 'guide',
      title: 'Guide des intervenants · Speaker guide',
      url: guideUrl,
      type: 'text/plain',
      day: -2,
    },
    { key: 'visual', title: 'Visuel officiel · Key visual', url: hero.url, type: 'image/svg+xml', day: -20 },
  ];
  return {
    document: rows.map(({ key, title, day, ...file }) => ({
      id: guid(`document:${key}`),
      title,
      publicationDate: calendar.at(day, '10:00'),
      document: file,
    })),
    speakerdocument: rows.map(({ key }) => ({
      id: guid(`speakerdocument:${key}`),
      documentId: guid(`document:${key}`),
      personId: ines,
      readDate: key === 'visual' ? calendar.at(-18, '08:45') : null,
    })),
  };
}

export const feature: DemoFeature = {
  main: (event) => ({
    configuration: { speakers: { useSpeakersCockpit: true } },
    entities: {
      entityformtemplate: [{ id: sessionFormId, template: sessionForm }],
      sessionreport: sessionReports(event),
      ...taskRecords(event),
      ...documentRecords(event),
    },
  }),
};
