/*
 * Draws one row of a thread list: a button with a participant's bubble, the names and, if the
 * thread has a last message, a shortened teaser with its date. ThreadRowOptions holds what all
 * rows share, and the list spreads it over them, while the thread and isCurrent differ by row. The
 * row keeps no selection itself: a click hands the thread to onSelect, and the new state comes
 * back through isCurrent.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ellipsisizeString } from '#app/helpers/texts/text.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { DiscussionThread } from '#app/types/records.ts';
import { otherParticipants, participantNames } from '../../shared/threads.ts';
import { getTradsMessageContent } from '../../shared/tradsMessage.ts';

export interface ThreadRowOptions {
  /**
   * Needed to tell the user from the other participants, both for the bubble and for the names.
   */
  userId: string | undefined;
  withCompany: boolean;
  /** The bloc theme of the open thread's row. */
  currentTheme?: string | undefined;
  onSelect(thread: DiscussionThread): void;
}

interface ThreadRowProps extends ThreadRowOptions {
  thread: DiscussionThread;
  isCurrent: boolean;
}

const teaserLength = 30;

export function BlocDiscussionThreadItem(props: ThreadRowProps) {
  const { thread, userId, withCompany, isCurrent, currentTheme, onSelect } = props;
  const texts = useI18nResource();
  const timeZone = useEventTimeZone();
  // Besides its styles, hasUnread adds a visually hidden label, since colours alone tell a screen
  // reader nothing.
  const { hasUnread, lastMessage, lastMessageDate } = thread;
  const nobody = texts.translate('discussionthreads.nobody');
  // Even in a group only the first of the others gets a bubble. With no one else in the thread,
  // person is undefined and the bubble's box stays empty.
  const [person] = otherParticipants(thread, userId);
  return (
    <div
      className={classNames(
        'discussion',
        hasUnread && 'unread bloc-darkaccentbg',
        isCurrent && `bloctheme bloctheme-${currentTheme || 'primarycolorbloc'}`,
      )}
    >
      <button type="button" className="plainbtn" aria-current={isCurrent} onClick={() => onSelect(thread)}>
        <div aria-hidden="true">{person && <PersonBubble person={person} />}</div>
        <div className="detail">
          <div className="name">{participantNames(thread, userId, { withCompany, nobody })}</div>
          {hasUnread && <AppTextLabel className="visually-hidden" i18n="discussionthreads.unread" />}
          {lastMessage && (
            <>
              <div className={classNames('teaser', !hasUnread && 'bloc-lighttext')}>
                {ellipsisizeString(getTradsMessageContent(lastMessage.text, texts, timeZone), teaserLength)}
              </div>
              <DisplayDate
                component="div"
                className={classNames('date', !hasUnread && 'bloc-accent')}
                date={lastMessageDate && eventInstant(lastMessageDate, timeZone)}
                format="calendar"
              />
            </>
          )}
        </div>
      </button>
    </div>
  );
}
