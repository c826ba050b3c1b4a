/*
 * Shows a team member's roles as tags. The badge tag also names the kind of badge when the
 * member's quota id leads to one, and otherwise uses the plain label of the role.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';
import { type BadgeQuotas, hasRole, kindOfProduct, titleOfKind } from './badgeQuotas.ts';

interface AccountRolesDisplayProps extends BadgeQuotas {
  roles: ExhibitorAccount['roles'];
  badgeQuotaId: string | null | undefined;
  className?: string;
}

/**
 * This order is the order of the tags, whatever the order in the account. A role that is not
 * listed here gets no tag.
 */
const shownRoles = ['ADMIN', 'ISPUBLICCONTACT', 'ALLOWSCAN', 'WITHBADGE'] as const;

export function AccountRolesDisplay({
  roles,
  badgeQuotaId,
  badgeQuotaInfos,
  personKinds,
  className,
}: AccountRolesDisplayProps) {
  const { translate, translateBag } = useI18nResource();
  const held = shownRoles.filter((role) => hasRole(roles, role));
  // Leaves out the wrapper too, so a member without a shown role adds no empty element.
  if (held.length === 0) return null;
  const kind = kindOfProduct(badgeQuotaInfos, badgeQuotaId);
  return (
    <div className={classNames('partneraccountroledisplay wrk-tags', className)}>
      {held.map((role) => (
        <span key={role} className="role wrk-tag">
          {role === 'WITHBADGE' && kind
            ? translate('partnerwrk.account.role.withbadgeandkind', {
                kind: translateBag(titleOfKind(personKinds, kind)),
              })
            : translate(`partnerwrk.account.role.${role.toLowerCase()}`)}
        </span>
      ))}
    </div>
  );
}
