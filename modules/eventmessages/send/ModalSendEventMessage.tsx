/*
 * Shows the send form inside a modal. One draft drives the fields, the notice and the button in
 * the footer, and its callbacks report the outcome: success completes the modal and shows a toast,
 * failure shows a toast and does not complete the modal.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { DraftFields, DraftNotice, SendButton } from './draftViews.tsx';
import { useMessageDraft } from './useMessageDraft.ts';

export interface SendModalOptions {
  buttonTitle?: LanguageBag;
  /**
   * Reaches only the notice in the modal, like `errorOccured`; the toasts use translation keys
   * instead.
   */
  messageSentText?: LanguageBag;
  errorOccured?: LanguageBag;
  /** Merged into every posted message. */
  additionalProperties?: OpenRecord;
  allowSendPicture?: boolean;
  /**
   * Spelled without the "s" of the send bloc's `maxChars`, so settings cannot be copied unchanged
   * from one to the other.
   */
  maxChar?: number;
}

export function ModalSendEventMessage(props: SendModalOptions & DismissProps) {
  const { translate } = useI18nResource();
  const draft = useMessageDraft({
    additionalProperties: props.additionalProperties,
    onSent() {
      // Completes only after the draft was sent, so a failed message leaves its text in the open
      // form.
      props.onCompleted(true);
      renderToast(translate('sendeventmessage.messagesent'), 'success');
    },
    onFailed() {
      // Only an event's own texts can define this key.
      const eventsOwnKey = 'actions.error';
      // The general error text is passed along for events that do not define their own.
      renderToast(translate(eventsOwnKey, undefined, translate('sendeventmessage.erroroccured')), 'error');
    },
  });
  return (
    <ModalWithFooter>
      <ModalContent className="entityform">
        <DraftFields draft={draft} maxLength={props.maxChar} allowSendPicture={props.allowSendPicture} />
        <DraftNotice draft={draft} sentText={props.messageSentText} errorText={props.errorOccured} />
      </ModalContent>
      <ModalFooter>
        <div className="middle" />
        <SendButton draft={draft} label={props.buttonTitle} />
      </ModalFooter>
    </ModalWithFooter>
  );
}

ModalSendEventMessage.className = 'appmodalsendeventmessage';
