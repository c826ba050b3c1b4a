import { ActionQueue } from './actionQueue.ts';

/** The app's single queue. `queueRuns.ts` registers its handlers, and is loaded on demand. */
export const actionQueue = new ActionQueue();

actionQueue.getUserId = ({ user }) => user.currentUser?.detail?.id ?? 'anonymous';
