/** What the organisers ask of Noé's stand: tasks that are due, overdue, closed and completed. */
import type { DemoFeature } from '../../feature.ts';
import { defineField } from '../../fields.ts';
import { guid } from '../../random.ts';
import { answerOf, mandatory, type TaskRow, taskOf } from '../../tasks.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitorId, workspacePage } from '../../templates/workspace.ts';
import { bag, same } from '../../text.ts';

/**
 * Turns one table of rows into two kinds of entity: the task itself, through taskOf, and the
 * showcase exhibitor's side of it, through answerOf. Ids are built from the row key, so each key
 * must be unique. Rows leave out what does not apply to them: leftovers has no dueDay, closing or
 * answer, while safety has both a closing rule and an answer. The keys inside an answer are the
 * names of that row's fields, as with vehicle in delivery.
 */
const tasks: TaskRow[] = [
  {
    key: 'power',
    title: bag('Order your power supply', 'Commandez votre branchement électrique'),
    fields: [
      [
        defineField('power', 'selectlist', bag('Power', 'Puissance'), {
          values: { low: same('2 kW'), medium: same('4 kW'), high: same('9 kW') },
        }),
        { type: 'radio', defaultValues: 'low' },
      ],
      [defineField('overnight', 'bool', bag('Keep it on overnight', 'Maintenir le courant la nuit'))],
    ],
    dueDay: 1,
    closing: { closeAfterAnswer: true },
  },
  {
    key: 'insurance',
    title: bag('Send your insurance certificate', 'Envoyez votre attestation d’assurance'),
    fields: [
      [defineField('insurer', 'text', bag('Insurer', 'Assureur')), mandatory],
      [defineField('certificate', 'file', bag('Certificate', 'Attestation'))],
    ],
    dueDay: -2,
  },
  {
    key: 'furniture',
    title: bag('Rent extra furniture', 'Louez du mobilier supplémentaire'),
    fields: [[defineField('stools', 'number', bag('Number of stools', 'Nombre de tabourets'))]],
    dueDay: -7,
    closing: { closeAfterDueDate: true },
  },
  {
    key: 'leftovers',
    title: bag('What will you leave for reuse?', 'Que laisserez-vous au réemploi ?'),
    fields: [
      [defineField('leftovers', 'multilinetext', bag('Materials of your stand', 'Matériaux de votre stand'))],
    ],
  },
  {
    key: 'sign',
    title: bag('Check the name on your stand sign', 'Vérifiez le nom de votre enseigne'),
    fields: [[defineField('sign', 'text', bag('Name on the sign', 'Nom sur l’enseigne')), mandatory]],
    dueDay: 2,
  },
  {
    key: 'delivery',
    title: bag('Announce your delivery', 'Annoncez votre livraison'),
    fields: [[defineField('vehicle', 'text', bag('Vehicle and load', 'Véhicule et chargement')), mandatory]],
    answer: { vehicle: 'Porteur de 12 t, trois marches en chêne' },
  },
  {
    key: 'safety',
    title: bag('Accept the safety rules', 'Acceptez les consignes de sécurité'),
    fields: [
      [
        defineField(
          'accepted',
          'bool',
          bag('We have read and accept them', 'Nous les avons lues et les acceptons'),
        ),
      ],
    ],
    closing: { closeAfterAnswer: true },
    answer: { accepted: true },
  },
];

const title = bag('Tasks', 'Tâches');
const description = bag('What the organisers need from you.', 'Ce que l’organisation attend de vous.');
/**
 * Goes into the content's own config, while the title and description are handed over through
 * titled.
 */
const whenEmpty = bag(
  'The organisers have no task for you.',
  'L’organisation n’a aucune tâche à vous confier.',
);
/**
 * Built once at load, as nothing in it depends on the event. Each call of main hands out this same
 * object, so it must not be changed afterwards.
 */
const tasksPage = workspacePage('partnertasks', title, [
  content('tasks', 'partnertasks', { whenEmpty }, titled(title, { description })),
]);

/**
 * Each row gives one partnertask and one exhibitortask, and taskId repeats the expression that
 * makes the partnertask's id. If the two expressions differ, the answer no longer points to its
 * task. The spreads come last, so a property named id in their results would replace the one set
 * here.
 */
export const feature: DemoFeature = {
  // The row's position sets the day given to answerOf: insurance at index 1 gets -3 and safety at
  // index 6 gets -18, both at 14:10. Reordering the table therefore moves these days, while the
  // ids stay the same.
  main: ({ calendar }) => ({
    workspace: [tasksPage],
    entities: {
      partnertask: tasks.map((row) => ({ id: guid(`partnertask:${row.key}`), ...taskOf(row, calendar) })),
      exhibitortask: tasks.map((row, index) => ({
        id: guid(`exhibitortask:${row.key}`),
        taskId: guid(`partnertask:${row.key}`),
        exhibitorId: showcaseExhibitorId,
        ...answerOf(row, calendar.at(-3 * index, '14:10')),
      })),
    },
  }),
};
