/*
 * Compares rendering sessions through the generic item template with a React component written for
 * the same markup. Both turn the same 200 sessions into static HTML, so the difference is the cost
 * of interpreting the template. The template and `SessionCard` have to change together: a field,
 * class or date format in only one of them would make the comparison uneven.
 */
import { createElement as h } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { bench, describe } from 'vitest';
import { getMoment } from '#app/components/labels/dates.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { Session } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { group, optionalField } from '#sandbox/demo/templates/parts.ts';
import { largeEvent } from './largeEvent.ts';

const sessions = largeEvent.sessions.slice(0, 200);
/**
 * The path of the first timeslot's start, which the template's day and time fields share;
 * `SessionCard` reads the same slot.
 */
const start = 'timeslots[0].startDate';
const template = group(
  'div',
  'session',
  [
    group('div', 'session-when', [
      optionalField('span', 'session-day', start, { dateFormat: 'ddd D' }),
      optionalField('strong', 'session-start', start, { dateFormat: 'h:mm A' }),
      optionalField('span', 'session-room', 'timeslots[0].room.name'),
    ]),
    group('div', 'session-what', [
      optionalField('span', 'session-kicker', 'kicker'),
      optionalField('h3', 'session-title', 'title'),
      optionalField('p', 'session-byline', 'byline'),
    ]),
  ],
  { dynamicClasses: [{ name: 'theme', prefix: 'theme-' }] },
) as ItemTemplateNode;

const i18n = { currentLanguageCode: 'en', currentDateDisplayLanguageCode: 'en' };

/**
 * Repeats the nested spans around a field's value, so that the yardstick creates as many elements.
 */
const field = (value: unknown) =>
  h('span', null, h('span', { className: 'fieldval' }, h('span', { className: 'fieldtext' }, String(value))));

/**
 * Leaves out the element when the value is empty. A text by language gives its English entry, so
 * `{ en: 'Welcome' }` becomes "Welcome"; a plain string has no `en` and is used as it is.
 */
const text = (type: string, className: string, value: unknown) =>
  value ? h(type, { className }, field((value as LanguageBag).en ?? value)) : null;

/** The same elements, as a developer would write them. */
function SessionCard({ session }: { session: Session }) {
  // A session without timeslots leaves `slot` undefined, and then has no room element.
  const [slot] = session.timeslots ?? [];
  const time = (pattern: string) => getMoment(i18n, slot?.startDate).format(pattern);
  return h(
    'div',
    { className: `session theme-${session.theme}` },
    h(
      'div',
      { className: 'session-when' },
      text('span', 'session-day', time('ddd D')),
      text('strong', 'session-start', time('h:mm A')),
      text('span', 'session-room', slot?.room?.name),
    ),
    h(
      'div',
      { className: 'session-what' },
      text('span', 'session-kicker', session.kicker),
      text('h3', 'session-title', session.title),
      text('p', 'session-byline', session.byline),
    ),
  );
}

describe(`rendering ${sessions.length} sessions`, () => {
  bench('by their item template', () => {
    renderToStaticMarkup(sessions.map((data) => h(ItemTemplate, { key: data.id, template, data })));
  });

  bench('yardstick: by a hand-written component', () => {
    renderToStaticMarkup(sessions.map((session) => h(SessionCard, { key: session.id, session })));
  });
});
