/*
 * Shows the accounts that useTeam loads as rows, narrowed by the chosen badge kind, and runs the
 * changes started from the title or a row. Adding and updating go through modals that receive the
 * current quotas, while removal asks for confirmation and calls the API directly. Each of these
 * ends in a reload, so the list and the quota sums come from the server and are not patched
 * locally. Loading, a failed load and an empty team each have their own display.
 */
import './BlocPartnerAccounts.css';
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { reportLoadFailure, reportSaveFailure } from '#app/components/overlays/failures.ts';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { asyncFileDownload } from '#app/forms/files/fileDownload.ts';
import { unlessDone } from '#app/helpers/async/unlessDone.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { EntityFilterSet } from '#app/lists/filters/filterTypes.ts';
import { filterValues } from '#app/lists/filters/filterValues.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useAddAccount } from './AddPartnerModal.tsx';
import { BadgeKindFilter } from './BadgeKindFilter.tsx';
import { hasRole, kindOfProduct } from './badgeQuotas.ts';
import { findAccount } from './findAccount.ts';
import { PartnerAccount } from './PartnerAccount.tsx';
import { useUpdateAccount } from './UpdateAccountModal.tsx';
import { useTeam } from './useTeam.ts';

interface AccountsProperties {
  showBadges?: boolean;
  /** The form of a member's person. */
  formTemplateId?: string;
}

const removalTexts = { title: 'partnerwrk.modal.confirm', message: 'partnerwrk.modal.confirm.deleteaccount' };

/** The exhibitor's team. An administrator adds, edits and removes its members. */
export function BlocPartnerAccounts(props: BlocContentProps<AccountsProperties>) {
  const { showBadges, formTemplateId } = props.template.properties ?? {};
  const { rm, exhibitorId, isAdmin, settings } = useWorkspace();
  const texts = useI18nResource();
  const popovermgr = useInjected('popovermgr');
  const addAccount = useAddAccount();
  const updateAccount = useUpdateAccount();
  const { isLoading, accounts, quotas, reload, retry } = useTeam();
  // Kept here and not in the filter component, which is unmounted while isLoading is true and
  // would lose the choice.
  const [filters, setFilters] = useState<EntityFilterSet>({});

  // Only the first value counts. Without one, the predicate below lets each account through.
  const [kind] = filterValues(filters.badgekind);
  // Accounts that are undefined stay undefined, which lets the render tell a failed load
  // (ErrorState) from an empty team (EmptyState). The role is tested along with the product, so an
  // account that has a product id but lacks WITHBADGE does not match. With "guest" chosen, a
  // member with that role and a product of kind "guest" stays, and an administrator without a
  // badge disappears.
  const shown = accounts?.filter(
    ({ roles, badgeProductId }) =>
      !kind ||
      (hasRole(roles, 'WITHBADGE') && kindOfProduct(quotas.badgeQuotaInfos, badgeProductId) === kind),
  );

  async function add() {
    await addAccount(quotas);
    // Even without a result: the server may have taken a member whose response was lost.
    reload();
  }
  async function update({ id }: ExhibitorAccount) {
    // The id alone is passed on, since the modal reads the account afresh and does not rely on
    // this row's copy.
    await updateAccount({ ...quotas, accountId: id, formTemplateId });
    reload();
  }
  // Declining the confirmation returns before any request or reload. The second callback answers
  // whether the member is already gone, which is the case when findAccount yields undefined. The
  // reload sits in finally, so it follows a failed removal as well as a successful one.
  async function remove({ id }: ExhibitorAccount) {
    if (!(await confirmModal(popovermgr, removalTexts))) return;
    await unlessDone(
      () => partnerApi.removePartnerAccount(rm, exhibitorId, id),
      async () => !(await findAccount(rm, exhibitorId, id)),
    )
      .catch(reportSaveFailure(texts))
      .finally(reload);
  }
  // The promise is returned so that the row's AsyncButton can follow the download. Nothing changes
  // on the server's list, hence no reload.
  const openBadge = ({ id }: ExhibitorAccount) =>
    asyncFileDownload('application/pdf', partnerApi.getPartnerAccountBadgeUrl(rm, exhibitorId, id)).catch(
      reportLoadFailure(texts),
    );

  // Spread into both the bloc and its title, so the two agree on when the action is disabled.
  const actions = {
    // The wizard needs the quotas, which arrive with the list.
    disableActions: !isAdmin || isLoading || !accounts,
    // Nothing is returned to the button, which would otherwise spin for as long as the wizard is open.
    onActionClick: () => void add(),
  };
  return (
    <DynamicBloc {...props} {...actions} className="dynamic-bloc-partneraccounts">
      <BlocTitle {...props} {...actions} />
      {!isLoading && quotas.badgeQuotaInfos.length > 0 && (
        <BadgeKindFilter {...quotas} filters={filters} onFiltersChanged={setFilters} />
      )}
      {isLoading ? (
        <div className="bloc-content loading">
          <Loader />
        </div>
      ) : shown ? (
        <div className="bloc-content accounts">
          {shown.length === 0 && <EmptyState icon="velmar-group" />}
          <ul className="accountsitems wrk-rows bloc-lightbg" hidden={shown.length === 0}>
            {shown.map((account) => (
              <PartnerAccount
                {...quotas}
                key={account.id}
                account={account}
                canEdit={isAdmin}
                showBadge={!!showBadges && !!settings?.userPresence?.useBadges}
                onUpdate={() => update(account)}
                onRemove={() => remove(account)}
                onBadge={() => openBadge(account)}
              />
            ))}
          </ul>
        </div>
      ) : (
        <div className="bloc-content message">
          <ErrorState onRetry={retry} />
        </div>
      )}
    </DynamicBloc>
  );
}
