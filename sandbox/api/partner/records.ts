/** The lookups that the routes of the workspace share. */
import type { Entity } from '../../model.ts';
import type { ApiCall } from '../../routes.ts';
import type { EventStore } from '../../store.ts';
import { knownPerson, withPeople } from '../views.ts';
import { workspaceMember } from './access.ts';

/** The records that belong to the route's exhibitor. Throws a 403 unless the caller may open its workspace. */
export function ofExhibitor(call: ApiCall, kind: string): Entity[] {
  const { exhibitorId } = workspaceMember(call);
  return call.event.all(kind).filter((record) => record.exhibitorId === exhibitorId);
}

export const teamOf = (event: EventStore, exhibitorId: string | undefined): Entity[] =>
  event.all('exhibitor/account').filter((account) => account.exhibitorId === exhibitorId);

/** The accounts of the route's exhibitor, each with its person. The route checks the caller's access. */
export const teamWithPeople = ({ event, params }: ApiCall): Entity[] =>
  teamOf(event, params.exhibitorId).map((account) => withPeople(event, account, knownPerson));
