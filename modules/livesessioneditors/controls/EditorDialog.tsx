import './EditorDialog.css';
import { type ReactNode, useContext, useLayoutEffect } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { IconButton } from './IconButton.tsx';

interface EditorDialogProps {
  title?: ReactNode;
  className?: string;
  /** Adds a close button beside the title. */
  onClose?(): void;
  footer: ReactNode;
  children: ReactNode;
}

/** The frame of an editor in a popover or a modal: its body scrolls between the title and the buttons. */
export function EditorDialog({ title, className, onClose, footer, children }: EditorDialogProps) {
  const popover = useContext(PopoverContext);
  const [element, size] = useElementSize<HTMLDivElement>();
  // A popover keeps the size it opened with, which would hide the buttons once a panel unfolds.
  useLayoutEffect(() => {
    if (size) popover?.refreshLayout();
  }, [size, popover]);

  return (
    <div ref={element} className={classNames('editordialog', className)}>
      {title && (
        <div className="editordialog-header">
          <h2 className="modaltitle bloc-accent">{title}</h2>
          {onClose && <IconButton icon="velmar-dialog-cancel" i18n="actions.close" onClick={onClose} />}
        </div>
      )}
      <div className="editordialog-body">{children}</div>
      <div className="editordialog-footer">{footer}</div>
    </div>
  );
}

interface DialogButtonProps {
  i18n: string;
  important?: boolean;
  onClick(): void;
}

export function DialogButton({ i18n, important, onClick }: DialogButtonProps) {
  return (
    <button type="button" className={important ? 'important' : 'lightbtn'} onClick={() => onClick()}>
      <AppTextLabel i18n={i18n} />
    </button>
  );
}
