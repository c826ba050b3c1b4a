/*
 * Lets a workspace read its exhibitor's record, save it and list the event's person kinds. Reading
 * needs a member, saving an administrator. A save passes the form values through the template,
 * brings the themes' own lists of exhibitors into line, and only then stores the exhibitor, so
 * both sides of the relation agree.
 */
import type { Entity } from '../../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../../routes.ts';
import { wholeRecord } from '../contributions.ts';
import { expanded } from '../views.ts';
import { workspaceAdmin, workspaceMember } from './access.ts';
import { formValues } from './formValues.ts';
import { teamWithPeople } from './records.ts';
import { badgeQuotasOf } from './team.ts';

/** The exhibitor's own record, as its workspace reads and changes it. */

function query(call: ApiCall): Entity[] {
  const { event } = call;
  const { exhibitorId } = workspaceMember(call);
  const exhibitor = event.get('exhibitor', exhibitorId);
  if (!exhibitor) return [];
  const expands = call.query.getAll('expand');
  const result = expanded(event, exhibitor, expands);
  // Team and badge figures are derived from other records, so they are added after the general
  // expansion and only on request.
  if (expands.includes('exhibitoraccounts')) result.exhibitorAccounts = teamWithPeople(call);
  if (expands.includes('badgequotainfos')) result.badgeQuotaInfos = badgeQuotasOf(event, exhibitorId);
  return [result];
}

/** Themes list their exhibitors too. Returns the exhibitor's side of the relation. */
function linkThemes({ event }: ApiCall, exhibitorId: string, ids: unknown) {
  // All ids are checked before the first write, so one wrong id leaves every theme untouched.
  if (!Array.isArray(ids) || !ids.every((id) => typeof id === 'string' && event.get('eventtheme', id)))
    throw new ApiError(400, 'eventThemes must be a list of theme ids.');
  for (const theme of event.all('eventtheme')) {
    const before = (theme.exhibitors ?? []) as { id: string }[];
    const others = before.filter(({ id }) => id !== exhibitorId);
    const exhibitors = ids.includes(theme.id) ? [...others, { id: exhibitorId }] : others;
    // Comparing lengths skips themes that do not change. From [A, B], deselecting B leaves [A], 1
    // against 2, and is written; keeping B gives 2 against 2 and is not.
    if (exhibitors.length !== before.length) event.put('eventtheme', { id: theme.id, exhibitors });
  }
  return ids.map((id) => ({ id }));
}

function save(call: ApiCall): void {
  const { exhibitorId } = workspaceAdmin(call);
  const values = wholeRecord(
    formValues(call, 'Exhibitor', call.event.get('exhibitor', exhibitorId)),
    call.event.fieldTemplates.Exhibitor,
  ) as Partial<Entity>;
  // An absent value leaves the themes alone, but an empty list is truthy and takes the exhibitor
  // out of all of them.
  if (values.eventThemes) values.eventThemes = linkThemes(call, exhibitorId, values.eventThemes);
  call.event.put('exhibitor', { ...values, id: exhibitorId });
}

export const routes: FeatureRoutes = {
  event: {
    'POST partner/:exhibitorId/front/query': query,
    'POST partner/:exhibitorId/front': save,
    'GET partner/:exhibitorId/front/personkinds': (call) => {
      // Called only for its access check; the kinds themselves are the same for every exhibitor.
      workspaceMember(call);
      return call.event.all('personkind');
    },
  },
};
