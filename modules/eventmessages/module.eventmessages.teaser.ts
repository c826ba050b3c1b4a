/*
 * Importing this module registers the message teaser, the inline send form and the parts that item
 * templates use to show a message. The registrations are side effects of the import, so they must
 * run before a page with these types renders.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { EventMessageItemAction } from './item/EventMessageItemAction.tsx';
import { EventMessageText } from './item/EventMessageText.tsx';
import { BlocSendEventMessage } from './send/BlocSendEventMessage.tsx';
import { BlocTeaserEventMessages, blocTeaserEventMessagesData } from './teaser/BlocTeaserEventMessages.tsx';

registerBloc('teasereventmessages', {
  component: BlocTeaserEventMessages,
  datainit: blocTeaserEventMessagesData,
});
registerBloc('sendeventmessage', { component: BlocSendEventMessage });

registerItemTemplatePart('EventMessageText', EventMessageText);
registerItemTemplatePart('EventMessageItemAction', EventMessageItemAction);
// The same component under a second name, so both names must keep working in templates.
registerItemTemplatePart('entityactions.eventmessage', EventMessageItemAction);
