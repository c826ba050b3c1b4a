/*
 * Checks which files modulesOfTemplates derives from templates, from the types of blocs and nested
 * nodes to calendar links and files loaded on demand.
 */
import { expect, it } from 'vitest';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { modulesOfTemplates } from './modulesOfTemplates.ts';

it('finds the modules of blocs and of nested item-template parts, and those that they load later', () => {
  // Every object inherits a 'constructor', so a lookup of that type yields a function, which the
  // filter for strings must drop.
  const body = { type: 'div', blocs: [{ type: 'showonmap' }, { type: 'constructor' }] };
  const contents = [
    content('a', 'myagenda'),
    content('b', 'agenda'),
    content('c', 'entitydetail', { properties: { template: body } }),
  ];
  // Both agenda types give one 'module.agenda'. Its later files are added one level deep:
  // 'module.networkingteasers' is listed, but not what that module loads in turn.
  expect(modulesOfTemplates([template('home', { blocs: [bloc('b1', contents)] })])).toEqual([
    'module.agenda',
    'module.mapwize',
    'module.calendarexport',
    'icsgeneration',
    'excelWriter',
    'module.networkingteasers',
    'MeetingDetail',
  ]);
});

it('finds the calendar export behind a link', () => {
  const properties = { actions: [{ link: { action: 'addEventToCalendar' } }] };
  const blocs = [bloc('b1', [content('a', 'html', { properties })])];
  expect(modulesOfTemplates([template('home', { blocs })])).toContain('icsgeneration');
});

it('includes the editors that a survey may need offline', () => {
  // 'teasersurvey' leads to 'module.surveys.teaser', whose later files are the editors.
  const blocs = [bloc('b1', [content('a', 'teasersurvey')])];
  expect(modulesOfTemplates([template('home', { blocs })])).toContain('DateFieldEditors');
});
