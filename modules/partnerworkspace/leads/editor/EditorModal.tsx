import './editor.css';
import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import { WorkspaceModal } from '../../shell/WorkspaceModal.tsx';

interface EditorModalProps {
  title: string;
  className?: string;
  canSave: boolean;
  onSave(): void;
  children: ReactNode;
}

/** The frame of the editor's three screens. */
export function EditorModal({ title, className, canSave, onSave, children }: EditorModalProps) {
  return (
    <WorkspaceModal
      title={title}
      headerClassName="header-modal"
      className={classNames('simpleformtemplateeditor', className)}
    >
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
