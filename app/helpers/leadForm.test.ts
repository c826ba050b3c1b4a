/*
 * Checks which shapes of a stored lead form can be read, and when an exhibitor's own form is
 * chosen over the default one.
 */
import { expect, it } from 'vitest';
import { findLeadForm, readLeadForm } from './leadForm.ts';

const fields = [{ key: 'notes' }];
const scopes = { notes: ['partner'] };

// Scopes count only next to a list of fields: a template with scopes alone is read as an empty
// form.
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

it.each([
  ['Ab', 'ExhibitorScan-aB'],
  ['empty', 'exhibitorscan'],
  [undefined, 'exhibitorscan'],
])('finds the form of exhibitor %s in %s', (exhibitorId, entityName) => {
  // "Ab" must match the name ending in "aB". A null template counts as no form, so "empty" falls
  // back to the default.
  const records = [
    { entityName: 'exhibitorscan', template: fields },
    { entityName: 'ExhibitorScan-aB', template: fields },
    { entityName: 'ExhibitorScan-empty', template: null },
  ];
  expect(findLeadForm(records, exhibitorId)?.entityName).toBe(entityName);
});
