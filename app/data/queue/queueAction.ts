import { dataPort } from '#app/data/dataPort.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Person, UserDetail } from '#app/types/records.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { actionQueue } from './appActionQueue.ts';
import type { AppQueueMessage } from './queueMessages.ts';

/**
 * A queue action is what a view calls when a person changes something on the server: it is tracked, written into
 * the local data, so that every screen shows it at once, and queued for the server.
 */

type Written = AppQueueMessage | AppQueueMessage[] | undefined;

/** Writes the action into the local data and gives what the server must learn; nothing when there is nothing. */
export type LocalWrite<Args extends unknown[], Result extends Written> = (
  dispatch: AppDispatch,
  getState: GetState,
  ...args: Args
) => Promise<Result>;

type Tracked<Args extends unknown[]> = [category: string, action: string, label?: (...args: Args) => string];

/** The action's promise rejects, with nothing queued, when the local data can't be written. */
export function queueAction<Args extends unknown[], Result extends Written>(
  write: LocalWrite<Args, Result>,
  tracked?: Tracked<Args>,
): (...args: Args) => AppThunk<Promise<Result>> {
  return (...args) =>
    async (dispatch, getState) => {
      if (tracked) {
        const [category, action, label] = tracked;
        dispatch(dataPort.get().trackAction(category, action, label?.(...args)));
      }
      const written = await write(dispatch, getState, ...args);
      for (const message of [written ?? []].flat()) actionQueue.enqueue(message, dispatch, getState);
      return written;
    };
}

export function currentEventId(getState: GetState): string {
  const { eventid, detail } = getState().event;
  const eventId = eventid ?? detail?.id;
  if (!eventId) throw new Error('The action needs an open event');
  return eventId;
}

/** Who acts, in which event, with the database of their data there. */
export function actor(getState: GetState): { eventId: string; detail: UserDetail; data: UserRepository } {
  const { currentUser } = getState().user;
  if (!currentUser) throw new Error('The action needs a signed-in person');
  return { eventId: currentEventId(getState), detail: currentUser.detail, data: currentUser.data };
}

/** Views read the person's data again. */
export function announceChange(dispatch: AppDispatch): void {
  dispatch({ type: 'USER_DATACHANGED' });
}

/** How a record that was written on the device names its author. */
export const asAuthor = ({ id, firstname, lastname }: UserDetail): Person => ({
  id,
  firstname,
  lastname,
  photo: null,
});
