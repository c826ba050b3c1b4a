import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocSendSessionMessage } from '../questions/BlocSendSessionMessage.tsx';
import { BlocTeaserSessionMessages } from '../questions/BlocTeaserSessionMessages.tsx';
import { teaserData } from '../teasers/EntityTeaser.tsx';
import { BlocRecommendedSessions } from './BlocRecommendedSessions.tsx';

/** Registers the blocs that serve the page of one session. */
export function registerSessionPageBlocs(): void {
  registerBloc('recommendedsessions', { component: BlocRecommendedSessions, datainit: teaserData });
  registerBloc('teasersessionmessages', { component: BlocTeaserSessionMessages, datainit: teaserData });
  registerBloc('sendsessionmessage', { component: BlocSendSessionMessage });
}
