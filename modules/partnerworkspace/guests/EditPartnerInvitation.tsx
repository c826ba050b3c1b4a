/*
 * Shows one invitation in a modal, as a form that cannot be edited. The caller passes the
 * invitation and its template, so neither is requested here. The template goes through
 * `useLabelledTemplate` first, because its fields may come without labels, and the guest and the
 * inviting member are drawn by views of their own.
 */
import { EntityForm } from '#app/forms/EntityForm.tsx';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { ModalContent } from '#app/shell/messages/modalLayout.tsx';
import type { EntityTemplate } from '#app/types/records.ts';
import { MemberWithMailView, PersonView } from '../rows/personFieldViews.tsx';
import { useLabelledTemplate } from '../rows/useLabelledTemplate.ts';
import type { PartnerInvitation } from '../shared/partnerApi.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';

interface EditPartnerInvitationProps {
  invitation: PartnerInvitation;
  entityTemplate: EntityTemplate;
}

/**
 * The keys are the field names in lower case: `exhibitoraccount` serves the field
 * `exhibitorAccount`.
 */
const views = { person: PersonView, exhibitoraccount: MemberWithMailView };

/** The details of an invitation, read-only. */
export function EditPartnerInvitation({ invitation, entityTemplate }: EditPartnerInvitationProps) {
  const eventSettings = useEventFormSettings();
  const template = useLabelledTemplate('ExhibitorInvitation', entityTemplate);
  return (
    <WorkspaceModal className="editpartnerinvitation" title="partnerwrk.modal.edit.invitation">
      <ModalContent>
        <EntityForm
          {...eventSettings}
          forceReadOnly
          entityName="ExhibitorInvitation"
          entityTemplate={template}
          entityValue={invitation}
          customFormComponent={views}
        />
      </ModalContent>
    </WorkspaceModal>
  );
}
