/*
 * Connects a page bloc to the moving wall: it reads the settings, takes the rendering of a message
 * from useWallTemplate, and gives MessageWallFromSource a datasource to call at each poll. Every
 * call sends a new query and passes the answer through inWallOrder with the same options.
 */
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { queryMessages } from '../publishedMessages.ts';
import { MessageWallFromSource } from './MessageWallFromSource.tsx';
import { useWallTemplate } from './useWallTemplate.tsx';
import { inWallOrder } from './wallMessages.ts';
import { type MessageWallSettings, readWallSettings } from './wallSettings.ts';

/** The moving wall of columns, for a big screen that nobody operates. */
export function BlocEventMessagesWall(props: BlocContentProps<MessageWallSettings>) {
  const properties = props.template.properties ?? {};
  const settings = readWallSettings(properties);
  const { sheet, renderMessage } = useWallTemplate(props);
  return (
    <DynamicBloc {...props}>
      {sheet}
      <BlocTitle {...props} />
      <MessageWallFromSource
        {...settings}
        className="bloc-content"
        datasource={async () => {
          const { messageOptions } = properties;
          // The same settings.size also reaches the wall through the spread settings, so the
          // request and the reading of its response work with one limit.
          return inWallOrder(await queryMessages(props.event, settings.size, messageOptions), messageOptions);
        }}
        renderMessage={(message) => renderMessage(message, 'eventmessage card')}
      />
    </DynamicBloc>
  );
}
