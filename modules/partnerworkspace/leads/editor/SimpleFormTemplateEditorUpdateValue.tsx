/*
 * Edits the labels of one list value in a modal of its own. The draft stays local until Save hands
 * it to the caller, which needs a text in each language.
 */
import { useState } from 'react';
import { guid } from '#app/helpers/utils.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { EditorModal } from './EditorModal.tsx';
import { LabelsField } from './LabelsField.tsx';
import { hasAllLabels } from './leadFormEdits.ts';

interface UpdateValueProps extends DismissProps<ValuesListEntry> {
  /** Absent for a new value. */
  value: ValuesListEntry | undefined;
  languages: readonly string[];
}

export function SimpleFormTemplateEditorUpdateValue({
  value: given,
  languages,
  onCompleted,
}: UpdateValueProps) {
  // Created once: the generated key must survive renders, and the same object serves as the
  // baseline for `isChanged`. Labels replace the draft with a new object, so the comparison
  // notices them.
  const [initial] = useState(() => given ?? { key: `val-${guid()}` });
  const [value, setValue] = useState(initial);
  return (
    <EditorModal
      title="simpleformeditor.title.updatevalue"
      className="updatefield"
      canSave={hasAllLabels(languages, value.labels)}
      isChanged={value !== initial}
      onSave={() => onCompleted(value)}
    >
      <LabelsField
        languages={languages}
        labels={value.labels}
        onChange={(labels) => setValue({ ...value, labels })}
      />
    </EditorModal>
  );
}
