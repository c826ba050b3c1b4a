import { loginActions } from '#app/core/messages/userMessageService.ts';
import type { SessionMessage } from '#app/data/endpoints/sessionMessageApi.ts';
import { actions as favorites } from '#app/data/queue/actionQueueService.ts';
import { sessionMessageActions as queued } from '#app/data/queue/actions/sessionMessageQueue.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';

export const askErrorCodes = { signInRequired: 1, notQueued: 2 } as const;

export interface AskFailure {
  code: number;
  detail: unknown;
}

export const isLiked = (user: CurrentUser | null, { id }: SessionMessage): boolean =>
  Boolean(user?.data.favoriteSessionMessages.findOne({ entityId: id }));

const changeLike =
  (step: 1 | -1, promptTextKey: string, queue: typeof favorites.addToFavorites) =>
  (anchor: Element, message: SessionMessage): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!getState().user.currentUser) return dispatch(loginActions.notifyRequireLogin(promptTextKey, anchor));
    // The count and the user's database both change before the first await, so a double click cannot count twice.
    message.likes = Math.max(0, (message.likes ?? 0) + step);
    await dispatch(queue(message.id, 'SessionMessage'));
  };

export const sessionMessageActions = {
  /** Resolves once the question is queued. Rejects with an `AskFailure`. */
  ask:
    (anchor: Element, sessionId: string, text: string): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { event, user } = getState();
      if (!user.currentUser && !event.detail?.configuration?.companion?.sessionMessages?.allowAnonymous) {
        dispatch(loginActions.notifyRequireLogin('sessionmessageactions.ask.requirelogin', anchor));
        return Promise.reject({ code: askErrorCodes.signInRequired, detail: 'no user data initialized' });
      }
      await dispatch(queued.sendSessionMessage(sessionId, new Date(), text)).catch((detail) =>
        Promise.reject({ code: askErrorCodes.notQueued, detail }),
      );
    },
  like: changeLike(1, 'sessionmessageactions.like.requirelogin', favorites.addToFavorites),
  unlike: changeLike(-1, 'sessionmessageactions.unlike.requirelogin', favorites.removeFromFavorites),
};
