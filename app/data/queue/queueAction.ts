import { renderToast } from '#app/components/overlays/renderToast.ts';
import { dataPort } from '#app/data/dataPort.ts';
import { StorageFullError } from '#app/data/storage/browserDatabaseAdapter.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Person, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { actionQueue } from './appActionQueue.ts';
import type { AppQueueMessage } from './queueMessages.ts';
import { whileQueuing } from './unsentActions.ts';

/**
 * A queue action is a thunk for a user change that must reach the server. It tracks the change, applies it
 * optimistically to the local data, and queues it for sending.
 */

type MessagesToQueue = AppQueueMessage | AppQueueMessage[] | undefined;

/** Applies the action to the local data and returns the messages to queue, if any. */
export type LocalWrite<Args extends unknown[], Result extends MessagesToQueue> = (
  dispatch: AppDispatch,
  getState: GetState,
  ...args: Args
) => Promise<Result>;

type Tracking<Args extends unknown[]> = [category: string, action: string, label?: (...args: Args) => string];

/**
 * The action resolves once its messages are stored. It rejects if the local write fails or a message cannot be
 * stored; when the cause is a full device, the user has been told.
 */
export function queueAction<Args extends unknown[], Result extends MessagesToQueue>(
  write: LocalWrite<Args, Result>,
  tracking?: Tracking<Args>,
): (...args: Args) => AppThunk<Promise<Result>> {
  return (...args) =>
    async (dispatch, getState) => {
      if (tracking) {
        const [category, action, label] = tracking;
        dispatch(dataPort.get().trackAction(category, action, label?.(...args)));
      }
      try {
        return await whileQueuing(async () => {
          const messages = await write(dispatch, getState, ...args);
          for (const message of [messages ?? []].flat())
            await actionQueue.enqueue(message, dispatch, getState);
          return messages;
        });
      } catch (error) {
        if (error instanceof StorageFullError) {
          renderToast(getI18nResource(getState()).translate('error.storagefull'), 'error');
          // Reverts the optimistic update.
          dispatch(dataPort.get().syncCurrentUser(true));
        }
        throw error;
      }
    };
}

export function currentEventId(getState: GetState): string {
  const { eventid, detail } = getState().event;
  const eventId = eventid ?? detail?.id;
  if (!eventId) throw new Error('The action needs an open event');
  return eventId;
}

export function requireRequestManagers(getState: GetState): RequestManagers {
  const { requestManagers } = getState().event;
  if (!requestManagers) throw new Error('The action needs an open event');
  return requestManagers;
}

/**
 * Returns the current event's id with the signed-in user's record and database. Throws if there is no user.
 */
export function requireUser(getState: GetState): {
  eventId: string;
  detail: UserDetail;
  data: UserRepository;
} {
  const { currentUser } = getState().user;
  if (!currentUser) throw new Error('The action needs a signed-in user');
  return { eventId: currentEventId(getState), detail: currentUser.detail, data: currentUser.data };
}

/** Makes views read the user's data again. */
export function notifyUserDataChanged(dispatch: AppDispatch): void {
  dispatch({ type: 'USER_DATACHANGED' });
}

/** The author field of a record created locally. */
export const asAuthor = ({ id, firstname, lastname }: UserDetail): Person => ({
  id,
  firstname,
  lastname,
  photo: null,
});
