/** The leads of a whole team, its leaderboard, and the exports of leads. */

import type { LanguageBag } from '#app/types/texts.ts';
import type { Entity } from '../../model.ts';
import { runFrontQuery } from '../../query.ts';
import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import type { EventStore } from '../../store.ts';
import { frontQuery } from '../content.ts';
import { leadsOf, rankAmong } from '../leads.ts';
import { knownPerson, withPeople } from '../views.ts';
import { workspaceMember } from './access.ts';
import { ofExhibitor, teamWithPeople } from './records.ts';
import { spreadsheetResponse } from './spreadsheet.ts';

/**
 * One field of the lead form. With a valuesList, an answer holds keys of that list, which
 * answerText turns into labels.
 */
interface Question {
  key: string;
  labels?: LanguageBag;
  valuesList?: { key: string; labels?: LanguageBag }[];
}

/** They have no labels: the app supplies its own. */
const technicalFields = [
  { key: 'badgeId', type: 'Text', isStatic: true },
  { key: 'person', type: 'Entity' },
  { key: 'exhibitorAccount', type: 'Entity' },
  { key: 'scanDate', type: 'Date', defaultDisplay: 'DateTime' },
];

/**
 * Takes the exhibitor's own form, then the event's, then no questions. Keys that are also
 * technical fields are dropped, or the entity template would list them twice.
 */
function questionsOf({ event, params }: ApiCall): Question[] {
  const own = event.get('exhibitorscantemplate', params.exhibitorId)?.template;
  const { fields = [] } = (own ?? event.fieldTemplates.ExhibitorScan ?? {}) as { fields?: Question[] };
  return fields.filter(({ key }) => !technicalFields.some((field) => field.key === key));
}

const teamLeads = (call: ApiCall) => ofExhibitor(call, 'scan');

/** A lead whose collector has left the team has no account. */
const expandLead = (event: EventStore, team: Entity[], lead: Entity) => ({
  ...withPeople(event, lead, knownPerson),
  exhibitorAccount: team.find(({ personId }) => personId === lead.ownerId),
});

/**
 * Takes the first label in the order of the bag's keys, whatever its language: { en: 'Yes', fr:
 * 'Oui' } gives "Yes". No labels give an empty text.
 */
const textOf = (labels: LanguageBag | undefined) => Object.values(labels ?? {})[0] ?? '';

/**
 * Wrapping and flattening treats a single answer, a list and a missing one alike: 'a' becomes
 * ['a'], and null becomes an empty list and so an empty text. A value without a label, such as
 * free text, is written as it is.
 */
function answerText(answer: unknown, { valuesList }: Question): string {
  return [answer ?? []]
    .flat()
    .map((value) => textOf(valuesList?.find(({ key }) => key === value)?.labels) || value)
    .join(', ');
}

/**
 * Turns leads into flat rows for a spreadsheet. The request's query is applied here too, so an
 * export follows the same kind of query as the list of leads.
 */
function exportLeads(call: ApiCall, leads: Entity[]): Promise<Response> {
  const team = teamWithPeople(call);
  const questions = questionsOf(call);
  const rows = runFrontQuery(leads, frontQuery(call.body), (lead) => {
    const expanded: Record<string, unknown> = expandLead(call.event, team, lead);
    const person = expanded.person as Entity | null | undefined;
    // A collector who has left the team has no account, so the name column stays empty instead of
    // failing.
    const collector = (expanded.exhibitorAccount as Entity | undefined)?.person as Entity | undefined;
    // The answers are spread after the lead, so their readable text replaces the raw keys under
    // the same names.
    return {
      ...expanded,
      ...Object.fromEntries(
        questions.map((question) => [question.key, answerText(lead[question.key], question)]),
      ),
      ExhibitorAccount: collector ? `${collector.firstname} ${collector.lastname}` : '',
      PersonFirstname: person?.firstname,
      PersonLastname: person?.lastname,
      PersonEmail: person?.mail,
      PersonCompany: person?.company,
      PersonJobTitle: person?.jobTitle,
    };
  });
  // Maps each question's key to its heading, so the columns line up with the answer keys set in
  // the rows.
  const columns = Object.fromEntries(questions.map(({ key, labels }) => [key, textOf(labels)]));
  return spreadsheetResponse(call, rows as object[], columns);
}

/**
 * Counts the team's leads per member by comparing the lead's owner with the member's person id.
 * Leads of people who have left count for nobody, and members without a lead are not listed.
 */
function leaderboard(call: ApiCall) {
  const leads = teamLeads(call);
  const scores = teamWithPeople(call)
    .map(({ personId, person }) => ({
      firstname: (person as Entity | null)?.firstname,
      lastname: (person as Entity | null)?.lastname,
      scanCount: leads.filter(({ ownerId }) => ownerId === personId).length,
    }))
    .filter(({ scanCount }) => scanCount > 0)
    .sort((a, b) => b.scanCount - a.scanCount);
  const counts = scores.map(({ scanCount }) => scanCount);
  // The rank depends on the score and the list of scores, not on the position, so two members with
  // equal counts share a rank.
  return scores.map((score) => ({ ...score, rank: rankAmong(counts, score.scanCount) }));
}

/**
 * The three exports share exportLeads and differ in the leads they hand over: those of the whole
 * team, or what leadsOf gives with or without an exhibitor.
 */
export const routes: FeatureRoutes = {
  event: {
    'POST partnerscans/:exhibitorId/front/query': (call) => {
      // The team is read once for the request and reused for each lead.
      const team = teamWithPeople(call);
      return runFrontQuery(teamLeads(call), frontQuery(call.body), (lead) =>
        expandLead(call.event, team, lead),
      );
    },
    'GET partnerscans/:exhibitorId/front/entitytemplate': (call) => {
      // questionsOf checks no access, so the guard must run before it.
      workspaceMember(call);
      return { fields: [...technicalFields, ...questionsOf(call)] };
    },
    'GET partnerscans/:exhibitorId/front/leaderboard': leaderboard,
    'POST partnerscans/:exhibitorId/front/export': (call) => exportLeads(call, teamLeads(call)),
    'POST partnerscans/:exhibitorId/front/exportmyleads': (call) =>
      exportLeads(call, leadsOf(call, call.params.exhibitorId ?? null)),
    'POST scans/front/exportmyleads': (call) => exportLeads(call, leadsOf(call, null)),
  },
};
