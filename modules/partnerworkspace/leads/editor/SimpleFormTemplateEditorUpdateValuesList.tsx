/*
 * Connects the generic list to the modal for a single value. It holds no state of its own: each
 * addition, edit, move or deletion goes to the parent as a complete new array.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { ValuesListEntry } from '#app/types/records.ts';
import { useOpenModal } from '../../shell/WorkspaceModal.tsx';
import { EditableList } from './EditableList.tsx';
import { upsert } from './leadFormEdits.ts';
import { SimpleFormTemplateEditorUpdateValue } from './SimpleFormTemplateEditorUpdateValue.tsx';

interface UpdateValuesListProps {
  valuesList: readonly ValuesListEntry[];
  languages: readonly string[];
  onChange(valuesList: ValuesListEntry[]): void;
}

export function SimpleFormTemplateEditorUpdateValuesList({
  valuesList,
  languages,
  onChange,
}: UpdateValuesListProps) {
  const openModal = useOpenModal();
  async function edit(value?: ValuesListEntry) {
    const edited = await openModal('leadvaluemodal', SimpleFormTemplateEditorUpdateValue, {
      value,
      languages,
    });
    // The key decides: a known one is replaced at its position, a new one is appended. Closing the
    // modal without a result reports nothing.
    if (edited) onChange(upsert(valuesList, edited));
  }
  return (
    <div className="simpleformtemplateeditor simpleformtemplateeditor-valueslist">
      <AppTextLabel component="h4" className="labelledfield-label" i18n="simpleformeditor.values" />
      <EditableList items={valuesList} onChange={onChange} onEdit={edit} />
    </div>
  );
}
