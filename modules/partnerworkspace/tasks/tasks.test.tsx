// @vitest-environment jsdom
import { screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import type { Task, TaskAnswer } from '../shared/taskRules.ts';
import { renderWorkspaceBloc, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';

/**
 * Only `power` has a default value, so a test can tell a preselected answer from an untouched
 * field.
 */
const form: Task = {
  template: {
    fields: [
      { key: 'power', type: 'text' },
      { key: 'note', type: 'text' },
    ],
  },
  formTemplate: {
    groups: [
      {
        fields: [
          { key: 'power', type: 'field', defaultValues: '2 kW' },
          { key: 'note', type: 'field' },
        ],
      },
    ],
  },
};

/**
 * The slash in the task id makes the tests cover path encoding. `more` is spread last and can
 * override `isCompleted` or add field values.
 */
const answer = (id: string, task: Task = {}, more = {}): TaskAnswer => ({
  id,
  taskId: `t/${id}`,
  isCompleted: false,
  task: { title: { en: id }, ...form, ...task },
  ...more,
});

/**
 * Renders the bloc over a fake API and returns a function that lists the parsed bodies of the
 * requests whose path ends with the given text. It reads the live `requests` array, so it can be
 * called again after an interaction.
 */
async function renderTasks(
  data: TaskAnswer[],
  options: WorkspaceOptions & { properties?: Record<string, unknown> } = {},
) {
  const { requests } = await renderWorkspaceBloc('partnertasks', {
    roles: ['READER'],
    ...options,
    // The list query gets all the data. Any path of a single task, for reading or editing, gets
    // the first answer, so tests that open a modal put their task first.
    api: ({ path }) =>
      path.endsWith('/taskanswer/query') ? { data } : path.includes('/task/') ? data[0] : undefined,
  });
  return (end: string) =>
    requests.filter(({ path }) => path.endsWith(end)).map(({ body }) => JSON.parse(String(body)));
}

it('lists open tasks by due date in the event’s zone, then completed ones from the latest', async () => {
  // The entries below are deliberately out of order, and the ids of the dated ones name their
  // expected place.
  const done = (id: string, answerDate: string) => answer(id, {}, { isCompleted: true, answerDate });
  await renderTasks(
    [
      answer('undated'),
      done('second', '2024-06-02T10:00:00'),
      answer('third', { dueDate: '2024-06-03T23:30:00+02:00' }),
      done('fifth', '2024-06-05T10:00:00'),
      answer('first', { dueDate: '2024-05-31T20:00:00-05:00' }),
    ],
    { event: { timeZone: 'Europe/Paris' } },
  );
  // The rows are read synchronously afterwards, so the group's title has to be on screen first.
  await screen.findByText('Tasks to fulfill');
  // `first` is due on 31 May at UTC-5, which is already 1 June in Paris. `undated` closes the open
  // group and has no date text.
  expect(textsOf('.partnertask')).toEqual([
    'firstPlease complete before 06/01/2024',
    'thirdPlease complete before 06/03/2024',
    'undated',
    'fifthCompleted on 06/05/2024',
    'secondCompleted on 06/02/2024',
  ]);
});

it('sends the organiser’s filter, and shows their text for an empty list', async () => {
  const properties = { filterexpr: [{ name: 'taskId', op: 'eq', val: 't1' }], whenEmpty: { en: 'All done' } };
  const bodiesOf = await renderTasks([], { properties });
  await screen.findByText('All done');
  expect(bodiesOf('/taskanswer/query')).toEqual([
    { filters: { $and: { taskId: { $equal: 't1' } } }, selects: { $all: true, task: { $all: true } } },
  ]);
});

it('lets a reader save the preselected answer, and reloads the list', async () => {
  const bodiesOf = await renderTasks([answer('a', {}, { note: 'unchanged' })]);
  await click(await screen.findByRole('button', { name: 'a' }));
  await click(await screen.findByRole('button', { name: 'Save' }));
  // One query comes from the first render and the second from the reload after the save.
  await waitFor(() => expect(bodiesOf('/taskanswer/query')).toHaveLength(2));
  // `power` is sent because its default is not in the stored answer yet. `note` is left out
  // because it did not change.
  expect(bodiesOf('/partner/x1/task/t%2Fa/answer/a/edit')).toEqual([{ entity: { power: '2 kW' } }]);
});

it('explains why an overdue task is closed, and reloads nothing on closing', async () => {
  const bodiesOf = await renderTasks([
    answer('a', { dueDate: '2020-01-01T18:00:00', closeAfterDueDate: true }),
  ]);
  // The pattern matches the start only, since the row's accessible name also contains the due
  // date.
  await click(await screen.findByRole('button', { name: /^a/ }));
  await screen.findByText('This task is closed because due date is over.');
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  await click(screen.getByRole('button', { name: 'Close' }));
  // Still the single query of the first render: closing without a save does not call
  // `onUpdateTask`.
  expect(bodiesOf('/taskanswer/query')).toHaveLength(1);
});
