import { loginActions } from '#app/core/messages/userMessageService.ts';
import { actions as favorites } from '#app/data/queue/actionQueueService.ts';
import { eventMessageActions as queued } from '#app/data/queue/actions/eventMessageActions.ts';
import type { EventMessage, OpenRecord } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';

export const askErrorCodes = { signInRequired: 1, notQueued: 2 } as const;

export interface AskFailure {
  code: number;
  detail: unknown;
}

/** Shows the sign-in prompt at the clicked element. */
export const promptSignIn = (element: Element, i18n: I18nResource, textKey: string) =>
  loginActions.notifyRequireLogin(i18n.translate(textKey), element);

const changeLike =
  (step: 1 | -1, promptTextKey: string, queue: typeof favorites.addToFavorites) =>
  (element: Element, i18n: I18nResource, message: EventMessage): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!getState().user.currentUser) return dispatch(promptSignIn(element, i18n, promptTextKey));
    // The count and the user's database both change before the first await, so a double click cannot count twice.
    message.likes = (message.likes ?? 0) + step;
    await dispatch(queue(message.id, 'EventMessage'));
  };

export const eventmessageActions = {
  /** Resolves once the message is queued. Rejects with an `AskFailure`. */
  ask:
    (
      element: Element,
      i18n: I18nResource,
      text: string,
      picture: unknown,
      additionalProperties?: OpenRecord | null,
    ): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { event, user } = getState();
      if (!user.currentUser && !event.detail?.configuration?.companion?.eventMessages?.allowAnonymous) {
        dispatch(promptSignIn(element, i18n, 'eventmessageactions.ask.requirelogin'));
        return Promise.reject({ code: askErrorCodes.signInRequired, detail: 'no user data initialized' });
      }
      await dispatch(queued.sendEventMessage(text, picture, null, additionalProperties)).catch((detail) =>
        Promise.reject({ code: askErrorCodes.notQueued, detail }),
      );
    },
  like: changeLike(1, 'eventmessageactions.like.requirelogin', favorites.addToFavorites),
  unlike: changeLike(-1, 'eventmessageactions.unlike.requirelogin', favorites.removeFromFavorites),
};
