import '../shared/preferences/texts/register.ts';
import './ProfilePanel.css';
import { type ReactNode, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { Toggle } from '#app/components/controls/Toggle.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface ProfilePanelProps {
  className: string;
  /** Something waits to be saved. */
  isChanged: boolean;
  /** Resolves with whether the changes were saved. */
  onSave(): Promise<boolean>;
  children: ReactNode;
}

/** A panel of the profile page, with its own save button. */
export function ProfilePanel({ className, isChanged, onSave, children }: ProfilePanelProps) {
  const [status, setStatus] = useState<'idle' | 'sending' | 'saved'>('idle');
  const canSave = isChanged && status !== 'sending';

  async function save() {
    if (!canSave) return;
    setStatus('sending');
    setStatus((await onSave()) ? 'saved' : 'idle');
  }

  return (
    <div className={classNames('profilepanel', className)}>
      <LeaveGuard when={isChanged} />
      {children}
      <footer>
        {status === 'sending' && <Loader />}
        {/* Not `disabled`: it keeps the focus, and a click right after typing still delivers the text. */}
        <button
          type="button"
          data-role="submit"
          className={classNames(status === 'saved' && !isChanged && 'velmar-checked')}
          aria-disabled={!canSave}
          onClick={save}
        >
          <AppTextLabel i18n="actions.save" />
        </button>
      </footer>
    </div>
  );
}

interface SwitchRowProps {
  label: string;
  className?: string;
  checked: boolean;
  onChange(checked: boolean): void;
}

export function SwitchRow({ label, className, checked, onChange }: SwitchRowProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the toggle holds the input
    <label className={classNames('switchrow', className)}>
      <span className="switchrow-label">{label}</span>
      <Toggle checked={checked} ariaLabel={label} onChange={onChange} />
    </label>
  );
}
