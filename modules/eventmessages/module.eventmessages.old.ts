/*
 * Importing this module registers the shared messages list as an older-style bloc.
 */
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { eventMessagesList } from './lists/eventMessagesList.tsx';

registerBloc('alleventmessages', createOlderListBloc(eventMessagesList));
