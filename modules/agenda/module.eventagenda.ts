/*
 * Importing this module registers the "eventagenda" bloc, pairing its component with its
 * `datainit`.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocEventAgenda } from './programme/BlocEventAgenda.tsx';
import { blocEventAgendaData } from './programme/blocEventAgendaData.ts';

registerBloc('eventagenda', { component: BlocEventAgenda, datainit: blocEventAgendaData });
