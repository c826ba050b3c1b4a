// @vitest-environment jsdom
import { screen, waitFor, within } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { InlineSessionItem, type InlineSessionItemProps } from '../shared/InlineSessionItem.tsx';
import { renderWorkspaceBloc, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';
import { sessionOptions, sessionUpdate } from './sessionRules.ts';

// A row holds the permission, the export mode, the bloc's properties and the names of the options
// that must be on. Mode 2 forbids the download, yet the `showRegistered` property still turns its
// count on. Mode 1 turns on all three without any property, and a missing permission turns off
// everything, whatever the rest says.
it.each([
  [true, undefined, {}, []],
  [true, 2, { showRegistered: true }, ['showRegistered']],
  [true, 0, {}, ['canDownload', 'showAttended']],
  [true, 1, {}, ['canDownload', 'showRegistered', 'showAttended']],
  [false, 1, { showRegistered: true, showAttended: true }, []],
])(
  'sessions allowed: %s, export mode %s and %j give %j',
  (exhibitorsCanHaveSessions, exhibitorsSessionsExportMode, properties, expected) => {
    const options = sessionOptions({ exhibitorsCanHaveSessions, exhibitorsSessionsExportMode }, properties);
    // Keeps the names of the options that are on in the order in which `sessionOptions` returns
    // them, so the expected lists must follow that order.
    expect(Object.entries(options).flatMap(([name, isOn]) => (isOn ? name : []))).toEqual(expected);
  },
);

/**
 * The ids are the lower-case names, `ada`, `bo` and `cy`, which keeps the expected bodies
 * readable.
 */
const [ada, bo, cy] = ['Ada', 'Bo', 'Cy'].map((firstname) => ({ id: firstname.toLowerCase(), firstname }));
const fields = { id: 's1', title: { en: 'Beams' }, status: 'Draft' };
/**
 * The plain `fields` stand apart from the four relations because `sessionUpdate` strips those, so
 * a body without changed relations equals `fields`.
 */
const session = {
  ...fields,
  speakers: [ada, bo],
  eventThemes: [{ id: 't1' }],
  exhibitors: [{ id: 'x1' }],
  timeslots: [],
};

// Null becomes an empty list of ids, which differs from `t1` and is therefore sent; the speakers
// are the same on both sides and stay out.
it('sends an emptied relation as an empty list', () => {
  expect(sessionUpdate(session, { ...session, eventThemes: null })).toEqual({ ...fields, eventThemes: [] });
});

/** What a colleague changes while the form is open. */
const colleaguesChange = { notes: 'Bring the samples' };

/**
 * Opens the edit form on prepared answers and returns a function that saves and gives back the
 * posted body. The colleague's change falls between the two, so the body shows whether the save
 * started from a fresh read.
 */
async function editSession(options?: WorkspaceOptions) {
  // The prepared answer refers to this very array, so replacing its first element later changes
  // what the next query returns.
  const sessions = [session];
  const responses = Object.entries({
    'partnersessions/x1/front/query': sessions,
    'partnersessions/x1/front/s1': {},
    'partneraccount/x1/front/query': [ada, cy].map((person) => ({ person })),
    'fieldstemplate/Session': { fields: [{ key: 'speakers', type: 'entities', labels: { en: 'Speakers' } }] },
    'f1/published': { template: { groups: [{ fields: [{ key: 'speakers', type: 'field' }] }] } },
  });
  const { requests } = await renderWorkspaceBloc('partnersessions', {
    ...options,
    properties: { formTemplateId: 'f1' },
    // The first entry whose key occurs in the path wins; other requests get undefined.
    api: ({ path }) => responses.find(([part]) => path.includes(part))?.[1],
  });
  await click(await screen.findByRole('button', { name: 'Update' }));
  await screen.findByRole('button', { name: /^Speakers/ });
  // Replaced only once the form is visible, so the form still holds the session without notes
  // while the next read returns them.
  sessions[0] = { ...session, ...colleaguesChange };
  return async function save() {
    await click(await screen.findByRole('button', { name: 'Save' }));
    // The count starts when the bloc opens, so it includes queries made before the click on Save.
    await waitFor(() =>
      expect(requests.filter(({ path }) => path.includes('partnersessions/x1/front/query'))).toHaveLength(3),
    );
    return JSON.parse(String(requests.find(({ path }) => path.endsWith('/front/s1'))?.body));
  };
}

async function openPicker() {
  await click(await screen.findByRole('button', { name: /^Speakers/ }));
  // The accounts arrive after the picker opens, so the first item has to be awaited;
  // `:not(.dismiss)` skips a picker that carries the `dismiss` class.
  await waitFor(() =>
    expect(document.querySelector('.partnersessionspeakerpicker:not(.dismiss) .item')).not.toBeNull(),
  );
  return within(document.querySelector<HTMLElement>('.partnersessionspeakerpicker:not(.dismiss)')!);
}

const figures = { registered: 12, attended: 9, evaluation: 4 };
/**
 * The evaluations button needs the flag as well as the callback; the last row below keeps the
 * callback and turns off only the flag.
 */
const evaluations = { showEvaluations: true, openEvaluations: async () => {} };

it.each<[string, Partial<InlineSessionItemProps>, string[]]>([
  ['Published', { allowSharingLinks: true }, ['Beams', 'Facebook', 'Twitter', 'LinkedIn']],
  ['Published', {}, ['Beams']],
  ['Draft', { allowSharingLinks: true }, []],
  ['Draft', { showRegistered: true }, ['12 Registered']],
  ['Draft', { showAttended: true }, ['9 Attended']],
  ['Draft', evaluations, ['4 Evaluation']],
  ['Draft', { ...evaluations, showEvaluations: false }, []],
])('a session %s with %j offers %j', async (status, options, expected) => {
  await renderInApp(<InlineSessionItem session={{ ...session, ...figures, status }} {...options} />);
  const offered = [...document.querySelectorAll('.inlinesessionitem :is(a, .count)')];
  // The sharing links hold just an icon, so their name comes from the label, while the title link
  // and the counts are read from their text. A draft's title is no link and so is not listed.
  expect(offered.map((part) => part.ariaLabel || part.textContent)).toEqual(expected);
});

it('sends no relation when the user only picks someone who already speaks', async () => {
  const save = await editSession();
  // Ada is already a speaker, so the pick changes nothing and no ids are sent, while the
  // colleague's notes still reach the body.
  await click((await openPicker()).getByRole('button', { name: 'Ada' }));
  expect(await save()).toEqual({ ...fields, ...colleaguesChange });
});

it('sends the ids of the changed speakers', async () => {
  const save = await editSession();
  // Removing Ada leaves Bo, and Cy is added at the end, which gives `bo` and `cy` in that order.
  await click(screen.getByRole('button', { name: /Remove.*Ada/ }));
  await click((await openPicker()).getByRole('button', { name: 'Cy' }));
  expect(textsOf('.pickerchip')).toEqual(['Bo', 'Cy']);
  expect(await save()).toEqual({ ...fields, ...colleaguesChange, speakers: ['bo', 'cy'] });
});

it.each([
  ['ADMIN', 1],
  ['READER', 0],
] as const)('offers %s %i button that adds a team member', async (role, count) => {
  await editSession({ roles: [role] });
  // The picker gets `onCreate` only for an administrator. The `queryAll` form is needed because
  // `getAll` would throw for the reader, where no button is expected.
  expect((await openPicker()).queryAllByRole('button', { name: 'Add' })).toHaveLength(count);
});
