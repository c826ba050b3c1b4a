import './BlocEventMessagesBoard.css';
import { useState } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { SortAndFilterItems } from '#app/pages/items/SortAndFilterItems.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { EventMessage } from '#app/types/records.ts';
import { mayBeShown, queryMessages } from '../publishedMessages.ts';
import { MessageBoard } from './MessageBoard.tsx';
import { usePolling } from './usePolling.ts';
import { useWallTemplate } from './useWallTemplate.tsx';
import { type MessageBoardSettings, readBoardSettings } from './wallSettings.ts';

const logger = getLogger('UI');

/** A still wall: one message or a few, replaced as a whole at each refresh. */
export function BlocEventMessagesBoard(props: BlocContentProps<MessageBoardSettings>) {
  const { event, user, i18n } = props;
  const properties = props.template.properties ?? {};
  const { mode, count, size, refreshInterval } = readBoardSettings(properties);
  const { sheet, renderMessage } = useWallTemplate(props);
  const [messages, setMessages] = useState<EventMessage[]>();
  const polling = usePolling(refreshInterval, async () => {
    logger.debug('refreshing messages wall');
    const published = (await queryMessages(event, size, properties.messageOptions)).filter(mayBeShown);
    setMessages(SortAndFilterItems(user, i18n, published, { maxItems: count }, properties.randomizeMessage));
  });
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
