import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocEventMessagesBoard } from './walls/BlocEventMessagesBoard.tsx';
import { BlocEventMessagesWall } from './walls/BlocEventMessagesWall.tsx';

registerBloc('eventmessageswall', { component: BlocEventMessagesWall });
// Stored templates know the board by this type.
registerBloc('eventmessageswallmaple', { component: BlocEventMessagesBoard });
