/*
 * Renders one account as a list item, with the person's details, the roles and the buttons the
 * viewer may use. It keeps no state and sends no requests: every action goes to a callback of the
 * parent, which also decides on editing rights and on whether badges are in use. Props that are
 * not named in the signature are the badge quotas, handed on to the roles display to name the
 * badge.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { ExhibitorAccount } from '#app/types/records.ts';
import { AccountRolesDisplay } from './AccountRolesDisplay.tsx';
import { type BadgeQuotas, hasRole } from './badgeQuotas.ts';

interface PartnerAccountProps extends BadgeQuotas {
  account: ExhibitorAccount;
  canEdit: boolean;
  showBadge: boolean;
  /**
   * Returns nothing because a plain button calls it, whereas the next two return promises for the
   * AsyncButton that triggers them.
   */
  onUpdate(): void;
  onRemove(): Promise<unknown>;
  onBadge(): Promise<unknown>;
}

/** The row of one team member. */
export function PartnerAccount({
  account,
  canEdit,
  showBadge,
  onUpdate,
  onRemove,
  onBadge,
  ...quotas
}: PartnerAccountProps) {
  const { translate } = useI18nResource();
  // An account may come without its person. The empty object gives the name helper and the bubble
  // something to read, while the job title and mail below use optional chaining on the account
  // itself.
  const person = account.person ?? {};
  const name = nameOrMail(person);
  // Both conditions are needed: a member with only the ADMIN role has no badge button even where
  // badges are in use. If the viewer cannot edit either, the whole actions block is left out of
  // that row.
  const hasBadge = showBadge && hasRole(account.roles, 'WITHBADGE');
  const nameClasses = 'name bloc-accent wrk-row-title';
  return (
    <li
      className={classNames(
        'partneraccount wrk-row bloc-lightborder bloc-lightbghover',
        canEdit && 'clickable',
      )}
    >
      <PersonBubble person={person} />
      <div className="details wrk-row-main">
        {canEdit ? (
          <button type="button" className={`${nameClasses} wrk-row-link plainbtn`} onClick={onUpdate}>
            {name}
          </button>
        ) : (
          <div className={nameClasses}>{name}</div>
        )}
        <div className="jobtitle">{account.person?.jobTitle}</div>
        <div className="mail bloc-lighttext">{account.person?.mail}</div>
        <AccountRolesDisplay
          {...quotas}
          className="bloc-lighttext"
          roles={account.roles}
          badgeQuotaId={account.badgeProductId}
        />
      </div>
      {(hasBadge || canEdit) && (
        <div className="actions wrk-row-actions bloc-lighttext">
          {hasBadge && (
            <AsyncButton
              className="iconbtn"
              aria-label={translate('partnerwrk.account.openbadge', { name })}
              onClick={onBadge}
            >
              <i className="velmar-user-badge" />
            </AsyncButton>
          )}
          {canEdit && (
            <AsyncButton
              className="iconbtn"
              aria-label={translate('partnerwrk.account.remove', { name })}
              onClick={onRemove}
            >
              <i className="velmar-trash" />
            </AsyncButton>
          )}
        </div>
      )}
    </li>
  );
}
