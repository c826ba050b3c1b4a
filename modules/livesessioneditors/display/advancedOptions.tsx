/*
 * Provides the less common options of a content item and of a whole step display. The custom CSS
 * fields are shared by both and report only the field that changed. For an item, that change is
 * merged here and sent on as a complete record; for a display, it is left to the host's patch to
 * merge.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { CustomCss, StepDisplay } from '#modules/livesession/shared/stepDocuments.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import { CheckField, CodeField, TextField } from '../shared/editorFields.tsx';
import type { ContentItemEditorProps } from '../shared/editorProps.ts';

/**
 * Items and displays both carry the CSS fields at their top level, so either can be passed as
 * value. A change holds a single field, such as { customCSSClass: 'wide' }, and the caller must
 * keep the rest.
 */
function CustomCssFields({ value, patch }: { value?: CustomCss | null; patch(change: CustomCss): void }) {
  return (
    <>
      <TextField
        i18n="livesessionboard.behavioreditor.step.customcssclass"
        value={value?.customCSSClass}
        onChange={(customCSSClass) => patch({ customCSSClass })}
      />
      <CodeField
        i18n="livesessionboard.behavioreditor.step.customcss"
        value={value?.customCSS}
        onChange={(customCSS) => patch({ customCSS })}
      />
    </>
  );
}

/**
 * The first argument of onItemUpdate is the unchanged item, by which a list finds the record to
 * replace; the second is its complete successor.
 */
export function ContentItemAdvancedOptions({ item, onItemUpdate }: ContentItemEditorProps) {
  return (
    <div className="editor-fields">
      <CustomCssFields value={item} patch={(change) => onItemUpdate(item, { ...item, ...change })} />
    </div>
  );
}

export function StretchOption({ item, onItemUpdate }: ContentItemEditorProps) {
  return (
    <CheckField
      i18n="livesessionboard.behavioreditor.section.stretch"
      value={item.stretch}
      onChange={(stretch) => onItemUpdate(item, { ...item, stretch })}
    />
  );
}

interface StepDisplayAdvancedOptionsProps extends DismissProps {
  stepdisplay?: StepDisplay | null;
  patch(change: StepDisplay): void;
}

/**
 * Each name is both a field of the display and, in lower case, the end of its text key:
 * centerContent is labelled by the key ending in step.centercontent.
 */
const displayOptions = ['fullsize', 'centerContent', 'noPadding'] as const;

export function StepDisplayAdvancedOptions({
  stepdisplay,
  patch,
  onCompleted,
}: StepDisplayAdvancedOptionsProps) {
  // Every change has been reported by the time the dialog closes, so both ways of closing complete
  // without a value.
  return (
    <EditorDialog
      title={<AppTextLabel i18n="livesessionboard.behavioreditor.advanced" />}
      onClose={() => onCompleted()}
      footer={<DialogButton i18n="actions.close" important onClick={onCompleted} />}
    >
      <div className="editor-fields">
        {displayOptions.map((option) => (
          <CheckField
            key={option}
            i18n={`livesessionboard.behavioreditor.step.${option.toLowerCase()}`}
            value={stepdisplay?.[option]}
            onChange={(checked) => patch({ [option]: checked })}
          />
        ))}
        <CustomCssFields value={stepdisplay} patch={patch} />
      </div>
    </EditorDialog>
  );
}
