/*
 * Shows the install instructions in a modal dialog that is rendered into the body, away from the
 * bloc's own place in the page. The dialog is in the DOM whether open or not: isExpanded switches
 * a class and turns on the focus and navigation handling. The parent owns that state, so Escape
 * and the close button merely call onClose.
 */
import './HomeScreenPopup.css';
import { type KeyboardEvent, useEffect, useId, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { usePopoverColours } from '#app/components/overlays/Popover.tsx';
import { moveFocusInto, trapFocus } from '#app/components/overlays/popoverFocus.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useCloseOnNavigation } from '#app/shell/useCloseOnNavigation.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** The browser's own buttons, by the placeholder that names them in the instructions. */
const browserButtons = {
  ios: {
    share: '<i class="micon shareios velmar-share"></i>',
    plus: '<i class="micon plusios velmar-square-plus"></i>',
  },
  android: { share: '<i class="micon shareandroid velmar-ellipsis-vertical"></i>' },
};

interface HomeScreenPopupProps {
  /**
   * Serves both as the key into browserButtons and as a class of the container.
   */
  system: keyof typeof browserButtons;
  instructions: LanguageBag | undefined;
  isExpanded: boolean;
  onClose(): void;
}

/** A speech bubble that points at the browser's button for adding the page to the home screen. */
export function HomeScreenPopup({ system, instructions, isExpanded, onClose }: HomeScreenPopupProps) {
  const { translate, translateBag } = useI18nResource();
  const dialog = useRef<HTMLDivElement>(null);
  // Inside the body the popup inherits no styles from the bloc's ancestors, so it carries the
  // colours on its own wrapper.
  const colours = usePopoverColours();
  const textId = useId();
  useCloseOnNavigation(isExpanded, onClose);
  // The element focused before opening is handed over as well. Whatever moveFocusInto returns
  // becomes the effect's cleanup, run when the popup collapses or unmounts.
  useEffect(
    () => (isExpanded && dialog.current ? moveFocusInto(dialog.current, document.activeElement) : undefined),
    [isExpanded],
  );
  // Keys reach this handler only while the focus is inside the dialog, which is why opening moves
  // it there.
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key === 'Escape') onClose();
    else if (event.key === 'Tab') trapFocus(event.currentTarget, event.nativeEvent);
  };
  return createPortal(
    <div className="hiddenaddbutton" style={colours}>
      <div className={classNames('popupcontainer', system, isExpanded ? 'expanded' : 'collapsed')}>
        <div className="background" />
        <div
          ref={dialog}
          className="popup"
          role="dialog"
          aria-modal
          aria-labelledby={textId}
          tabIndex={-1}
          onKeyDown={onKeyDown}
        >
          <div className="message">
            <MarkupText
              component="p"
              id={textId}
              className="messagetext"
              text={translateBag(instructions, browserButtons[system])}
            />
            <p className="actions">
              <button type="button" id="aths-closeBtn" className="close-btn lightbtn" onClick={onClose}>
                {translate('actions.close')}
              </button>
            </p>
          </div>
        </div>
      </div>
    </div>,
    document.body,
  );
}
