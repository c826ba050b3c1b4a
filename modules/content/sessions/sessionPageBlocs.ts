/*
 * Connects the blocs of a session's page to their components, at the moment the function is called
 * and not on import.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { itemTemplateData } from '#app/pages/itemTemplateData.ts';
import { BlocSendSessionMessage } from '../questions/BlocSendSessionMessage.tsx';
import { BlocTeaserSessionMessages } from '../questions/BlocTeaserSessionMessages.tsx';
import { BlocRecommendedSessions } from './BlocRecommendedSessions.tsx';

/** Registers the blocs that serve the page of one session. */
export function registerSessionPageBlocs(): void {
  registerBloc('recommendedsessions', { component: BlocRecommendedSessions, datainit: itemTemplateData });
  registerBloc('teasersessionmessages', { component: BlocTeaserSessionMessages, datainit: itemTemplateData });
  // Registered without datainit, unlike the two blocs above, which get itemTemplateData.
  registerBloc('sendsessionmessage', { component: BlocSendSessionMessage });
}
