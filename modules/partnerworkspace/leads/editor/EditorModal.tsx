/*
 * Frames an editor screen as a workspace modal with its content above a Save button. The caller
 * owns the edited value and decides whether it may be saved and whether it has changed;
 * `LeaveGuard` asks for the latter through a function.
 */
import './editor.css';
import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import { WorkspaceModal } from '../../shell/WorkspaceModal.tsx';

interface EditorModalProps {
  title: string;
  className?: string;
  /**
   * Independent of `isChanged`: a valid value can be saved without any change.
   */
  canSave: boolean;
  /** Closing asks before the changes are lost. */
  isChanged: boolean;
  /**
   * The caller completes the modal itself; nothing here closes it.
   */
  onSave(): void;
  children: ReactNode;
}

/** The frame of the editor's three screens. */
export function EditorModal({ title, className, canSave, isChanged, onSave, children }: EditorModalProps) {
  return (
    <WorkspaceModal
      title={title}
      headerClassName="header-modal"
      className={classNames('simpleformtemplateeditor', className)}
    >
      <LeaveGuard when={() => isChanged} />
      <ModalWithFooter>
        <ModalContent>{children}</ModalContent>
        <ModalFooter>
          <button type="button" disabled={!canSave} onClick={onSave}>
            <AppTextLabel i18n="actions.save" />
          </button>
        </ModalFooter>
      </ModalWithFooter>
    </WorkspaceModal>
  );
}
