import { useMemo } from 'react';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { ModalContent } from '#app/shell/messages/modalLayout.tsx';
import type { EntityTemplate } from '#app/types/records.ts';
import { MemberWithMailView, PersonView } from '../rows/personFieldViews.tsx';
import type { PartnerInvitation } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';

interface EditPartnerInvitationProps {
  invitation: PartnerInvitation;
  entityTemplate: EntityTemplate;
}

const views = { person: PersonView, exhibitoraccount: MemberWithMailView };

/** The details of an invitation, read-only. */
export function EditPartnerInvitation({ invitation, entityTemplate }: EditPartnerInvitationProps) {
  const { rm, settings } = useWorkspace();
  const files = useMemo(() => eventFileInputManager(rm), [rm]);
  return (
    <WorkspaceModal className="editpartnerinvitation" title="partnerwrk.modal.edit.invitation">
      <ModalContent>
        <EntityForm
          forceReadOnly
          entityName="ExhibitorInvitation"
          entityTemplate={entityTemplate}
          entityValue={invitation}
          languages={settings?.global?.supportedLanguages}
          fileinputmanager={files}
          customFormComponent={views}
        />
      </ModalContent>
    </WorkspaceModal>
  );
}
