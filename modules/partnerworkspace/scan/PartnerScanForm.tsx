/*
 * Shows a paged form for the answers about a scanned visitor. The entity template supplies the
 * fields, while the event state supplies the languages and the request managers for file inputs.
 * Values leave through `onChange` while they are edited, and through `onValidate` and then
 * `onCompleted` once they are validated.
 */
import { useMemo } from 'react';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { PagedEntityForm } from '#app/forms/paged/PagedEntityForm.tsx';
import { preferredFormType } from '#app/forms/templates/fieldTypes.ts';
import type { EntityTemplate, ExhibitorScan, OpenRecord } from '#app/types/records.ts';
import type { DismissProps, EventState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { LeadSummary } from './LeadSummary.tsx';

interface PartnerScanFormProps extends DismissProps<OpenRecord> {
  scanvalue: OpenRecord;
  entityTemplate: EntityTemplate;
  event: EventState;
  i18n: I18nState;
  /** The lead that is being updated; its person heads the form. */
  lead?: ExhibitorScan | undefined;
  /** Receives the values as they are being typed. */
  onChange?(values: OpenRecord): void;
  onValidate?(values: OpenRecord): void;
}

/**
 * Builds a single group of fields in the order of the template. Static fields are left out, and a
 * field without a preferred type gets the type `field`.
 */
const formTemplateOf = ({ fields }: EntityTemplate) => [
  {
    fields: fields
      .filter(({ isStatic }) => !isStatic)
      .map((field) => ({ key: field.key, type: preferredFormType(field) || 'field' })),
  },
];

/** The exhibitor's questions about a scanned visitor. */
export function PartnerScanForm(props: PartnerScanFormProps) {
  const { entityTemplate, event, lead } = props;
  const { requestManagers } = event;
  // Keeps the same template object between renders, as typing may render the form again while its
  // fields stay the same.
  const formTemplate = useMemo(() => formTemplateOf(entityTemplate), [entityTemplate]);
  // Without request managers the form gets no file manager; with them, one manager is kept until
  // they change.
  const files = useMemo(
    () => (requestManagers ? eventFileInputManager(requestManagers) : undefined),
    [requestManagers],
  );
  return (
    <PagedEntityForm
      {...modalFormClasses}
      eventid={event.eventid ?? undefined}
      languages={event.detail?.configuration?.global?.supportedLanguages}
      entityName="ExhibitorScan"
      entityValue={props.scanvalue}
      entityTemplate={entityTemplate}
      entityFormTemplate={formTemplate}
      displayLanguage={props.i18n.currentLanguageCode ?? undefined}
      fileinputmanager={files}
      onValueChanged={(values) => props.onChange?.(values)}
      onFormValidated={(values) => {
        // `onValidate` runs first and is not awaited, so `onCompleted` follows immediately with
        // the same values.
        props.onValidate?.(values);
        props.onCompleted(values);
      }}
    >
      {lead && <LeadSummary lead={lead} />}
    </PagedEntityForm>
  );
}
