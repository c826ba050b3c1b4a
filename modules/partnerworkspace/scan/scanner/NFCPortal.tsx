/*
 * Shows a waiting modal and, if asked, reads the tag itself. A tag completes the modal with its
 * text, while the cancel button completes it without a value, which lets the opener tell the two
 * apart.
 */
import './NFCPortal.css';
import { useContext, useEffect, useEffectEvent } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { PopoverIsClosing } from '#app/components/overlays/PopoverContext.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { watchTags } from '#app/platform/nfc.ts';
import type { DismissProps } from '#app/types/state.ts';
import nfcSign from '../pictures/nfc-sign.svg';

interface NFCPortalProps extends DismissProps<string> {
  /** Without it, the modal only shows. */
  shouldImplementReader?: boolean;
  classNames?: string;
}

/** A modal that waits for an NFC tag, and completes with its text. */
export function NFCPortal({ shouldImplementReader, onCompleted, ...props }: NFCPortalProps) {
  // Watching stops when the popover starts to close, not just at unmounting, so no tag is picked
  // up on the way out.
  const isClosing = useContext(PopoverIsClosing);
  // Calls the latest `onCompleted`, so a new function from the parent does not restart the watch.
  const complete = useEffectEvent((text: string) => onCompleted(text));
  // What `watchTags` returns becomes the cleanup of the effect.
  useEffect(
    () => (shouldImplementReader && !isClosing ? watchTags((text) => complete(text)) : undefined),
    [shouldImplementReader, isClosing],
  );
  return (
    <div className={classNames('emargementnfc-modal', props.classNames)}>
      <header>
        <AppTextLabel component="h3" i18n="nfcwaitingtag.title" />
      </header>
      <img src={nfcSign} alt="" width={112} height={112} />
      <AppTextLabel component="p" i18n="nfcwaitingtag.info" />
      <footer>
        <button type="button" className="lightbtn" onClick={() => onCompleted()}>
          <AppTextLabel i18n="nfcwaitingtag.cancel" />
        </button>
      </footer>
    </div>
  );
}
