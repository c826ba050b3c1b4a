import { ActionQueue } from './actionQueue.ts';

/** The app's one queue; `actionQueueService` gives it its handlers. */
export const actionQueue = new ActionQueue();

actionQueue.getUserId = ({ user }) => user.currentUser?.detail?.id ?? 'anonymous';
