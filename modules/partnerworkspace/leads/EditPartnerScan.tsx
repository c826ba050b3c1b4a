/*
 * Shows a single lead in a modal through the generic entity form, forced to read-only. The
 * template passed in loses its static fields, gains labels through `useLabelledTemplate`, and then
 * drives the form.
 */
import { useMemo } from 'react';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { ModalContent } from '#app/shell/messages/modalLayout.tsx';
import type { EntityTemplate } from '#app/types/records.ts';
import { MemberView, PersonView } from '../rows/personFieldViews.tsx';
import { useLabelledTemplate } from '../rows/useLabelledTemplate.ts';
import type { PartnerLead } from '../shared/partnerApi.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';

/**
 * Replaces the form's display of these two fields. Defined at module level, so the form receives
 * the same object on each render.
 */
const views = { person: PersonView, exhibitoraccount: MemberView };

/** One lead with its answers, read-only. */
export function EditPartnerScan({
  scan,
  entitytemplate,
}: {
  scan: PartnerLead;
  entitytemplate: EntityTemplate;
}) {
  const eventSettings = useEventFormSettings();
  // Without the memo, each render would hand `useLabelledTemplate` a new object.
  const ownFields = useMemo(
    () => ({ fields: entitytemplate.fields.filter(({ isStatic }) => !isStatic) }),
    [entitytemplate],
  );
  const template = useLabelledTemplate('ExhibitorScan', ownFields);
  return (
    <WorkspaceModal title="partnerwrk.modal.edit.scan" className="editpartnerscan">
      <ModalContent>
        <EntityForm
          {...eventSettings}
          forceReadOnly
          entityName="ExhibitorScan"
          entityTemplate={template}
          entityValue={scan}
          customFormComponent={views}
        />
      </ModalContent>
    </WorkspaceModal>
  );
}
