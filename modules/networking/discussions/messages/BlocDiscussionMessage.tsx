/*
 * Draws one message of a thread with its author, date and text, and adds the controls its state
 * calls for. The parsed extended fields decide whether a meeting request or an invitation goes
 * below the text; both get the shared context to build their answers from. A refused message
 * instead gets buttons that work on the queued action: taking it back moves a plain text into the
 * thread's draft and then removes the message.
 */
import './BlocDiscussionMessage.css';
import { memo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { removeRefusedMessage } from '#app/data/queue/actions/discussionThreadActions.ts';
import { RefusedButtons, RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import { type RefusedAction, withTextBack } from '#app/data/queue/refusedActions.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppDispatch, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { DiscussionMessage, Person } from '#app/types/records.ts';
import { parseExtendedFields } from '../../shared/extendedFields.ts';
import { getTradsMessageContent } from '../../shared/tradsMessage.ts';
import { draftKeyOf, getDraft, setDraft } from '../thread/drafts.ts';
import type { MessageContext } from './AnswerButtons.tsx';
import { MeetingInvitationMessage } from './MeetingInvitationMessage.tsx';
import { MeetingRequestMessage } from './MeetingRequestMessage.tsx';

/** The message comes field by field: its record changes in place, which `memo` would not notice. */
interface MessageProps extends MessageContext, Pick<DiscussionMessage, 'person' | 'text' | 'extendedFields'> {
  /**
   * Displayed only if the message is neither refused nor still being sent. A refusal takes
   * precedence over isSending.
   */
  date: string | undefined;
  /** The server has not confirmed the message yet. */
  isSending: boolean;
  /** Set if the platform has refused the message. */
  refusal: RefusedAction<'senddiscussionthreadmessage'> | undefined;
}

/**
 * The comparison by `memo` is shallow, so options has to keep its identity between renders. An
 * object built anew by the owner would render every message again.
 */
export const BlocDiscussionMessage = memo(function BlocDiscussionMessage(props: MessageProps) {
  // After these are taken out, context holds just the fields of MessageContext, and can be spread
  // into the meeting components as it is.
  const { person, text, extendedFields, date, isSending, refusal, ...context } = props;
  const { id, isOwn, options } = context;
  const texts = useI18nResource();
  const timeZone = useEventTimeZone();
  // Without a meeting type in the fields, the text stands alone. The same goes for an invitation
  // where options.hasInvitations is false.
  const fields = parseExtendedFields(extendedFields);
  return (
    <div id={`msg${id}`} className={`message visible ${isOwn ? 'sended' : 'received'}`}>
      {options.hasAnchors && <div className="scrollanchor" />}
      {!isOwn && person && <Author person={person} />}
      <div className="message-body">
        <div className="date bloc-lighttext">
          {refusal ? (
            <RefusedMark />
          ) : isSending ? (
            <AppTextLabel i18n="discussionthreads.sending" />
          ) : (
            <DisplayDate date={date && eventInstant(date, timeZone)} format="calendar" />
          )}
        </div>
        <div className={`message-content ${isOwn ? 'bloc-darkaccentbg' : 'card'}`}>
          <div className="text" dir="auto">
            {getTradsMessageContent(text, texts, timeZone)}
          </div>
          {fields?.type === 'meetingrequest' && (
            <MeetingRequestMessage {...context} payload={fields.payload} />
          )}
          {fields?.type === 'meetinginvite' && options.hasInvitations && (
            <MeetingInvitationMessage {...context} payload={fields.payload} />
          )}
        </div>
        {refusal && <RefusedMessageButtons refusal={refusal} />}
      </div>
    </div>
  );
});

function RefusedMessageButtons({ refusal }: { refusal: RefusedAction<'senddiscussionthreadmessage'> }) {
  const dispatch = useAppDispatch();
  const { text, fields, userId, threadId } = refusal.payload;
  // The draft is written before the message is removed, so the text is already back when the
  // message goes. The present draft is passed to withTextBack along with the refused text. A
  // message with fields leaves the draft untouched and is just removed.
  function takeBack() {
    const draftKey = draftKeyOf(userId, threadId);
    if (!fields) setDraft(draftKey, withTextBack(text, getDraft(draftKey)));
    return dispatch(removeRefusedMessage(refusal));
  }
  // The slots of a meeting request do not fit into the send box.
  const takeBackTextKey = fields ? 'refused.delete' : 'refused.takeback';
  // The cast widens the type to the general action that the buttons are given; the object stays
  // the same.
  return <RefusedButtons message={refusal as RefusedAction} {...{ takeBackTextKey }} onTakeBack={takeBack} />;
}

function Author({ person }: { person: Person }) {
  const { history } = useRouter();
  const { pageUrl } = useInjected('urlservice');
  // Encoding keeps the id within one path segment: "a/b" becomes "a%2Fb" and adds no further level
  // to the page's path.
  const open = () => history.push(pageUrl(`attendee/${encodeURIComponent(person.id)}`));
  return <PersonBubble person={person} onClick={open} />;
}
