/*
 * Registers the 'allspeakers' bloc from the older list feature and re-exports the page class.
 */
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { olderSpeakersList } from './speakersList.ts';

export { AllSpeakersPage } from './speakersList.ts';

registerBloc('allspeakers', createOlderListBloc(olderSpeakersList));
