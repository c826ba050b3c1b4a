/** The guests whom an exhibitor invites. Every member of the workspace reads them; administrators invite. */

import { randomUUID } from 'node:crypto';
import { runFrontQuery } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../../routes.ts';
import { localDateText } from '../../store.ts';
import { frontQuery } from '../content.ts';
import { fieldChanges } from '../contributions.ts';
import { knownPerson, personWithMail, withPeople } from '../views.ts';
import { workspaceAdmin, workspaceMember } from './access.ts';
import { ofExhibitor } from './records.ts';

const errorCodes = { alreadyInvited: 101, quotaExceeded: 103 };

const invitationsOf = (call: ApiCall) => ofExhibitor(call, 'partnerinvitation');

/**
 * Used by both the status route and invite, so the answer shown beforehand rests on the same test
 * as the invitation itself.
 */
function statusOf(call: ApiCall, mail: unknown) {
  if (typeof mail !== 'string' || !mail.includes('@'))
    throw new ApiError(400, 'A guest needs a mail address.');
  const person = personWithMail(call.event, mail);
  // A mail that belongs to nobody yet cannot have been invited, so isInvited is false without a
  // search.
  return {
    person,
    isInvited: !!person && invitationsOf(call).some(({ personId }) => personId === person.id),
  };
}

/**
 * The values after the spread win over the request, so a form cannot create a guest who is already
 * registered.
 */
const createGuest = (call: ApiCall) =>
  call.event.put('person', {
    ...fieldChanges(call, call.fields, call.event.fieldTemplates.Person, { id: randomUUID() }),
    mail: call.fields.mail,
    kinds: [],
    isRegistered: false,
    allowNetworking: null,
  });

/**
 * A refusal is an ordinary answer with a code in its body, not a thrown ApiError.
 */
const refusal = (code: number) => ({ hasErrors: true, errors: [{ code }] });

/**
 * The order of the checks matters. A guest who is already invited gets code 101 even when the
 * quota is used up, and a new person is created after the last check, so a refused invitation
 * leaves nobody behind in the store.
 */
function invite(call: ApiCall) {
  const { event, fields } = call;
  const { account, exhibitorId } = workspaceAdmin(call);
  const { person, isInvited } = statusOf(call, fields.mail);
  if (isInvited) return refusal(errorCodes.alreadyInvited);
  const quota = event.get('partnerinvitationquota', exhibitorId)?.quota;
  // Without a numeric quota there is no limit. With a quota of 5, the fifth invitation passes (4
  // >= 5 is false) and the sixth is refused.
  if (typeof quota === 'number' && invitationsOf(call).length >= quota)
    return refusal(errorCodes.quotaExceeded);
  const guest = person ?? createGuest(call);
  // The exhibitorAccountId of the request acts as a yes or no: the account stored is the caller's
  // own. The status is Accepted for someone already registered; a newly created guest starts as
  // Pending.
  event.put('partnerinvitation', {
    exhibitorId,
    personId: guest.id,
    exhibitorAccountId: fields.exhibitorAccountId ? account.id : null,
    invitationDate: localDateText(),
    invitationStatus: guest.isRegistered ? 'Accepted' : 'Pending',
  });
  return {};
}

export const routes: FeatureRoutes = {
  event: {
    'POST partnerinvitation/:exhibitorId/front/query': (call) =>
      runFrontQuery(invitationsOf(call), frontQuery(call.body), (invitation) => {
        const account = call.event.get('exhibitor/account', String(invitation.exhibitorAccountId));
        return {
          ...withPeople(call.event, invitation, knownPerson),
          exhibitorAccount: account ? withPeople(call.event, account, knownPerson) : null,
        };
      }),
    'GET partnerinvitation/:exhibitorId/front/entitytemplate': (call) => {
      // The template belongs to the event and no exhibitor record is read here, so the guard has
      // to be called by name.
      workspaceMember(call);
      return call.event.fieldTemplates.ExhibitorInvitation ?? { fields: [] };
    },
    'POST partnerinvitation/:exhibitorId/front/invitations/status': (call) => {
      workspaceAdmin(call);
      const { person, isInvited } = statusOf(call, call.fields.email);
      return { personInvited: isInvited, personExists: !!person };
    },
    'POST partnerinvitation/:exhibitorId/front/invite': invite,
    'POST partnerinvitation/:exhibitorId/front/notificationconfig': (call) => {
      workspaceAdmin(call);
      const { allowMailWhenInvitedHasAttended, allowMailWhenInvitedIsRegistered } = call.fields;
      // The preferences are the caller's own, not the exhibitor's. The old ones are spread first,
      // because the object is written as a whole and the others would otherwise be lost.
      call.event.put('person', {
        id: call.me.id,
        notificationPreferences: {
          ...(call.me.notificationPreferences as object | undefined),
          allowMailWhenInvitedHasAttended,
          allowMailWhenInvitedIsRegistered,
        },
      });
    },
  },
};
