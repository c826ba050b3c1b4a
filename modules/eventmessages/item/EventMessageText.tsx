/*
 * Renders a message's text as the HTML that `getMessageHtml` builds. Without data the element
 * stays empty, because `getMessageHtml` destructures its argument and would throw on undefined.
 */
import './EventMessageText.css';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { EventMessage } from '#app/types/records.ts';
import { getMessageHtml } from './messageHtml.ts';

export function EventMessageText({ data }: Pick<ItemTemplateProps, 'data'>) {
  return (
    <div
      className="eventmessagetext message-content"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: `getMessageHtml` sanitises the text and escapes the rest
      dangerouslySetInnerHTML={{ __html: data ? getMessageHtml(data as EventMessage) : '' }}
    />
  );
}
