/*
 * Edits a copy of a lead form held in local state, and hands it over on Save. Adding or editing a
 * field opens a second modal, whose result is merged back by key. Deleting and moving go through
 * `EditableList` and replace the field array.
 */
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import type { LeadForm } from '#app/helpers/records/leadForm.ts';
import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { useOpenModal } from '../../shell/WorkspaceModal.tsx';
import { EditableList } from './EditableList.tsx';
import { EditorModal } from './EditorModal.tsx';
import { upsert } from './leadFormEdits.ts';
import { SimpleFormTemplateEditorUpdateField } from './SimpleFormTemplateEditorUpdateField.tsx';

interface EditorProps extends DismissProps<LeadForm> {
  template: LeadForm;
  /** The platform has refused to save this form. */
  isRefused: boolean;
}

/** Edits the fields of a form, and completes with the whole form. */
export function SimpleFormTemplateEditor({ template, isRefused, onCompleted }: EditorProps) {
  const { supported, currentLanguageCode } = useI18nResource().i18n;
  // An empty list of supported languages counts as none, so there is always at least one language
  // to fill in.
  const languages = supported?.length ? supported : [currentLanguageCode ?? 'en'];
  const openModal = useOpenModal();
  const [form, setForm] = useState(template);

  async function edit(field?: EntityFieldTemplate) {
    const edited = await openModal('leadfieldmodal', SimpleFormTemplateEditorUpdateField, {
      field,
      languages,
    });
    // A modal closed without a result leaves the form as it was.
    if (!edited) return;
    // An existing key is replaced in place and a new one goes last. Either way the field's scope
    // is set to public.
    setForm({
      ...form,
      fields: upsert(form.fields, edited),
      scopes: { ...form.scopes, [edited.key]: ['public'] },
    });
  }

  // Change is judged by reference, so moving a field down and up again still counts as a change.
  return (
    <EditorModal
      title="simpleformeditor.title"
      canSave={form.fields.length > 0}
      isChanged={form !== template}
      onSave={() => onCompleted(form)}
    >
      {isRefused && <RefusedMark textKey="refused.notsaved" />}
      <EditableList items={form.fields} onChange={(fields) => setForm({ ...form, fields })} onEdit={edit} />
    </EditorModal>
  );
}
