import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocTeaserEvents } from './BlocTeaserEvents.tsx';
import { blocTeaserEventsData } from './blocTeaserEventsData.ts';

/** A customer's website around their events. */

export { RootWebsiteShell } from './RootWebsiteShell.tsx';

/** Only events can be previewed. */
export const PreviewWebsiteShell = null;

registerBloc('teaserevents', { component: BlocTeaserEvents, datainit: blocTeaserEventsData });
