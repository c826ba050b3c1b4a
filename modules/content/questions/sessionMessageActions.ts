/*
 * Holds the actions for asking a question and for liking one. A question goes into the queue,
 * while both likes go through `changeLike` with a step of 1 or -1.
 */
import { loginActions } from '#app/core/messages/userMessageService.ts';
import type { SessionMessage } from '#app/data/endpoints/sessionMessageApi.ts';
import { sessionMessageActions as queued } from '#app/data/queue/actions/sessionMessageQueue.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';
import { askErrorCodes, changeLike } from '../shared/messageActions.ts';

/**
 * A like is a record in the user's own data that points to the message. Without a user the answer
 * is false.
 */
export const isLiked = (user: CurrentUser | null, { id }: SessionMessage): boolean =>
  Boolean(user?.data.favoriteSessionMessages.findOne({ entityId: id }));

const likeAction = (step: 1 | -1, promptTextKey: string) => (anchor: Element, message: SessionMessage) =>
  changeLike('SessionMessage', message, step, loginActions.notifyRequireLogin(promptTextKey, anchor));

export const sessionMessageActions = {
  /** Resolves once the question is queued. Rejects with an `AskFailure`. */
  ask:
    (anchor: Element, sessionId: string, text: string): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { event, user } = getState();
      // A signed-out user may ask only if the event's configuration allows it. The separate code
      // lets the form stay silent after the prompt.
      if (!user.currentUser && !event.detail?.configuration?.companion?.sessionMessages?.allowAnonymous) {
        dispatch(loginActions.notifyRequireLogin('sessionmessageactions.ask.requirelogin', anchor));
        return Promise.reject({ code: askErrorCodes.signInRequired, detail: 'no user data initialized' });
      }
      // Wraps the queue's error, so that callers can tell the two failures apart by `code`.
      await dispatch(queued.sendSessionMessage(sessionId, new Date(), text)).catch((detail) =>
        Promise.reject({ code: askErrorCodes.notQueued, detail }),
      );
    },
  like: likeAction(1, 'sessionmessageactions.like.requirelogin'),
  unlike: likeAction(-1, 'sessionmessageactions.unlike.requirelogin'),
};
