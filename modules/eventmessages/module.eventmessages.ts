/*
 * Importing this registers the messages list bloc, with `urlMode` set on a copy.
 */
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { eventMessagesList } from './lists/eventMessagesList.tsx';

registerBloc('eventmessageslist', createListBloc({ ...eventMessagesList, urlMode: 'keepOthers' }));
