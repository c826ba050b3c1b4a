/*
 * Shows the controls above a step's preview: edit mode, layout, theme, advanced options and the
 * previewed device. It keeps no display state of its own. Layout, theme and advanced changes all
 * run through one patch function, which merges them over the host's display and reports the whole
 * result. Edit mode and device go back through their own callbacks and leave the display
 * untouched.
 */
import '../texts/register.ts';
import './BehaviorStepDisplayPreviewToolbar.css';
import type { MouseEvent } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import type { StepDisplay } from '#modules/livesession/shared/stepDocuments.ts';
import { useLatest } from '../controls/useLatest.ts';
import { ThemePickerButton } from '../shared/ThemePicker.tsx';
import { useFollowingModal } from '../shared/useFollowingModal.ts';
import { StepDisplayAdvancedOptions } from './advancedOptions.tsx';
import { BehaviorStepDisplayLayoutEditor } from './BehaviorStepDisplayLayoutEditor.tsx';
import { attendeePresets, type DisplayPreset, secondScreenPresets } from './displayPresets.ts';

export interface PreviewToolbarProps {
  popovermgr: PopoverManagerHandle;
  visualconfig?: VisualConfiguration | null;
  isSecondScreen?: boolean;
  stepdisplay?: StepDisplay | null;
  onDisplayUpdate(display: StepDisplay): void;
  editMode: boolean;
  onToggleEdit(): void;
  /** The previewed device. */
  currentDisplay: Pick<DisplayPreset, 'code'>;
  onUpdateDisplay(preset: DisplayPreset): void;
}

export function BehaviorStepDisplayPreviewToolbar(props: PreviewToolbarProps) {
  const { popovermgr, visualconfig, stepdisplay, editMode } = props;
  const { translate } = useI18nResource();
  // The second screen and the attendee's device have separate preset lists; the select and
  // chooseDevice must use the same one.
  const presets = props.isSecondScreen ? secondScreenPresets : attendeePresets;
  const latest = useLatest(props);
  // Both the callback and the display are read when a change arrives, not when the popover opened.
  // Otherwise a second change from the same dialog would be merged over the old display and undo
  // the first. The merge is shallow, so a nested value such as layout is replaced whole, and its
  // editor has to carry over the fields it wants to keep.
  const patch = (change: StepDisplay) =>
    latest.current.onDisplayUpdate({ ...latest.current.stepdisplay, ...change });
  // This dialog takes several changes before it closes, so its props are built anew on each
  // render, with the display as it then stands.
  const openAdvanced = useFollowingModal(
    popovermgr,
    StepDisplayAdvancedOptions,
    { stepdisplay, patch },
    'stepdisplaycontenteditor',
  );

  function openLayout({ currentTarget }: MouseEvent) {
    // One choice closes this popover, so the props of the render that was clicked are enough. The
    // result is dropped because the choice has already arrived through patch.
    void popovermgr.popoverPortal(currentTarget, BehaviorStepDisplayLayoutEditor, { stepdisplay, patch });
  }

  function chooseDevice(code: string) {
    // The select yields only a code, while the host expects the whole preset. A code outside the
    // current list is ignored.
    const preset = presets.find((candidate) => candidate.code === code);
    if (preset) props.onUpdateDisplay(preset);
  }

  return (
    <div className="stepdisplaytoolbar">
      <button
        type="button"
        className={classNames('iconbtn', editMode ? 'edit-on bloc-darkaccentbg' : 'edit-off')}
        aria-pressed={editMode}
        onClick={() => props.onToggleEdit()}
      >
        <i className="velmar-pencil" aria-hidden="true" />
        <AppTextLabel i18n="actions.edit" />
      </button>
      <button type="button" className="plainbtn" aria-haspopup="dialog" onClick={openLayout}>
        <i className="velmar-panels-top-left" aria-hidden="true" />
        <AppTextLabel i18n="livesessionboard.behavioreditor.step.layout" />
      </button>
      <ThemePickerButton
        popovermgr={popovermgr}
        visualconfig={visualconfig}
        themeid={stepdisplay?.themeid ?? null}
        onChange={(themeid) => patch({ themeid })}
      />
      <button type="button" className="plainbtn" aria-haspopup="dialog" onClick={openAdvanced}>
        <i className="velmar-settings" aria-hidden="true" />
        <AppTextLabel i18n="livesessionboard.behavioreditor.advanced" />
      </button>
      <select
        aria-label={translate('livesessioneditors.device')}
        value={props.currentDisplay.code}
        onChange={(event) => chooseDevice(event.target.value)}
      >
        {presets.map(({ code, label }) => (
          <option key={code} value={code}>
            {label}
          </option>
        ))}
      </select>
    </div>
  );
}
