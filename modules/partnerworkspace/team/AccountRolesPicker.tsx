/*
 * Lets an admin or other user tick a team member's roles and choose a kind of badge within the
 * quotas. It is a controlled component: `value` holds the roles and the badge kind, and each
 * change goes to `onChange` as a complete new value. The event's settings decide which checkboxes
 * appear, and the quotas decide which badge kinds can be chosen.
 */
import './AccountRolesPicker.css';
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { ExhibitorAccountRole } from '#app/types/records.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { type Access, type BadgeQuotas, hasRoom, quotasByKind, titleOfKind } from './badgeQuotas.ts';

interface AccountRolesPickerProps extends BadgeQuotas {
  value: Access;
  onChange(value: Access): void;
}

/** The roles of a team member and the kind of their badge. Roles that it does not offer are kept. */
export function AccountRolesPicker({
  value,
  onChange,
  badgeQuotaInfos,
  personKinds,
}: AccountRolesPickerProps) {
  const { settings } = useWorkspace();
  const { translate, translateBag } = useI18nResource();
  const { roles, badgeKind } = value;
  const kinds = quotasByKind(badgeQuotaInfos);
  // Undefined when no kind is chosen or the chosen one has no quota entry. The select then gets a
  // hidden blank option, and the remark about the quota is left out.
  const selected = kinds.find(({ kind }) => kind === badgeKind);
  // Decided on the first render and then kept, so choosing or clearing a kind does not disable the
  // checkbox midway. A badge can be given if there are no kinds to count, if some quota has room,
  // or if the member already has a kind.
  const [canGiveBadge] = useState(kinds.length === 0 || badgeQuotaInfos.some(hasRoom) || !!badgeKind);

  function toggle(role: ExhibitorAccountRole) {
    // Unticking keeps `badgeKind`, so ticking the badge again brings back the earlier choice.
    if (roles.includes(role)) return onChange({ badgeKind, roles: roles.filter((other) => other !== role) });
    // Ticking the badge preselects a kind: the current one, or else the first with room. If the
    // first kind is full and the second is not, the second is chosen. With no room anywhere it
    // stays undefined.
    const kind = role === 'WITHBADGE' ? (badgeKind ?? kinds.find(hasRoom)?.kind) : badgeKind;
    onChange({ badgeKind: kind, roles: [...roles, role] });
  }

  // The translation key is the role in lower case, so `ADMIN` reads
  // `partnerwrk.account.role.admin`.
  const renderRole = (role: ExhibitorAccountRole, disabled = false) => (
    <label className="role">
      <input
        type="checkbox"
        checked={roles.includes(role)}
        disabled={disabled}
        onChange={() => toggle(role)}
      />
      <i
        className={
          roles.includes(role)
            ? 'velmar-checked checked bloc-accent'
            : 'velmar-checked unchecked bloc-lighttext'
        }
      />
      {translate(`partnerwrk.account.role.${role.toLowerCase()}`)}
    </label>
  );
  // Scanning and badges appear only when their settings are on. In the select, a full kind is
  // disabled, but the selected one still shows its numbers, such as (5/5), where other full kinds
  // show the text for an exceeded quota.
  return (
    <fieldset className="partneraccountrolepicker">
      <legend>{translate('partnerwrk.addaccount.roles')}</legend>
      {renderRole('ADMIN')}
      {renderRole('ISPUBLICCONTACT')}
      {settings?.exhibitors?.allowExhibitorScan && renderRole('ALLOWSCAN')}
      {!!settings?.userPresence?.useBadges && (
        <>
          {renderRole('WITHBADGE', !canGiveBadge)}
          {!canGiveBadge && (
            <p className="details warning">
              <i className="velmar-warning" />
              &nbsp;{translate('partnerwrk.addaccount.quotaexceeded')}
            </p>
          )}
          {roles.includes('WITHBADGE') && kinds.length > 0 && (
            <div className="details">
              <select
                aria-label={translate('partnerwrk.account.badgekind')}
                value={badgeKind ?? ''}
                onChange={({ target }) => onChange({ roles, badgeKind: target.value })}
              >
                {!selected && <option value="" hidden />}
                {kinds.map((entry) => (
                  <option key={entry.kind} value={entry.kind} disabled={!hasRoom(entry)}>
                    {translateBag(titleOfKind(personKinds, entry.kind))}{' '}
                    {hasRoom(entry) || entry === selected
                      ? `(${entry.used}/${entry.quota})`
                      : translate('partnerwrk.addaccount.badgekind.quotaexceeded')}
                  </option>
                ))}
              </select>
              {selected && (
                <p className="remark bloc-lighttext">
                  {translate('partnerwrk.addaccount.quotaexplanation', { quota: selected.quota })}
                </p>
              )}
            </div>
          )}
        </>
      )}
    </fieldset>
  );
}
