// @vitest-environment jsdom
import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { click, fill, press, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { EntityFilterSet, SearchableFieldSpec } from '../filters/filterTypes.ts';
import { EntityFilters, type EntityFiltersProps } from './EntityFilters.tsx';

const values = (...labels: string[]) => labels.map((en) => ({ key: en.toLowerCase(), labels: { en } }));
/**
 * The filters below ask for 'track' while the schema says 'Track': the lookup ignores case, and
 * the reported key is the schema's.
 */
const entitySchema = {
  entityName: 'Session',
  template: {
    fields: [
      { key: 'Track', type: 'SelectList', valuesList: values('Art', 'Zoo', 'Code'), valuesListSort: 'za' },
      { key: 'recorded', type: 'Bool', labels: { en: 'Recorded' } },
      { key: 'title', type: 'Text' },
    ],
  },
};
const slot = (id: string, startDate: string) => [{ id, startDate, endDate: startDate }];
/**
 * The sessions are out of order and the third is hidden, so that sorting and the fixed filter both
 * show in the results.
 */
const eventData = {
  sessions: [
    { id: '1', timeslots: slot('late', '2026-05-06T23:30') },
    { id: '2', timeslots: slot('early', '2026-05-05T09:00') },
    { id: '3', timeslots: slot('hidden', '2026-05-07T09:00'), isHidden: true },
  ],
  speakers: ['Zoé', 'Ana', 'Bo', 'Cy', 'Di', 'Ed', 'Flo', 'Gus', 'Ivo'].map((firstname) => ({
    id: firstname.toLowerCase(),
    firstname,
    lastname: 'Roy',
  })),
};

/**
 * EntityFilters does not store the selection itself. This owner passes each reported set back in,
 * without which a second click would start from an empty set again.
 */
function Filters(props: Pick<EntityFiltersProps, 'event' | 'filtersSchema' | 'onFiltersChanged'>) {
  const [filters, setFilters] = useState<EntityFilterSet>({});
  return (
    <EntityFilters
      {...props}
      filters={filters}
      entitySchema={entitySchema}
      basePredicate={({ isHidden }) => !isHidden}
      onFiltersChanged={(changed) => {
        props.onFiltersChanged(changed);
        setFilters(changed);
      }}
    />
  );
}

/**
 * The returned array is live: each change appends one whole filter set to it, also after this
 * function has resolved.
 */
async function renderFilters(...searchablefields: SearchableFieldSpec[]) {
  const reported: EntityFilterSet[] = [];
  const props = { filtersSchema: { searchablefields }, onFiltersChanged: reported.push.bind(reported) };
  await renderInApp(({ event }) => <Filters {...props} event={event} />, { eventData });
  return reported;
}

test('fields without a widget are skipped; values are picked in order, and the last one removes the key', async () => {
  const reported = await renderFilters(
    { name: 'track', isExpanded: true },
    { name: 'title' },
    { name: 'speakers', fromEntities: 'speakers' },
    { name: 'recorded', type: 'BOOL' },
  );
  // The title's type has no widget, and the speakers filter lacks `mapping` and `label`, so both
  // are dropped. 'BOOL' matches because types are lowercased.
  expect(textsOf('.fieldlabel')).toEqual(['Track', 'Recorded']);
  expect(textsOf('.val')).toEqual(['Zoo', 'Code', 'Art']);
  for (const label of ['Art', 'Zoo', 'Art', 'Zoo']) await click(screen.getByLabelText(label));
  // The second click on a label takes its value out again. Strict equality matters for the last
  // set: `{ Track: undefined }` would pass toEqual.
  expect(reported).toStrictEqual([{ Track: ['art'] }, { Track: ['art', 'zoo'] }, { Track: ['zoo'] }, {}]);
});

test('days are those of the sessions that pass the fixed filter; times are typed', async () => {
  const reported = await renderFilters(
    { name: 'day', type: 'timeslotdays' },
    { name: 'h', type: 'timeslothour' },
  );
  // 7 May is missing because its only session is hidden.
  expect(textsOf('.filter-dayitem')).toEqual(['05 May ', '06 May ']);
  await click(screen.getByRole('button', { name: '06 May' }));
  await fill(screen.getByLabelText('From'), '9:15');
  // The second change is merged into the first, so the last set holds both keys.
  expect(reported.at(-1)).toEqual({
    timeslotday: ['2026-05-06'],
    timeslottimefrom: { hours: 9, minutes: 15 },
  });
});

test('time slots are offered by start', async () => {
  const mapping = { id: 'id', label: [] };
  await renderFilters({ name: 'timeslots', fromEntities: 'timeslots', mapping, label: {}, isExpanded: true });
  // The hidden session's slot on 7 May is offered here, unlike in the day filter.
  expect(textsOf('.val').map((text) => text?.slice(0, 5))).toEqual(['May 5', 'May 6', 'May 7']);
});

test('nine related records are searched and picked by keyboard', async () => {
  const reported = await renderFilters({
    name: 'speakers',
    fromEntities: 'speakers',
    mapping: { id: 'id', label: ['firstname', 'lastname'] },
    label: { en: 'Speaker' },
    entityFilter: [{ name: 'id', op: 'neq', val: 'ivo' }],
  });
  await click(screen.getByRole('button', { name: 'Speaker' }));
  await click(screen.getByRole('combobox'));
  // Ivo is removed by `entityFilter`, and Zoé, first in the data, sorts last.
  expect(
    textsOf('.item-label')
      .map((text) => text?.[0])
      .join(''),
  ).toBe('ABCDEFGZ');
  // The search ignores both case and accents.
  await fill(screen.getByRole('combobox'), 'ZOE');
  await waitFor(() => expect(textsOf('.item-label')).toEqual(['Zoé Roy']));
  await press('ArrowDown');
  await press('Enter');
  await click(screen.getByRole('button', { name: 'Remove Zoé Roy' }));
  // The set holds the record's id, not its label.
  expect(reported).toStrictEqual([{ speakers: ['zoé'] }, {}]);
});
