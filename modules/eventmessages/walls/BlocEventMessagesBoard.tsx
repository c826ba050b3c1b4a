/*
 * Polls for messages and shows a small selection of them on a MessageBoard. Each poll asks for
 * `size` messages, merges the answer with what is on show through onStillWall, and cuts the result
 * to `count`. The mode from the settings becomes the class name of the board, and of its
 * placeholder while loading.
 */
import './BlocEventMessagesBoard.css';
import { useState } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { shuffle } from '#app/pages/items/SortAndFilterItems.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import { queryMessages } from '../publishedMessages.ts';
import { MessageBoard } from './MessageBoard.tsx';
import { usePolling } from './usePolling.ts';
import { useWallTemplate } from './useWallTemplate.tsx';
import { type Messages, onStillWall, readPoll } from './wallMessages.ts';
import { type MessageBoardSettings, readBoardSettings } from './wallSettings.ts';

const logger = getLogger('UI');

/** A still wall: one message or a few, replaced as a whole at each refresh. */
export function BlocEventMessagesBoard(props: BlocContentProps<MessageBoardSettings>) {
  const { event } = props;
  const properties = props.template.properties ?? {};
  const { mode, count, size, refreshInterval } = readBoardSettings(properties);
  const { sheet, renderMessage } = useWallTemplate(props);
  const [messages, setMessages] = useState<Messages>();
  const polling = usePolling(refreshInterval, async () => {
    logger.debug('refreshing messages wall');
    const polled = readPoll(await queryMessages(event, size, properties.messageOptions), size);
    // The updater form hands over the messages on show when the update is applied. Before the
    // first successful poll there are none, hence the default of an empty list.
    setMessages((shown = []) => {
      const all = onStillWall(shown, polled);
      // Shuffling comes before the cut, so with a count of 3 and 10 messages each of the 10 can
      // appear. After the cut, only the order of the first 3 would vary.
      return (properties.randomizeMessage ? shuffle(all) : all).slice(0, count);
    });
  });
  // The messages stay undefined until a poll succeeds, and until then LoadingState gets the status
  // and the retry function. A later failure leaves the last messages on show.
  return (
    <DynamicBloc {...props} className="messageboard">
      {sheet}
      <BlocTitle {...props} />
      {messages ? (
        <MessageBoard className={mode} messages={messages} renderMessage={renderMessage} />
      ) : (
        <div className={mode}>
          <LoadingState {...polling} />
        </div>
      )}
    </DynamicBloc>
  );
}
