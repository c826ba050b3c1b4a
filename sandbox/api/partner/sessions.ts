/** An exhibitor's sessions. Those that attendees cannot see yet are of the kind "draftsession". */

import type { Entity } from '../../model.ts';
import { runFrontQuery } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../../routes.ts';
import { frontQuery } from '../content.ts';
import { evaluationOf, fieldChanges, found, wholeRecord, withFigures } from '../contributions.ts';
import { expanded, publicPerson } from '../views.ts';
import { workspaceMember } from './access.ts';
import { teamOf } from './records.ts';

/**
 * Anything but a list counts as no relations, so callers need not check for a missing field.
 */
const idsOf = (stubs: unknown) => (Array.isArray(stubs) ? stubs.map(({ id }): unknown => id) : []);

function sessionsOf(call: ApiCall): Entity[] {
  const { exhibitorId } = workspaceMember(call);
  return [...call.event.all('session'), ...call.event.all('draftsession')].filter(({ exhibitors }) =>
    idsOf(exhibitors).includes(exhibitorId),
  );
}

/**
 * The search covers only this exhibitor's sessions, so the id of another exhibitor's session is
 * treated like an unknown one.
 */
const sessionOf = (call: ApiCall) =>
  found(
    sessionsOf(call).find(({ id }) => id === call.params.sessionId),
    'session',
  );

/** A relation arrives as a list of ids, and only if it changed. */
function changedRelation({ fields }: ApiCall, name: string, allowed: unknown[]) {
  const ids = fields[name];
  // An absent field adds nothing to the changes, whereas an empty list passes the check below and
  // clears the relation.
  if (ids === undefined) return {};
  if (!Array.isArray(ids) || !ids.every((id) => allowed.includes(id)))
    throw new ApiError(400, `"${name}" must be a list of ids that this exhibitor may choose.`);
  return { [name]: ids.map((id: string) => ({ id })) };
}

function updateSession(call: ApiCall): void {
  const { event, params } = call;
  // This look-up also checks the caller's access, which teamOf does not do, so it must stay ahead
  // of the code that uses params.exhibitorId.
  const session = sessionOf(call);
  const template = event.fieldTemplates.Session;
  const team = teamOf(event, params.exhibitorId).map(({ personId }) => personId);
  // The session is written under the kind that already holds it, so editing a draft does not
  // publish it. The relations are spread last and override the general field changes. Present
  // speakers from outside the team may stay, but new ones must be team members.
  const { speakers } = event.put(event.get('session', session.id) ? 'session' : 'draftsession', {
    ...fieldChanges(call, wholeRecord(call.fields, template), template, session),
    ...changedRelation(call, 'speakers', [...idsOf(session.speakers), ...team]),
    ...changedRelation(call, 'eventThemes', idsOf(event.all('eventtheme'))),
  });
  // A team member who speaks joins the event's speakers.
  for (const id of idsOf(speakers).map(String)) {
    // Only missing speakers are added, so an existing speaker's record is not overwritten with the
    // person's data.
    if (!event.get('speaker', id)) event.put('speaker', { ...publicPerson(event.get('person', id)), id });
  }
}

export const routes: FeatureRoutes = {
  event: {
    'POST partnersessions/:exhibitorId/front/query': (call) =>
      runFrontQuery(sessionsOf(call), frontQuery(call.body), (session) =>
        withFigures(call.event, expanded(call.event, session, call.query.getAll('expand'))),
      ),
    'POST partnersessions/:exhibitorId/front/:sessionId': updateSession,
    'GET partnersessions/:exhibitorId/front/:sessionId/evaluation': (call) =>
      evaluationOf(call.event, sessionOf(call)),
  },
};
