import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocTeaserEvents } from './BlocTeaserEvents.tsx';
import { blocTeaserEventsData } from './blocTeaserEventsData.ts';

/** The root website: a customer's own pages, which lead to their events. */

export { RootWebsiteShell } from './RootWebsiteShell.tsx';

/** Only events can be previewed. */
export const PreviewWebsiteShell = null;

registerBloc('teaserevents', { component: BlocTeaserEvents, datainit: blocTeaserEventsData });
