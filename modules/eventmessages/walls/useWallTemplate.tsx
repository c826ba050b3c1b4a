/*
 * Prepares what both kinds of wall need to draw messages with a bloc's item template: its style
 * sheet as an element, and a render function. The caller must place the sheet itself and call
 * renderMessage for each message.
 */
import { useMemo } from 'react';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { EventMessage } from '#app/types/records.ts';

const plainMessage = { type: 'div', blocs: [{ type: 'EventMessageText' }] };

/** The style sheet of a wall's item template, and a function that renders a message with it. */
export function useWallTemplate(props: BlocContentProps) {
  const { event, template, bloctemplate, datacontext, page, theme, user, i18n, urlservice } = props;
  // The plain message replaces a node that is undefined. The lookup is repeated when the event's
  // data or the template changes, not at each poll.
  const { node = plainMessage, customCSS } = useMemo(
    () => getItemNode(getBlocTemplate(event.data, template)),
    [event.data, template],
  );
  return {
    sheet: <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />,
    // This sets profileImage on the message object itself, and ??= keeps a value that is already
    // there.
    renderMessage(message: EventMessage, className: string) {
      // Wall templates bind the author's photo under this name.
      message.profileImage ??= message.person?.photo;
      return (
        <ItemTemplate
          key={message.id}
          {...{ className, datacontext, page, theme, i18n, urlservice }}
          template={node}
          data={message}
          user={user.currentUser}
        />
      );
    },
  };
}
