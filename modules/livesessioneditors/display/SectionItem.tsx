/*
 * Shows one content item as a list row with its name, its inline controls and its list actions.
 * The fuller editor and the advanced options open in modals. Row and modals share the same item
 * and onItemUpdate, so each change goes straight to the list above and nothing is held here until
 * a save.
 */
import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { contentTypeOf } from '#modules/livesession/shared/stepDocuments.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import { IconButton } from '../controls/IconButton.tsx';
import type { ContentItemDef, ContentItemEditorProps } from '../shared/editorProps.ts';
import { ListActions, type ListActionsProps } from '../shared/ListActions.tsx';
import { useFollowingModal } from '../shared/useFollowingModal.ts';
import { ContentItemAdvancedOptions, StretchOption } from './advancedOptions.tsx';
import { ContentLabel } from './ContentLabel.tsx';

interface ItemModalProps extends DismissProps {
  title: ReactNode;
  content: ReactNode;
}

/** Its content reports every change at once, so there is nothing to cancel. */
function ItemModal({ title, content, onCompleted }: ItemModalProps) {
  return (
    <EditorDialog
      title={title}
      footer={<DialogButton i18n="actions.close" important onClick={onCompleted} />}
    >
      {content}
      <AppTextLabel component="p" className="sectionitem-nooptions" i18n="livesessioneditors.nooptions" />
    </EditorDialog>
  );
}

/**
 * Being a hook, it has to run on every render in the same order. SectionItem therefore calls it
 * even for a type without an editor and leaves out only the button that would open it.
 */
const useItemModal = (popovermgr: PopoverManagerHandle, title: ReactNode, content: ReactNode) =>
  useFollowingModal(popovermgr, ItemModal, { title, content }, 'behaviorstepdisplaysectioncontenteditor');

interface SectionItemProps extends ContentItemEditorProps {
  popovermgr: PopoverManagerHandle;
  itemdef?: ContentItemDef;
  canStretchContent?: boolean;
  actions: ListActionsProps;
}

/**
 * What remains in editor after the row's own props are taken out is the full set of props for a
 * content editor. It is spread unchanged into each one.
 */
export function SectionItem({
  popovermgr,
  itemdef,
  canStretchContent,
  actions,
  ...editor
}: SectionItemProps) {
  // A type the area does not offer has no definition. Its row then has a plain title and no inline
  // controls, but can still be moved, removed and given advanced options.
  const { editor: Editor, inline: Inline } = itemdef ?? {};
  const label = <ContentLabel stepKind={editor.livesessionstep.stepKind} type={contentTypeOf(editor.item)} />;
  // The editor element is built again on each render with the current item. This matters because
  // the list accepts a change only for a record it still holds, and every change replaces the
  // record. Setting a size and then a font in one open modal thus keeps both.
  const openEditor = useItemModal(popovermgr, label, Editor && <Editor {...editor} />);
  const openAdvanced = useItemModal(
    popovermgr,
    <AppTextLabel i18n="livesessionboard.behavioreditor.advanced" />,
    <ContentItemAdvancedOptions {...editor} />,
  );

  return (
    <li className="sectionitem card">
      <div className="sectionitem-detail">
        {Editor ? (
          <button
            type="button"
            className="sectionitem-title plainbtn"
            aria-haspopup="dialog"
            onClick={openEditor}
          >
            {label}
            <i className="velmar-pencil" aria-hidden="true" />
          </button>
        ) : (
          <div className="sectionitem-title">{label}</div>
        )}
        {canStretchContent && <StretchOption {...editor} />}
        {Inline && <Inline {...editor} />}
      </div>
      <ListActions {...actions}>
        <IconButton
          icon="velmar-settings"
          i18n="livesessionboard.behavioreditor.advanced"
          onClick={openAdvanced}
        />
      </ListActions>
    </li>
  );
}
