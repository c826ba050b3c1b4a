/*
 * Edits the style of a display area in a popover. Every change updates a working copy and is
 * reported at once through onChange, so the host can show it while the popover is open. Save and
 * Cancel both complete with an area to apply, whereas closing completes with null and takes back
 * nothing already reported.
 */
import '../texts/register.ts';
import { type CSSProperties, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import type { StepDisplayArea } from '#modules/livesession/shared/stepDocuments.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import { StyleEditorPanel } from '../styles/StyleEditorPanel.tsx';

export interface SectionEditorProps {
  item?: StepDisplayArea | null;
  colorpalette?: readonly string[] | null;
  onChange?(area: StepDisplayArea): void;
}

/**
 * The style groups offered for an area; the margin is not among them.
 */
const areaStyles = { backgroundColor: true, textSizePercent: true, border: true, padding: true };

function SectionEditor({
  item,
  colorpalette,
  onChange,
  onCompleted,
}: SectionEditorProps & DismissProps<StepDisplayArea | null>) {
  // An area that does not exist yet starts as an empty record, so its first style gives { style }.
  const [working, setWorking] = useState(item ?? {});

  function restyle(style: CSSProperties) {
    // The area's other fields, such as its content, are kept, because the host receives an area
    // and not just a style.
    const changed = { ...working, style };
    setWorking(changed);
    onChange?.(changed);
  }

  // The host merges the result over the area, so undoing a first style takes an explicit null.
  const cancel = () => onCompleted({ ...item, style: item?.style ?? null });

  return (
    <EditorDialog
      className="sectioneditor"
      title={<AppTextLabel i18n="livesessionboard.behavioreditor.section.edit" />}
      onClose={() => onCompleted(null)}
      footer={
        <>
          <DialogButton i18n="actions.cancel" onClick={cancel} />
          <DialogButton i18n="actions.save" important onClick={() => onCompleted(working)} />
        </>
      }
    >
      <StyleEditorPanel style={working.style} edited={areaStyles} palette={colorpalette} onChange={restyle} />
    </EditorDialog>
  );
}

/** Edits an area's style. Resolves with the edited area (Save), the original one (Cancel), or null (close). */
export const openSectionEditor = (
  popovermgr: PopoverManagerHandle,
  anchor: Element | null | undefined,
  props: SectionEditorProps,
) => popovermgr.popoverPortal(anchor, SectionEditor, props, 'stepdisplaycontenteditor sectioneditormodal');
