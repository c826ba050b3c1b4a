/*
 * Lists an exhibitor's invitations by status and lets admins invite somebody and choose their
 * mails. The invitations and the template of the details form are loaded together, and a click on
 * a row hands both to the details modal. The list is loaded again after an invitation, through
 * `onInvited`, and also when the modal for a new guest closes without a result. During such a
 * reload the previous list stays on screen instead of a loader.
 */
import './BlocPartnerInvitations.css';
import { Loader } from '#app/components/controls/Loader.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { RowGroup } from '../rows/RowGroup.tsx';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal } from '../shell/WorkspaceModal.tsx';
import { AddPartnerInvitationModal } from './AddPartnerInvitationModal.tsx';
import { EditPartnerInvitation } from './EditPartnerInvitation.tsx';
import { InvitationRow } from './InvitationRow.tsx';
import { useMailSettings } from './useMailSettings.ts';

/**
 * The order here is the order on the page, whatever the server sends. An invitation with another
 * status, such as "Expired", gets no row.
 */
const groups = [
  { status: 'Accepted', textKey: 'partnerwrk.invitation.accepted' },
  { status: 'Pending', textKey: 'partnerwrk.invitation.pending' },
  { status: 'Declined', textKey: 'partnerwrk.invitation.declined' },
];

const inviteAction = { label: { fr: 'inviter une personne', en: 'invite someone' } };

/**
 * The two requests run side by side, and `Promise.all` rejects as soon as one fails, so a list
 * without its form template counts as a failed load. The newest invitations come first, and the
 * query asks for a single page of 500.
 */
async function loadInvitations(rm: RequestManagers, exhibitorId: string) {
  const source = partnerApi.partnerInvitationDataSource(rm, exhibitorId);
  const [{ page: invitations }, entityTemplate] = await Promise.all([
    source.query(
      {
        order: [{ by: 'InvitationDate', desc: true }],
        page: { index: 0, size: 500, returnTotalCount: true },
      },
      ['Person', 'ExhibitorAccount.Person'],
    ),
    source.entitytemplate(true),
  ]);
  return { invitations, entityTemplate };
}

export function BlocPartnerInvitations(props: BlocContentProps) {
  const { rm, exhibitorId, isAdmin } = useWorkspace();
  const openModal = useOpenModal();
  const mailSettings = useMailSettings();
  const {
    status,
    value,
    retry: reload,
  } = useAsync(() => loadInvitations(rm, exhibitorId), [rm, exhibitorId], {
    keepPrevious: true,
    // The failure is logged here; the user sees it through the status "error", with a button that
    // calls the same `reload`.
    onError: (error) => getLogger('Data').error('error getting partner Invitations', error),
  });

  // A result means that `onInvited` has reloaded the list already, so the second reload is left to
  // the case without one.
  async function invite() {
    const result = await openModal('addpartnerinvitationmodal', AddPartnerInvitationModal, {
      onInvited: reload,
    });
    // The server may have taken an invitation whose response was lost.
    if (!result) reload();
  }

  // Users who are not admins get an empty list of actions. The click handler need not ask which
  // action was meant, since `inviteAction` is the one action here that is no checkbox; the
  // checkboxes report through `onChecked` with their id.
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerinvitations" disableActions>
      <BlocTitle
        {...props}
        actions={isAdmin ? [inviteAction, ...mailSettings.actions] : []}
        onActionClick={() => void invite()}
        onChecked={(id, { target }) => mailSettings.change(id, target.checked)}
      />
      {status === 'loading' && !value && <Loader />}
      {status === 'error' && <ErrorState onRetry={reload} />}
      {value?.invitations.length === 0 && (
        <EmptyState icon="velmar-mail" i18n="partnerwrk.invitations.noinvitations" />
      )}
      {value &&
        groups.map((group) => (
          <RowGroup key={group.status} i18n={group.textKey}>
            {value.invitations
              .filter(({ invitationStatus }) => invitationStatus === group.status)
              .map((invitation) => (
                <InvitationRow
                  key={invitation.id}
                  invitation={invitation}
                  onOpen={() =>
                    void openModal('editpartnerinvitationmodal', EditPartnerInvitation, {
                      invitation,
                      entityTemplate: value.entityTemplate,
                    })
                  }
                />
              ))}
          </RowGroup>
        ))}
    </DynamicBloc>
  );
}
