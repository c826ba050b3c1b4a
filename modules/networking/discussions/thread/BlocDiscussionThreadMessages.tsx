import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useRefused } from '#app/data/queue/refusedActions.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import { BlocDiscussionMessage } from '../messages/BlocDiscussionMessage.tsx';
import type { ThreadOptions } from './threadTypes.ts';
import { messageKey, useThreadMessages } from './useThreadMessages.ts';

interface MessagesProps {
  threadId: string;
  userId: string | undefined;
  options: ThreadOptions;
}

const firstScreen = 15;

/** Scrolls only the list: `scrollIntoView` would also move the page around it. */
function scrollToNewest(list: HTMLElement): void {
  const anchor = list.querySelector('.message:last-child > .scrollanchor');
  const distance = anchor
    ? anchor.getBoundingClientRect().top - list.getBoundingClientRect().top
    : list.scrollHeight;
  // 0 is the list's end. A smooth scroll aims at an offset from the top, even if it has nowhere to go, and would
  // leave the end when earlier messages render meanwhile.
  const top = Math.min(0, list.scrollTop + distance);
  if (Math.abs(top - list.scrollTop) >= 1) list.scrollTop = top;
}

/**
 * The newest messages of a thread. The list scrolls from its end (see its style sheet), so it opens on the last
 * message and stays in place when earlier ones are added.
 */
export function BlocDiscussionThreadMessages({ threadId, userId, options }: MessagesProps) {
  const { translate } = useI18nResource();
  const messages = useThreadMessages(threadId);
  const refused = useRefused('senddiscussionthreadmessage');
  const [shownCount, setShownCount] = useState(options.pageSize);
  // The first screen appears at once; the messages above it render without blocking.
  const renderedCount = useDeferredValue(messages ? shownCount : Math.min(shownCount, firstScreen));
  const shown = messages?.slice(-renderedCount) ?? [];
  const hasEarlier = options.hasEarlierPages && shown.length < (messages?.length ?? 0);

  const list = useRef<HTMLDivElement>(null);
  const newest = shown.at(-1);
  const newestKey = newest && messageKey(newest);
  useEffect(() => {
    if (newestKey && list.current) scrollToNewest(list.current);
  }, [newestKey]);

  return (
    <div
      ref={list}
      className="currentthread-messages"
      role="log"
      aria-label={translate('discussionthreads.messages')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: keyboard users must be able to scroll the list
      tabIndex={0}
    >
      {messages?.length === 0 && (
        <EmptyState icon="velmar-message-circle" i18n="discussionthreads.msg.nomessage" />
      )}
      <div className="messages">
        {hasEarlier && (
          <button
            type="button"
            className="showprevious plainbtn"
            onClick={() => setShownCount(shownCount + options.pageSize)}
          >
            {translate('discussionthreads.msg.showpreviousmessages')}
          </button>
        )}
        {shown.map((message) => (
          <PartBoundary key={messageKey(message)} name="message" record={message}>
            <BlocDiscussionMessage
              threadId={threadId}
              options={options}
              isOwn={sameId(message.person?.id, userId)}
              id={message.id}
              person={message.person}
              text={message.text}
              extendedFields={message.extendedFields}
              date={message.userMessageDate}
              isSending={Boolean(message.$transient)}
              refusal={refused.find(({ payload }) => payload.tempId === message.id)}
            />
          </PartBoundary>
        ))}
      </div>
    </div>
  );
}
