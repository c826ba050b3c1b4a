/*
 * Manages an exhibitor's team: the accounts, the persons behind them, their roles and their
 * badges. An account links a person to the exhibitor and holds the roles and the badge product, so
 * routes that change both write two records. Changes need an administrator, while the list and the
 * badge are open to any member. Roles and badge are settled by grant, which counts usage from the
 * current accounts, before an account is stored.
 */
import type { Entity } from '../../model.ts';
import { runFrontQuery } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../../routes.ts';
import type { EventStore } from '../../store.ts';
import { frontQuery } from '../content.ts';
import { knownPerson, personWithMail, withPeople } from '../views.ts';
import { workspaceAdmin, workspaceMember } from './access.ts';
import { badgeUrl } from './badgeDocument.ts';
import { formValues } from './formValues.ts';
import { ofExhibitor, teamOf } from './records.ts';

/** An exhibitor's team. Its badge products are records of the kind "badgequota": {exhibitorId, kind, quota}. */

const knownRoles = ['ADMIN', 'READER', 'ISPUBLICCONTACT', 'ALLOWSCAN', 'WITHBADGE'];

/**
 * Usage is counted from the accounts each time, not stored, so removing a member or their badge
 * frees the place at once.
 */
export function badgeQuotasOf(event: EventStore, exhibitorId: string) {
  const team = teamOf(event, exhibitorId);
  return event
    .all('badgequota')
    .filter((product) => product.exhibitorId === exhibitorId)
    .map(({ id, kind, quota }) => ({
      id,
      kind,
      quota: Number(quota),
      used: team.filter(({ badgeProductId }) => badgeProductId === id).length,
    }));
}

/** The requested roles, with the product that provides the badge. A member keeps their badge of a full kind. */
function grant({ event, fields }: ApiCall, exhibitorId: string, before?: Entity) {
  const { roles, badgeKind } = fields;
  if (!Array.isArray(roles) || !roles.every((role) => knownRoles.includes(role)))
    throw new ApiError(400, `The roles must be a list of ${knownRoles.join(', ')}.`);
  const products = badgeQuotasOf(event, exhibitorId);
  // An exhibitor without badge products has no quota to meet: its members may have WITHBADGE with
  // no product. Leaving the role out clears the product.
  if (!roles.includes('WITHBADGE') || products.length === 0) return { roles, badgeProductId: null };
  // Without a badgeKind in the request, products of every kind are candidates.
  const ofKind = products.filter(({ kind }) => !badgeKind || kind === badgeKind);
  // The member's present product comes first, even when full: at quota 2 with 2 used, a holder
  // keeps it, while a newcomer needs another product with room. A change to a different kind loses
  // this preference.
  const product =
    ofKind.find(({ id }) => id === before?.badgeProductId) ?? ofKind.find(({ used, quota }) => used < quota);
  if (!product) throw new ApiError(400, 'Error: badge quota exceeded');
  return { roles, badgeProductId: product.id };
}

function personValues(call: ApiCall, before?: Entity) {
  const values = formValues(call, 'Person', before);
  // The address may belong to the person being edited, but to nobody else. For a new person there
  // is no earlier record, so any owner is a conflict.
  const owner = values.mail ? personWithMail(call.event, values.mail) : undefined;
  if (owner && owner.id !== before?.id) throw new ApiError(400, 'Another person has this e-mail address.');
  return values;
}

/**
 * The search stays within the exhibitor's team, so an account of another exhibitor gives a 404 and
 * cannot be changed from here.
 */
function accountOf({ event, params }: ApiCall, exhibitorId: string): Entity {
  const account = teamOf(event, exhibitorId).find(({ id }) => id === params.accountId);
  if (!account) throw new ApiError(404, `This exhibitor has no account "${params.accountId}".`);
  return account;
}

function saveAccount({ event }: ApiCall, changes: Partial<Entity>): Entity {
  return withPeople(event, event.put('exhibitor/account', changes), knownPerson);
}

const base = 'partneraccount/:exhibitorId/front';

export const routes: FeatureRoutes = {
  event: {
    [`POST ${base}/query`]: (call) =>
      runFrontQuery(ofExhibitor(call, 'exhibitor/account'), frontQuery(call.body), (account) =>
        withPeople(call.event, account, knownPerson),
      ),
    [`POST ${base}/searchperson`]: (call) => {
      // There are three answers: an empty object if nobody has the address, the account's id if
      // they are on the team already, and otherwise just the person's id, which the route below
      // accepts as person.
      const team = teamOf(call.event, workspaceAdmin(call).exhibitorId);
      const person = personWithMail(call.event, call.fields.email);
      if (!person) return {};
      const account = team.find(({ personId }) => personId === person.id);
      return account ? { exhibitorAccountId: account.id } : { person: { id: person.id } };
    },
    [`POST ${base}`]: (call) => {
      const { exhibitorId } = workspaceAdmin(call);
      const person = call.event.get('person', String(call.fields.person));
      if (!person) throw new ApiError(400, 'The person is unknown to this event.');
      // One account per person keeps the look-ups by personId unambiguous.
      if (teamOf(call.event, exhibitorId).some(({ personId }) => personId === person.id))
        throw new ApiError(400, 'This person is already on the team.');
      return saveAccount(call, { exhibitorId, personId: person.id, ...grant(call, exhibitorId) });
    },
    [`POST ${base}/createperson`]: (call) => {
      const { exhibitorId } = workspaceAdmin(call);
      // Roles and quota are checked before the person is stored; otherwise a refusal would leave
      // behind a person without an account.
      const access = grant(call, exhibitorId);
      const values = personValues(call);
      if (!values.mail) throw new ApiError(400, 'A person needs an e-mail address.');
      // The kind and the registration follow the form values, so the form cannot set them
      // differently.
      const person = call.event.put('person', { ...values, kinds: ['exhibitor'], isRegistered: true });
      return saveAccount(call, { exhibitorId, personId: person.id, ...access });
    },
    [`POST ${base}/updateperson/:accountId`]: (call) => {
      const { exhibitorId } = workspaceAdmin(call);
      const account = accountOf(call, exhibitorId);
      // Passing the account lets the member keep a badge of a full product. An error here comes
      // before the person is written.
      const access = grant(call, exhibitorId, account);
      const personId = String(account.personId);
      // The stored person is handed over so that their own address is not taken for a conflict.
      // The id comes last so that the form values cannot change which person is written.
      call.event.put('person', { ...personValues(call, call.event.get('person', personId)), id: personId });
      call.notify(personId);
      return saveAccount(call, { id: account.id, ...access });
    },
    [`POST ${base}/delete/:accountId`]: (call) => {
      // The personId is read before the removal because the notification still needs it. Only the
      // account goes; the person stays in the event.
      const { id, personId } = accountOf(call, workspaceAdmin(call).exhibitorId);
      call.event.remove('exhibitor/account', id);
      call.notify(personId);
    },
    [`GET ${base}/:accountId/badge`]: (call) => {
      const { personId, roles } = accountOf(call, workspaceMember(call).exhibitorId);
      const person = call.event.get('person', String(personId));
      // The role decides, not the badge product, since a member may have WITHBADGE without one.
      if (!person || !(roles as string[]).includes('WITHBADGE'))
        throw new ApiError(404, 'This member has no badge.');
      return badgeUrl(call, person);
    },
  },
};
