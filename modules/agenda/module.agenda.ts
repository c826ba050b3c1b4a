/*
 * Importing this module registers two list blocs as a side effect, "agenda" on the older kind of
 * list and "myagenda" on the other, and it also exports the agenda page class and two session
 * helpers.
 */
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { agendaList, myAgendaList } from './myagenda/agendaLists.tsx';

registerBloc('agenda', createOlderListBloc(agendaList));
registerBloc('myagenda', createListBloc(myAgendaList));

export const AgendaPage = getPageClass('agenda', 'agendapage', { entitykind: 'Session' });

export { filterSessions, sortSessionsByDate } from '#modules/content/shared/sessionHelpers.ts';
