/*
 * Lays out one thread as header, message list and send box, or shows a hint to pick a discussion
 * when there is none. The outer component only makes that choice; the inner one holds the hooks,
 * which need a thread. It passes the thread's id and the user's id down, and the list and the send
 * box fetch their own data from them. While the thread is not covered, it is also marked as read.
 */
import './ThreadView.css';
import '../texts/register.ts';
import { useRef } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { DiscussionThread } from '#app/types/records.ts';
import { participantNames } from '../../shared/threads.ts';
import { BlocDiscussionThreadMessages } from './BlocDiscussionThreadMessages.tsx';
import { BlocDiscussionThreadSendMessage } from './BlocDiscussionThreadSendMessage.tsx';
import type { ThreadOptions } from './threadTypes.ts';
import { useKeyboardOverlap } from './useKeyboardOverlap.ts';
import { useMarkAsRead } from './useMarkAsRead.ts';

export interface ThreadViewProps {
  thread: DiscussionThread | null | undefined;
  options: ThreadOptions;
  /** The thread is covered, so incoming messages stay unread. */
  isCovered?: boolean;
  /** Makes the header clickable. */
  onShowDiscussions?: (() => void) | undefined;
  /** Adds a close button to the header. */
  onClose?: (() => void) | undefined;
}

/** The open thread of both generations: header, messages and send box. Fills its container's height. */
export function ThreadView({ thread, ...props }: ThreadViewProps) {
  // The key remounts everything when another thread is opened, so the number of shown messages
  // starts again at one page. Drafts survive this, because they are kept outside the components.
  if (thread) return <OpenThread key={thread.id} thread={thread} {...props} />;
  return (
    <div className="currentthread nothread">
      <EmptyState icon="velmar-messages-square" i18n="discussionthreads.pickdiscussion" />
    </div>
  );
}

function OpenThread(props: ThreadViewProps & { thread: DiscussionThread }) {
  const { thread, options, isCovered, onShowDiscussions, onClose } = props;
  const { translate } = useI18nResource();
  // Undefined while no user is loaded; the names, the messages and the draft key all accept that.
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const nobody = translate('discussionthreads.nobody');
  // Prefers the stored record over the prop, which may be older, and falls back to the prop when
  // the collection does not hold the thread.
  const names = useUserData(
    (data) =>
      participantNames(data.discussionThreads.findOne({ id: thread.id }) ?? thread, userId, {
        ...options,
        nobody,
      }),
    [thread, userId, options, nobody],
  );
  // An omitted isCovered counts as visible, so a caller has to set it to keep messages unread.
  useMarkAsRead(thread.id, !isCovered);
  const element = useRef<HTMLDivElement>(null);
  // Used as bottom padding, which lifts the send box above the on-screen keyboard. With the
  // element's bottom at 800 and the keyboard's top at 500, the padding is 300.
  const overlap = useKeyboardOverlap(element);
  return (
    <div ref={element} className="currentthread" style={{ paddingBottom: overlap }}>
      <header className="currentthread-header bloc-lightborder">
        {names && <h2 className="title">{names}</h2>}
        {onShowDiscussions && (
          <button
            type="button"
            className="showdiscussions iconbtn"
            aria-label={translate('discussionthreads.showdiscussions')}
            onClick={() => onShowDiscussions()}
          >
            <i className="velmar-group" aria-hidden="true" />
          </button>
        )}
        {onClose && (
          <button
            type="button"
            className="btnclose iconbtn"
            aria-label={translate('actions.close')}
            onClick={() => onClose()}
          >
            <i className="velmar-dialog-cancel" aria-hidden="true" />
          </button>
        )}
      </header>
      <BlocDiscussionThreadMessages threadId={thread.id} userId={userId} options={options} />
      <BlocDiscussionThreadSendMessage threadId={thread.id} userId={userId} />
    </div>
  );
}
