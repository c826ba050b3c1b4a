/*
 * Holds the state of one message being written and sends it by dispatching an action. A send moves
 * the status from 'sending' to 'sent', which empties text and picture, or to 'failed' or back to
 * 'writing', which keep both. Refusals come separately through useRefused and are narrowed to
 * those with this form's additional properties. One that matches the last sent text turns a
 * reported 'sent' back into 'writing'.
 */
import { type MouseEvent, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { type RefusedAction, useRefused, withTextBack } from '#app/data/queue/refusedActions.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { type AskFailure, askErrorCodes } from '#modules/content/shared/messageActions.ts';
import { eventmessageActions } from '../eventmessageActions.ts';

export interface DraftOptions {
  /** Merged into the posted message. */
  additionalProperties?: OpenRecord | null | undefined;
  onSent?(): void;
  onFailed?(): void;
}

export type MessageDraft = ReturnType<typeof useMessageDraft>;

/** The message being written, and its sending. A failure keeps the text and the picture. */
export function useMessageDraft({ additionalProperties, onSent, onFailed }: DraftOptions) {
  const dispatch = useAppDispatch();
  const i18n = useI18nResource();
  const [text, setText] = useState('');
  const [picture, setPicture] = useState<unknown>(null);
  // A count and not a flag: when the first of two uploads ends, 1 is left and sending stays
  // blocked until the second ends too.
  const [uploads, setUploads] = useState(0);
  const [lastSent, setLastSent] = useState<string>();
  const [status, setStatus] = useState<'writing' | 'sending' | 'sent' | 'failed'>('writing');
  // Comparing JSON text matches objects by content and treats undefined like null. Key order
  // counts: {a:1,b:2} does not match {b:2,a:1}.
  const kind = JSON.stringify(additionalProperties ?? null);
  const refused = useRefused('sendEventMessage').filter(
    ({ payload }) => JSON.stringify(payload.additionalProperties ?? null) === kind,
  );
  // A second click can come before the render that disables the button.
  const isSending = useRef(false);

  async function send(event: MouseEvent) {
    event.preventDefault();
    event.stopPropagation();
    if (isSending.current) return;
    isSending.current = true;
    setStatus('sending');
    try {
      // currentTarget is read before the wait, since React clears it when the handler is done.
      await dispatch(eventmessageActions.ask(event.currentTarget, i18n, text, picture, additionalProperties));
      setText('');
      setLastSent(text);
      setPicture(null);
      setStatus('sent');
      onSent?.();
    } catch (failure) {
      const { code, detail } = failure as AskFailure;
      if (code === askErrorCodes.notQueued) getLogger('UI').error('the message was not queued', detail);
      // A required sign-in is not reported as a failure: the form returns to 'writing' with its
      // text and picture intact. onFailed is called in both cases.
      setStatus(code === askErrorCodes.signInRequired ? 'writing' : 'failed');
      onFailed?.();
    } finally {
      isSending.current = false;
    }
  }

  return {
    text,
    picture,
    // The platform refuses a message only after it was queued.
    status:
      status === 'sent' && refused.some(({ payload }) => payload.message === lastSent) ? 'writing' : status,
    /** The messages of this form that the platform has refused. */
    refused,
    takeBack({ payload }: RefusedAction<'sendEventMessage'>) {
      setText(withTextBack(payload.message, text));
      // A refused message without a picture leaves the currently chosen one in place.
      if (payload.picture) setPicture(payload.picture);
    },
    isUploading: uploads > 0,
    canSend: text.trim() !== '' && status !== 'sending' && uploads === 0,
    send,
    setPicture,
    type(typed: string) {
      setText(typed);
      // Typing ends 'sent', whereas 'failed' stays until the next send.
      if (status === 'sent') setStatus('writing');
    },
    /** The picture editor shows a failed upload itself. */
    trackUpload(upload: Promise<unknown>) {
      const end = () => setUploads((count) => count - 1);
      setUploads((count) => count + 1);
      // One handler for both outcomes lowers the count once per upload and also marks a rejection
      // as handled.
      upload.then(end, end);
    },
  };
}
