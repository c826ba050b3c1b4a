/*
 * Edits a member's roles and person in one modal, saved together by a single request. The modal
 * first reads the account by its id and mounts the form only once it has a value, so the form's
 * initial state always comes from a loaded account. On saving, the account is read again and the
 * user's changes are applied on top of it, which keeps what others changed in the meantime. A
 * successful save completes the modal with the account.
 */
import { useState } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { ModalContent } from '#app/shell/messages/modalLayout.tsx';
import type { ExhibitorAccount } from '#app/types/records.ts';
import type { CallerProps, DismissProps } from '#app/types/state.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm, type OnlineFormProps } from '../shared/OnlineForm.tsx';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal, WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { AccountRolesPicker } from './AccountRolesPicker.tsx';
import { type Access, type BadgeQuotas, grantedAccess, kindOfProduct } from './badgeQuotas.ts';
import { findAccount } from './findAccount.ts';
import { useQuotaToast } from './useQuotaToast.ts';

interface UpdateAccountProps extends BadgeQuotas, DismissProps<ExhibitorAccount> {
  accountId: string;
  formTemplateId: string | undefined;
}

function AccountForm({
  account,
  formTemplateId,
  onCompleted,
  badgeQuotaInfos,
  personKinds,
}: UpdateAccountProps & { account: ExhibitorAccount }) {
  const { rm, exhibitorId } = useWorkspace();
  const reportQuota = useQuotaToast();
  // Translates the stored product id into a kind, because the picker and the save request work
  // with kinds. An id that matches no product gives an undefined kind.
  const accessOf = ({ roles, badgeProductId }: ExhibitorAccount): Access => ({
    roles: roles ?? [],
    badgeKind: kindOfProduct(badgeQuotaInfos, badgeProductId),
  });
  // Frozen at the first render. It is the base from which the merge works out what the user
  // changed, and the reference for the leave guard, so it must not follow later props.
  const [initial] = useState(() => accessOf(account));
  // Starts as the very same object as `initial`. The guard compares references, so setting another
  // object counts as a change even if its contents are equal.
  const [access, setAccess] = useState(initial);

  async function load() {
    // The server refuses to save an account that a colleague has removed.
    const latest = (await findAccount(rm, exhibitorId, account.id)) ?? account;
    return { person: latest.person, access: accessOf(latest) };
  }
  // The role changes are merged by comparing `initial` with `access` and applying the difference
  // to the latest access. Ticking ADMIN for a member with READER and WITHBADGE sends all three
  // roles. The granted access is spread after the person, so its keys win. reportQuota is the
  // second argument of then, so it sees only failures of the save, and it rejects again to let the
  // form know.
  const save: OnlineFormProps['onValidate'] = (_person, _patch, changeLatest) =>
    saveOver(
      load,
      (latest) => ({
        person: latest.person && changeLatest(latest.person),
        access: mergeChanges(initial, access, latest.access),
      }),
      ({ person, access: changed }) =>
        partnerApi.updatePartnerAccountPerson(
          rm,
          exhibitorId,
          account.id,
          JSON.stringify({ ...person, ...grantedAccess(changed) }),
        ),
    ).then((saved) => onCompleted(saved ?? account), reportQuota);
  return (
    <>
      <LeaveGuard when={access !== initial} />
      <AccountRolesPicker
        badgeQuotaInfos={badgeQuotaInfos}
        personKinds={personKinds}
        value={access}
        onChange={setAccess}
      />
      <OnlineForm
        {...modalFormClasses}
        requestManagers={rm}
        entityName="Person"
        formTemplateId={formTemplateId}
        entityValue={account.person}
        onValidate={save}
      />
    </>
  );
}

function UpdateAccountModal(props: UpdateAccountProps) {
  const { accountId } = props;
  const { rm, exhibitorId } = useWorkspace();
  const { status, value, retry } = useAsync(async () => {
    const account = await findAccount(rm, exhibitorId, accountId);
    // An account without a person counts as missing too, since the form has nothing to edit. The
    // error leaves `value` empty, and the loading state offers the retry.
    if (!account?.person) throw new Error(`the account ${accountId} no longer exists`);
    return account;
  }, [rm, exhibitorId, accountId]);
  return (
    <WorkspaceModal className="updatepartneraccount" title="partnerwrk.updateaccount.title">
      {value ? (
        <AccountForm {...props} account={value} />
      ) : (
        <ModalContent>
          <LoadingState status={status} retry={retry} />
        </ModalContent>
      )}
    </WorkspaceModal>
  );
}

/** Returns a function that edits a member's person and roles, and resolves with the saved account. */
export function useUpdateAccount() {
  const openModal = useOpenModal();
  return (props: CallerProps<UpdateAccountProps>) =>
    openModal('addpartneraccountmodal', UpdateAccountModal, props);
}
