/*
 * Asks whether to update the app, in a dialog with a logo, two texts and two buttons. It keeps no
 * state and never closes itself: each button passes the choice to the owner through a callback,
 * and the owner decides when to stop rendering it.
 */
import './UpdatePopover.css';
import type { MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { StandAloneAppLabel } from '#app/components/labels/StandAloneAppLabel.tsx';
import { appFile } from '#app/helpers/urls/appFile.ts';
import { updateTexts } from './updateTexts.ts';

interface UpdatePopoverProps {
  onIgnore(): void;
  /**
   * While this is undefined, the apply button still shows and claims the click, but starts
   * nothing.
   */
  onApply: (() => void) | undefined;
}

export function UpdatePopover({ onIgnore, onApply }: UpdatePopoverProps) {
  const apply = (event: MouseEvent) => {
    claimClick(event);
    onApply?.();
  };
  // The dialog takes its accessible name from the heading, so `appupdate-title` must stay the same
  // in both places.
  return (
    <div className="appupdatepopover" role="dialog" aria-labelledby="appupdate-title">
      <header>
        <img src={appFile('assets/images/app-logo.png')} alt="velmar" />
      </header>
      <section>
        <StandAloneAppLabel
          component="h2"
          id="appupdate-title"
          i18n="update.available"
          resources={updateTexts}
        />
        <StandAloneAppLabel component="p" i18n="update.available.desc" resources={updateTexts} />
      </section>
      <footer>
        <button type="button" className="lightbtn" onClick={onIgnore}>
          <StandAloneAppLabel i18n="update.ignore" resources={updateTexts} />
        </button>
        <button type="button" onClick={apply}>
          <StandAloneAppLabel i18n="update.apply" resources={updateTexts} />
        </button>
      </footer>
    </div>
  );
}
