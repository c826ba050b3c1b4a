/** What Inès, the speaker who can sign in, finds in her space: sessions with their figures, tasks and documents. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField, formEntry } from '../fields.ts';
import { ines } from '../people.ts';
import { guid } from '../random.ts';
import { sessionReport } from '../sessionReport.ts';
import { answerOf, mandatory, type TaskRow, taskOf } from '../tasks.ts';
import { bag } from '../text.ts';

/**
 * Fills the space of one speaker, Inès, with a report on one of her sessions, tasks with answers,
 * and documents. Each kind of record is computed from the event when `main` runs, and records
 * refer to one another by calling `guid` on the same text in both places. The form id is a
 * constant because the exported modules and the form record must both carry it.
 */
const sessionFormId = guid('form:speaker-session');

/**
 * Exported for use elsewhere; `feature` below supplies the form record but does not place these
 * modules itself.
 */
export const speakerModules = [
  { type: 'speakertasks' },
  { type: 'speakersessions', formTemplateId: sessionFormId, showRegistered: true, showAttended: true },
  { type: 'speakerdocs' },
];

/**
 * The arrow around `formEntry` matters: passed directly to `map`, it would receive the index as
 * its second argument, where the entry's options belong.
 */
const sessionForm = {
  groups: [{ fields: ['title', 'description', 'spoken'].map((key) => formEntry(key)) }],
};

/**
 * Keeps the sessions where Inès is among the speakers and reports on the first one in programme
 * order. If she has none, the result is an empty list.
 */
const sessionReports = ({ sessions, calendar }: DemoEvent) =>
  sessions
    .filter(({ speakers }) => speakers.some(({ id }) => id === ines))
    .slice(0, 1)
    .map(({ id }) => sessionReport(id, 96, calendar));

/**
 * Each item of `fields` is a pair: the definition of the field, then optional settings for its
 * form entry. The keys of `answer` repeat field names, as `consent` does, and a `defaultValues`
 * such as `wide` repeats a key of `values`, so rename them together. `key` feeds the record ids
 * and must stay unique among the rows.
 */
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

/**
 * Each row yields a task and an answer record, including rows without an `answer`. `taskId` is
 * derived again from `speakertask:` and the row's key; if either text changed alone, the answer
 * would no longer point at its task.
 */
const taskRecords = ({ calendar }: DemoEvent) => ({
  speakertask: tasks.map((row) => ({ id: guid(`speakertask:${row.key}`), ...taskOf(row, calendar) })),
  speakertaskanswer: tasks.map((row) => ({
    id: guid(`speakertaskanswer:${row.key}`),
    taskId: guid(`speakertask:${row.key}`),
    personId: ines,
    ...answerOf(row, calendar.at(-12, '09:20')),
  })),
});

function documentRecords({ calendar, media, hero }: DemoEvent) {
  // Both languages go into one plain text file, with a blank line between the English and the
  // French paragraph.
  const guide = [
    'Come to the speakers’ lounge 30 minutes before your session. A technician will fit your microphone.',
    'Rendez-vous au salon des intervenants 30 minutes avant votre session. Un technicien vous équipera.',
  ].join('\n\n');
  // Registered before the rows are built, because the guide's row needs the URL it returns.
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
  // `...file` gathers what is left of a row once `key`, `title` and `day` are taken out, namely
  // `url` and `type`; any property added to a row would land there too. The second list links each
  // document to Inès by the same derived id. The visual is published on day -20 and read on day
  // -18, while the guide has a null read date.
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

/**
 * Everything here comes from `main`, and the flag that turns on the speakers' cockpit travels with
 * the records it displays.
 */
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
