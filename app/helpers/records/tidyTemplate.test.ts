/*
 * Checks how templates are normalised: first with small inputs, one for each rule, then with the
 * demo platform's templates, which are compared with a deliberately untidied copy. Both ways go
 * through `tidyTemplate`, which changes its argument in place.
 */
import { expect, it } from 'vitest';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import { untidy } from '#sandbox/untidy.ts';
import { tidyTemplate } from './tidyTemplate.ts';

/**
 * `showIf` itself is walked, but the walk stops at `val` and `or`, so the nulls inside them stay,
 * even the one that is a list entry.
 */
const conditions = [
  { name: 'photo', op: 'neq', val: null },
  { or: [null, { name: 'kinds', op: 'all', val: ['vip', null] }] },
];

// An empty `max` stays text, since Number('') would make it 0; `half` is not a number, and
// `tinyUrl` is not among the numeric names.
it.each([
  [
    'null and holes',
    { link: null, blocs: [null, { steps: [null], theme: { color: null } }] },
    { blocs: [{ steps: [], theme: {} }] },
  ],
  ['an empty text that is there to be filled', { html: {}, title: '' }, { html: {}, title: '' }],
  [
    'null in conditions and assignments',
    { showIf: conditions, set: [{ name: 'table', value: null }] },
    { showIf: conditions, set: [{ name: 'table', value: null }] },
  ],
  ['null in a query', { where: { site: null } }, { where: { site: null } }],
  [
    'a class without conditions',
    { conditionalClasses: { wide: null } },
    { conditionalClasses: { wide: null } },
  ],
  [
    'numbers as text',
    { itemMargin: '4', ratio: '1.5', max: '', size: 'half', tinyUrl: '2030' },
    { itemMargin: 4, ratio: 1.5, max: '', size: 'half', tinyUrl: '2030' },
  ],
  [
    'keys as numbers',
    { valuesList: [{ key: 3, valuesList: [{ key: 31 }] }] },
    { valuesList: [{ key: '3', valuesList: [{ key: '31' }] }] },
  ],
  [
    'ids as numbers, alike where they are referred to',
    { id: 7, themePreset: 3, import: { blocId: 7 } },
    { id: '7', themePreset: '3', import: { blocId: '7' } },
  ],
])('reads %s', (_what, template, expected) => {
  // Strict, so that a deleted field differs from one left as undefined.
  expect(tidyTemplate(template)).toStrictEqual(expected);
});

it('reads the demo’s templates alike, however years of editing have left them', () => {
  const templates = createDemoPlatform({ baseUrl: 'http://localhost' }).events.map((event) => [
    event.templates,
    event.fieldTemplates,
    event.entities.survey,
    event.detail.configuration,
  ]);
  // Cloned, so that tidying one side leaves the demo's own objects as they were for the other.
  const read = (json: unknown) => tidyTemplate(structuredClone(json));
  expect(read(untidy('template', templates, 'edited'))).toEqual(read(templates));
});
