/*
 * Asks the user a yes/no question in a modal and gives the answer as a boolean. The dialog
 * completes with true for yes and with no value for no. The popover manager's promise carries that
 * result back to the caller, where a missing value becomes false. A title or message that is left
 * out or empty is not rendered.
 */
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { AppLabel } from '../labels/AppLabel.tsx';
import { AppTextLabel } from '../labels/AppTextLabel.tsx';
import './confirmModal.css';

export interface ConfirmTexts {
  /** Text keys. */
  title?: string;
  message?: string;
}

function ConfirmDialog({ title, message, onCompleted }: ConfirmTexts & DismissProps<boolean>) {
  return (
    <div className="confirmmodal">
      {title && <AppTextLabel component="h3" className="modaltitle bloc-accent" i18n={title} />}
      {message && <AppLabel component="p" i18n={message} />}
      <div className="confirmmodal-actions">
        <button type="button" className="lightbtn" onClick={() => onCompleted()}>
          <AppTextLabel i18n="confirm.no" />
        </button>
        <button type="button" onClick={() => onCompleted(true)}>
          <AppTextLabel i18n="confirm.yes" />
        </button>
      </div>
    </div>
  );
}

/** Shows a yes/no dialog. Dismissing it resolves with false. */
export async function confirmModal(popovermgr: PopoverManagerHandle, texts: ConfirmTexts): Promise<boolean> {
  return Boolean(await popovermgr.modalPortal(ConfirmDialog, texts, 'confirmmodal-shell'));
}
