import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import { ModalContent } from '#app/shell/messages/modalLayout.tsx';
import type { EntityTemplate } from '#app/types/records.ts';
import { MemberView, PersonView } from '../rows/personFieldViews.tsx';
import type { PartnerLead } from '../shared/partnerApi.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';

const views = { person: PersonView, exhibitoraccount: MemberView };

/** One lead with its answers, read-only. */
export function EditPartnerScan({
  scan,
  entitytemplate,
}: {
  scan: PartnerLead;
  entitytemplate: EntityTemplate;
}) {
  const { translate } = useI18nResource();
  const eventSettings = useEventFormSettings();
  const template = useMemo(
    () => ({
      fields: entitytemplate.fields
        .filter(({ isStatic }) => !isStatic)
        .map((field) => ({
          ...field,
          labels:
            nonEmptyLabel(field.labels) ??
            translate(`exhibitorscan.${field.key.toLowerCase()}`, undefined, field.key),
        })),
    }),
    [entitytemplate, translate],
  );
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
