/*
 * Renders the send box of a thread. The text lives in the shared draft store instead of component
 * state: typing writes the draft, and the subscription to the store renders it back. Sending
 * empties the draft, dispatches the message and puts the text back if that fails. A second button
 * starts a meeting request for the same thread.
 */
import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import { withTextBack } from '#app/data/queue/refusedActions.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { isInShell } from '#app/platform/shell.ts';
import { reportNotSaved } from '../../meetings/failures.ts';
import { sendMeetingRequest } from '../../meetings/meetingRequestActions.ts';
import { draftKeyOf, getDraft, setDraft, useDraft } from './drafts.ts';

interface SendMessageProps {
  threadId: string;
  userId: string | undefined;
}

/**
 * Pixels added to scrollHeight, which leaves out borders: a content height of 40 sets the box to
 * 42px.
 */
const borders = 2;

/** The box in which the user writes a message or suggests a meeting. */
export function BlocDiscussionThreadSendMessage({ threadId, userId }: SendMessageProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const draftKey = draftKeyOf(userId, threadId);
  const draft = useDraft(draftKey);

  const box = useRef<HTMLTextAreaElement>(null);
  // A layout effect, so that the new height is in place before the browser paints.
  useLayoutEffect(() => {
    if (!box.current) return;
    // Cleared before measuring: scrollHeight is never less than the current height, so the box
    // could not shrink after text is deleted. An empty draft keeps the style sheet's height.
    box.current.style.height = '';
    if (draft) box.current.style.height = `${box.current.scrollHeight + borders}px`;
  }, [draft]);

  async function send() {
    // Read from the store, because the rendered draft is still the old text when a second tap
    // comes before the next render.
    const text = getDraft(draftKey);
    if (!text.trim()) return;
    // Emptied first: a second tap must find nothing to send, and what is typed meanwhile must stay.
    setDraft(draftKey, '');
    try {
      await dispatch(discussionThreadActions.sendMessage(threadId, text));
    } catch (error) {
      // The draft is read again here, since the user may have typed during the request; both texts
      // are handed over.
      setDraft(draftKey, withTextBack(text, getDraft(draftKey)));
      reportNotSaved(texts, 'send message error', error);
    }
  }

  function sendOnEnter(event: KeyboardEvent) {
    // An Enter that confirms an input method's composition must not send. Outside the shell, Enter
    // keeps adding a line break.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || !isInShell()) return;
    event.preventDefault();
    send();
  }

  const sendText = texts.translate('discussionthreads.sendmessage');
  const meetingText = texts.translate('discussionthreads.sendmeetingrequest');
  return (
    <div className="sendmessage bloc-lightborder">
      <textarea
        ref={box}
        rows={1}
        aria-label={sendText}
        placeholder={sendText}
        enterKeyHint={isInShell() ? 'send' : undefined}
        value={draft}
        onChange={({ target }) => setDraft(draftKey, target.value)}
        onKeyDown={sendOnEnter}
      />
      <button
        type="button"
        className="btnmeeting lightbtn"
        title={meetingText}
        onClick={() => dispatch(sendMeetingRequest(texts, { id: threadId }))}
      >
        <i className="velmar-calendar" aria-hidden="true" />
        <span className="label">{meetingText}</span>
      </button>
      <button
        type="button"
        className="btnsend"
        // The box keeps the focus, so that the phone's keyboard stays open.
        onMouseDown={(event) => event.preventDefault()}
        onClick={send}
      >
        <i className="velmar-send" aria-hidden="true" />
        <span className="label">{sendText}</span>
      </button>
    </div>
  );
}
