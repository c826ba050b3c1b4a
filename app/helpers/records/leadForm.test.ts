/*
 * Covers a lead form from reading to merging: the shapes it is stored in, the choice between an
 * exhibitor's own form and the default one, a change laid over a newer form, and scopes that are
 * missing from what the platform returns.
 */
import { expect, it } from 'vitest';
import { changedLeadForm, findLeadForm, readLeadForm, withScopes } from './leadForm.ts';

const fields = [{ key: 'notes' }];
const scopes = { notes: ['partner'] };

it.each([
  ['a list', fields, { fields, scopes: {} }],
  ['a template', { fields, scopes }, { fields, scopes }],
  ['a list as JSON text', JSON.stringify(fields), { fields, scopes: {} }],
  ['a template as JSON text', JSON.stringify({ fields, scopes }), { fields, scopes }],
  ['a template without fields', { scopes }, { fields: [], scopes: {} }],
  ['broken JSON text', '[{', { fields: [], scopes: {} }],
  ['nothing', undefined, { fields: [], scopes: {} }],
])('reads %s', (_name, template, form) => {
  expect(readLeadForm({ template })).toEqual(form);
});

// Names are compared without regard to case. An empty list of fields counts as no form, so
// exhibitor "empty" gets the default one.
it.each([
  ['Ab', 'ExhibitorScan-aB'],
  ['empty', 'exhibitorscan'],
  [undefined, 'exhibitorscan'],
])('finds the form of exhibitor %s in %s', (exhibitorId, entityName) => {
  const records = [
    { entityName: 'exhibitorscan', template: fields },
    { entityName: 'ExhibitorScan-aB', template: fields },
    { entityName: 'ExhibitorScan-empty', template: [] },
  ];
  expect(findLeadForm(records, exhibitorId)?.entityName).toBe(entityName);
});

const form = (...keys: string[]) => ({ fields: keys.map((key) => ({ key })), scopes: {} });

// The change adds urgency behind notes. In the first case person, a technical field, is moved to
// the end before the merge, which leaves notes, budget, person; urgency then goes right behind
// notes and pushes budget back.
it.each([
  ['person notes budget', 'notes,urgency,budget,person'],
  ['budget notes person', 'budget,notes,urgency,person'],
  // Nobody has saved a form of the exhibitor's own yet.
  ['', 'notes,urgency,person'],
])('adds a question to the form "%s"', (current, expected) => {
  const earlier = form('person', 'notes');
  const template = form('notes', 'urgency', 'person');
  const stored = current && form(...current.split(' '));
  const changed = changedLeadForm({ template, earlier }, stored);
  expect(changed.fields.map(({ key }) => key).join()).toBe(expected);
  // Without the earlier form there is nothing to compare, so the given template itself comes back.
  expect(changedLeadForm({ template }, stored)).toBe(template);
});

it.each([
  ['the fields alone', fields],
  ['the whole form', { fields, scopes }],
])('keeps the scopes of other questions when the platform returns %s', (_name, current) => {
  const earlier = { fields, scopes };
  const template = { fields: [...fields, { key: 'budget' }], scopes: { ...scopes, budget: ['public'] } };
  expect(changedLeadForm({ template, earlier }, current)).toEqual(template);
  const inDefaultForm = { template: { fields, scopes } };
  // The scopes of notes come from the known form; budget, which that form lacks, becomes public.
  expect(withScopes([...fields, { key: 'budget' }], inDefaultForm, undefined)).toEqual(template);
});
