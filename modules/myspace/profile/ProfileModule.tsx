/*
 * Draws the common frame of a profile section, with a translated heading, an optional button and
 * the section's content below, and a toggle with its label for use inside it. Both take text keys
 * and translate them here, so callers never pass finished text.
 */
import './ProfileModule.css';
import type { CSSProperties, ReactNode } from 'react';
import { Toggle } from '#app/components/controls/Toggle.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface ProfileModuleProps {
  /** The heading's text key. */
  i18n: string;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Adds an "Update" button to the heading. */
  onEdit?: (() => void) | undefined;
  children: ReactNode;
}

export function ProfileModule({ i18n, className, style, onEdit, children }: ProfileModuleProps) {
  const { translate } = useI18nResource();
  // Serves as the visible text and as the start of the aria-label. Several sections can show the
  // same button, so the heading is added for screen readers: "Update" and "My profile" are
  // announced as "Update: My profile".
  const update = translate('actions.update');
  return (
    <div className={classNames('myspace-profilemodule', className)} style={style}>
      <div className="myspace-profilemodule-header bloc-lightborder">
        <AppTextLabel component="h2" className="bloc-accent" i18n={i18n} />
        {onEdit && (
          <button
            type="button"
            className="btnedit plainbtn bloc-lighttext"
            aria-label={`${update}: ${translate(i18n)}`}
            onClick={onEdit}
          >
            <i className="velmar-pencil" />
            {update}
          </button>
        )}
      </div>
      {children}
    </div>
  );
}

interface SettingToggleProps {
  i18n: string;
  checked: boolean;
  onChange(checked: boolean): void;
}

export function SettingToggle({ i18n, checked, onChange }: SettingToggleProps) {
  // One translation feeds both the visible text and the input's ariaLabel, so the two cannot
  // differ.
  const label = useI18nResource().translate(i18n);
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the toggle renders the input
    <label className="default-toggle-container">
      <Toggle checked={checked} ariaLabel={label} onChange={onChange} />
      {label}
    </label>
  );
}
