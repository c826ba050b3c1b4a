// Registers the items' parts with the list, so that items don't grow after their first render.
import '../teasers/module.commonteasers.ts';
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { exhibitorsList } from './exhibitorsList.ts';

export { AllExhibitorsPage } from './exhibitorsList.ts';

registerBloc('exhibitorslist', createListBloc(exhibitorsList));
