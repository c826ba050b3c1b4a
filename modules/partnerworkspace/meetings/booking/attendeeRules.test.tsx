/*
 * Checks the attendee filters, the status line and the cell formats through tables of cases. The
 * formats are rendered to static markup, so the expected strings also show that field texts come
 * out escaped.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { createI18nResource } from '#app/components/labels/texts.ts';
import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { attendeeExpression, statusLine } from './attendeeRules.ts';
import { getDataFormatter } from './getDataFormatter.tsx';

/**
 * One field for each outcome in fieldCondition: a list, a boolean and a type that yields no
 * condition.
 */
const fields = [
  { key: 'sector', type: 'SelectList' },
  { key: 'vip', type: 'Bool' },
  { key: 'city', type: 'text' },
];

// In the second case each entry is dropped for its own reason: the search is blank, "empty" means
// no choice, city has a type without a condition and unknown has no field. The third case shows
// that false is a real choice and must not be dropped with them.
it.each([
  [{}, {}],
  [{ searchtext: '', vip: 'empty', city: 'Nantes', unknown: 'x' }, {}],
  [{ vip: false }, { vip: { $eq: false } }],
  [
    { searchtext: 'zo', sector: ['a', 'b'] },
    {
      $and: [
        { $or: [{ firstname: { $contains: 'zo' } }, { lastname: { $contains: 'zo' } }] },
        { $or: [{ sector: 'a' }, { sector: 'b' }] },
      ],
    },
  ],
])('turns the filters %j into an expression', (filterSet, expected) => {
  expect(attendeeExpression(filterSet, ['firstname', 'lastname'], { fields })).toEqual(expected);
});

// The last row has free slots but no invitations, which proves that the quota is checked first.
it.each([
  [2, 1, false, 'available', false],
  [2, 0, true, 'bookingnoavailabletimeslot', true],
  [2, 0, false, 'noavailabletimeslot', true],
  [0, 3, true, 'quotaexceeded', true],
])('describes %s invitations and %s free slots', (available, freeTimeslots, books, name, hasError) => {
  const line = statusLine({ available, freeTimeslots }, books);
  // Compares only the part after the last dot, since the cases leave out the common prefix.
  expect([line.textKey.split('.').at(-1), line.hasError]).toEqual([name, hasError]);
});

/**
 * Only one built-in text exists, so "Active" finds a translation and "Gone" has to fall back to
 * its own key.
 */
const texts = createI18nResource({ currentLanguageCode: 'en' } as I18nState, [
  { resources: { en: { 'person.status.active': 'On site' } } },
]);
const valuesList = [{ key: 'a', labels: { en: 'Arts' } }];
/**
 * The expected hour is computed in the zone of the machine that runs the tests. At local noon 12 %
 * 12 is 0, which the fallback turns into 12, and a local hour of 14 gives 2.
 */
const noon = new Date('2030-05-01T12:00:00Z');

// biome-ignore format: one case a line
it.each<[Partial<EntityFieldTemplate>, unknown, string | RegExp]>([
  [{ type: 'Text' }, 'R&D <b>', 'R&amp;D &lt;b&gt;'],
  [{ type: 'text', isLocalizable: true }, { fr: 'Bois', en: 'Wood' }, 'Wood'],
  [{ type: 'other' }, { fr: 'Bois', en: 'Wood' }, 'Bois, Wood'],
  [{ type: 'number' }, 4, ''],
  [{ type: 'selectlist', valuesList }, 'a', 'Arts'],
  [{ type: 'selectlist', valuesList }, 'z', 'z'],
  [{ type: 'selectlist', key: 'Status', isStatic: true }, 'Active', 'On site'],
  [{ type: 'selectlist', key: 'Status', isStatic: true }, 'Gone', 'Gone'],
  [{ type: 'multiselectlist', valuesList }, ['a', 'z'], 'Arts, z'],
  [{ type: 'date' }, 'soon', ''],
  [{ type: 'date', key: 'validFrom' }, '2030-05-01T12:00:00', new RegExp(` ${noon.getHours() % 12 || 12}:`)],
  [{ type: 'bool', key: 'isRegistered' }, null, /class="null bool"/],
  [{ type: 'nullablebool' }, null, /class="false bool"/],
  [{ type: 'file', isLocalizable: true }, { fr: { url: '/a.pdf' } }, ''],
  [{ type: 'file' }, { url: '/a.pdf' }, /href="\/a.pdf".*velmar-import/],
  [{ type: 'image' }, { url: 'javascript:x', thumbUrl: "/t').png" }, /^<a target.*\/t%27%29.png\?t=\d+/],
])('formats a field %j holding %j', (settings, value, expected) => {
  // The settings come last, so a case can replace the default key when the format depends on it.
  const field = { key: 'k', ...settings };
  const cell = getDataFormatter(field.key, { fields: [field] }, { [field.key]: value }, 'person', texts);
  // A string must equal the whole markup, while a regular expression needs to match only a part,
  // as for the changing time in a picture's URL.
  expect(renderToStaticMarkup(cell)).toEqual(typeof expected === 'string' ? expected : expect.stringMatching(expected));
});
