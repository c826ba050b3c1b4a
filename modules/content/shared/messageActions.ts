import { favoriteActions } from '#app/data/queue/favoriteActions.ts';
import type { AppThunk } from '#app/types/state.ts';

/** What the questions of a session and the messages of an event have in common. */

export const askErrorCodes = { signInRequired: 1, notQueued: 2 } as const;

export interface AskFailure {
  code: number;
  detail: unknown;
}

interface LikedMessage {
  id: string;
  likes?: number | null;
}

/** Adds or removes the user's like. A visitor gets `promptSignIn` instead. */
export const changeLike =
  (
    kind: 'SessionMessage' | 'EventMessage',
    message: LikedMessage,
    step: 1 | -1,
    promptSignIn: AppThunk,
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!getState().user.currentUser) return dispatch(promptSignIn);
    // The count and the user's database both change before the first await, so a double click cannot count twice.
    message.likes = Math.max(0, (message.likes ?? 0) + step);
    const queue = step > 0 ? favoriteActions.addToFavorites : favoriteActions.removeFromFavorites;
    await dispatch(queue(message.id, kind));
  };
