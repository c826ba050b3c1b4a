import type { Entity } from '../../model.ts';
import { type ApiCall, ApiError } from '../../routes.ts';

/** Who may call the routes of an exhibitor. Each guard throws a 403, or returns the caller's account. */

/** If `roles` is given, the account must have one of them. */
export function staffAccount({ event, me }: ApiCall, exhibitorId: string, roles?: string[]): Entity {
  const account = event
    .all('exhibitor/account')
    .find((candidate) => candidate.personId === me.id && candidate.exhibitorId === exhibitorId);
  if (!account) throw new ApiError(403, 'Only the staff of this exhibitor may do that.');
  const granted = Array.isArray(account.roles) ? account.roles : [];
  if (roles && !roles.some((role) => granted.includes(role))) {
    throw new ApiError(403, `This needs the role ${roles.join(' or ')} with the exhibitor.`);
  }
  return account;
}

const guard = (roles: string[]) => (call: ApiCall) => {
  const exhibitorId = call.params.exhibitorId ?? '';
  return { exhibitorId, account: staffAccount(call, exhibitorId, roles) };
};

/** Anyone who may open the workspace of the route's ":exhibitorId". */
export const workspaceMember = guard(['ADMIN', 'READER']);
export const workspaceAdmin = guard(['ADMIN']);
