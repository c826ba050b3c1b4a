/** The sessions of Noé's stand: one with evaluations, and one that is not published yet. */
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { defineField } from '../../fields.ts';
import { guid } from '../../random.ts';
import { sessionReport } from '../../sessionReport.ts';
import { content, titled } from '../../templates/parts.ts';
import { sessionItem } from '../../templates/sessionItems.ts';
import { showcaseExhibitorId, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Builds a workspace page with two lists of sessions and supplies a session form, one draft
 * session and at most one session report. The page, the form and the draft are constants made once
 * when the module loads, while the report is worked out from the event passed to main. The form
 * template's id links the first list to its form.
 */
const formTemplateId = guid('form:partner-session');

const form = {
  groups: [
    { fields: ['title', 'description', 'speakers', 'eventThemes'].map((key) => ({ key, type: 'field' })) },
  ],
};

/**
 * The exhibitors entry ties the draft to the showcase stand. Speakers, themes and timeslots are
 * empty lists, so the draft has no place in the schedule.
 */
const draft = {
  id: guid('session:staircase-demonstration'),
  status: 'Draft',
  title: bag('Demonstration: a staircase in one hour', 'Démonstration : un escalier en une heure'),
  description: bag(
    'Seventeen oak steps from a school, put together again on our stand.',
    'Dix-sept marches en chêne venues d’une école, remontées sur notre stand.',
  ),
  exhibitors: [{ id: showcaseExhibitorId }],
  speakers: [],
  eventThemes: [],
  timeslots: [],
};

/**
 * Takes the first session, in the event's order, that lists the showcase exhibitor, and passes on
 * 90% of its registrations, rounded: 42 registered gives 37.8, so 38. If no session lists the
 * stand, the slice is empty and there is no report.
 */
const reports = ({ sessions, calendar }: DemoEvent) =>
  sessions
    .filter(({ exhibitors }) => exhibitors.some(({ id }) => id === showcaseExhibitorId))
    .slice(0, 1)
    .map(({ id, registered }) => sessionReport(id, Math.round(registered * 0.9), calendar));

const itemTemplate = sessionItem(true);
const title = bag('Sessions', 'Sessions');
const description = bag('The talks and visits that you host.', 'Les conférences et visites que vous animez.');

/** Under the exhibitor's sessions, those that attendees see. On this page, items have the exhibitor's tools. */
const sessionsPage = workspacePage('partnersessions', title, [
  content(
    'sessions',
    'partnersessions',
    { formTemplateId, showRegistered: true, showAttended: true },
    titled(title, { description }),
  ),
  content(
    'programme',
    'teasersessions',
    { template: itemTemplate, showAllSessions: true },
    titled(bag('In the programme', 'Dans le programme')),
  ),
]);

export const feature: DemoFeature = {
  main: (event) => ({
    workspace: [sessionsPage],
    configuration: { exhibitors: { exhibitorsSessionsExportMode: 1 } },
    fields: {
      Session: [
        defineField('speakers', 'entities', bag('Speakers', 'Intervenants'), { isStatic: true }),
        defineField('eventThemes', 'entities', bag('Themes', 'Thèmes'), { isStatic: true }),
      ],
    },
    entities: {
      entityformtemplate: [{ id: formTemplateId, template: form }],
      draftsession: [draft],
      sessionreport: reports(event),
    },
  }),
};
