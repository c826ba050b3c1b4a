import { ActionQueue } from './actionQueue.ts';

/** The app's single queue. `actionQueueService` registers its handlers. */
export const actionQueue = new ActionQueue();

actionQueue.getUserId = ({ user }) => user.currentUser?.detail?.id ?? 'anonymous';
