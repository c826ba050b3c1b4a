/*
 * Registers the 'speakerslist' bloc from the newer list feature and re-exports the page class.
 */
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { speakersList } from './speakersList.ts';

export { AllSpeakersPage } from './speakersList.ts';

registerBloc('speakerslist', createListBloc(speakersList));
