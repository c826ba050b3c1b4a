/*
 * Stores scanned badges as leads, lets their owner edit them, and ranks an exhibitor's scanners by
 * number of leads. A lead belongs to the person who scanned it and to either an exhibitor or
 * nobody. scansFor checks staff rights and selects by exhibitor, leadsOf narrows that to the
 * caller, and the other functions build on these two.
 */
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { emptied } from '../strict.ts';
import { staffAccount } from './partner/access.ts';
import { knownPerson, withPeople } from './views.ts';

/** Leads: badges scanned by an exhibitor's staff, or by a registered person for their own use. */

function scansFor(call: ApiCall, exhibitorId: string | null): Entity[] {
  if (exhibitorId) staffAccount(call, exhibitorId, ['ADMIN', 'ALLOWSCAN']);
  // A scan stored without an exhibitor, whether null or undefined, counts as personal.
  return call.event.all('scan').filter((scan) => (scan.exhibitorId ?? null) === (exhibitorId || null));
}

/** The caller's own leads, for an exhibitor or for their own use. */
export const leadsOf = (call: ApiCall, exhibitorId: string | null): Entity[] =>
  scansFor(call, exhibitorId).filter(({ ownerId }) => ownerId === call.me.id);

/**
 * Equal counts share a rank: for counts 5, 3 and 3, an own count of 3 gives rank 2 and a tie. With
 * an own count of 0 the rank is 4, without a tie.
 */
export const rankAmong = (counts: number[], own: number) => ({
  rank: counts.filter((count) => count > own).length + 1,
  exAequo: counts.filter((count) => count === own).length > 1,
});

function addScan(call: ApiCall): unknown {
  const { event, me, fields, params } = call;
  const exhibitorId = params.exhibitorId ?? null;
  if (exhibitorId) staffAccount(call, exhibitorId, ['ADMIN', 'ALLOWSCAN']);
  if (typeof fields.badgeId !== 'string' || !fields.badgeId)
    throw new ApiError(400, 'A scan needs the badgeId that was read.');
  const badge = fields.badgeId.toLowerCase();
  // Case is ignored when looking for the badge's holder. If nobody matches, the lead is kept with
  // a null personId.
  const scanned = event.all('person').find(({ badgeId }) => String(badgeId ?? '').toLowerCase() === badge);
  // A badge scanned twice, or resent by a phone that got no response, stays one lead.
  const known = leadsOf(call, exhibitorId).find((scan) => scan.badgeId === fields.badgeId);
  // The client's fields come first, so they can't override the owner, the exhibitor or the person
  // found.
  const scan = event.put('scan', {
    ...fields,
    id: known?.id,
    exhibitorId,
    ownerId: me.id,
    personId: scanned?.id ?? null,
  });
  // The person is added to the response only, while the stored scan keeps just the id.
  return { ...scan, person: knownPerson(scanned) };
}

/** What no form of a lead changes. */
const platformFields = ['exhibitorId', 'ownerId', 'personId', 'badgeId', 'scanDate'];

function updateScan(call: ApiCall): unknown {
  const { event, fields, params } = call;
  // Searches the caller's own leads, so a colleague's scan gives a 404.
  const scan = leadsOf(call, params.exhibitorId ?? null).find(({ id }) => id === params.scanId);
  if (!scan) throw new ApiError(404, `There is no scan "${params.scanId}".`);
  // Taken out so that an edit can't move the lead to another owner, exhibitor or person.
  const { exhibitorId, ownerId, personId, person, ...changes } = fields;
  const before = call.strict ? emptied(scan, platformFields) : {};
  // Later spreads win: submitted changes replace the strict mode's base values, and the id comes
  // last so that the same record is updated.
  return withPeople(event, event.put('scan', { ...before, ...changes, id: scan.id }), knownPerson);
}

const eventRoutes: Routes = {
  'POST partnerscans/:exhibitorId/front': addScan,
  'POST scans/front': addScan,
  'POST partnerscans/:exhibitorId/front/update/:scanId': updateScan,
  'POST scans/front/update/:scanId': updateScan,
  'GET partnerscans/:exhibitorId/front/myrank': (call) => {
    const counts = new Map<unknown, number>();
    // Counts the scans of all staff, not just the caller's, since the rank compares owners.
    for (const { ownerId } of scansFor(call, call.params.exhibitorId ?? '')) {
      counts.set(ownerId, (counts.get(ownerId) ?? 0) + 1);
    }
    return rankAmong([...counts.values()], counts.get(call.me.id) ?? 0);
  },
};

export const routes: FeatureRoutes = { event: eventRoutes };
