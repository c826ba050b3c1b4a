/*
 * Builds the thunks for posting, liking and unliking messages. Posting checks the user and the
 * event's configuration, then hands the message to the queue; likes go through the shared
 * `changeLike`. When sign-in is needed, `promptSignIn` makes the prompt that is shown at the
 * clicked element.
 */
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { eventMessageActions as queued } from '#app/data/queue/actions/eventMessageActions.ts';
import type { EventMessage, OpenRecord } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { askErrorCodes, changeLike } from '#modules/content/shared/messageActions.ts';

/** Shows the sign-in prompt at the clicked element. */
export const promptSignIn = (element: Element, i18n: I18nResource, textKey: string) =>
  loginActions.notifyRequireLogin(i18n.translate(textKey), element);

/**
 * The prompt is only created here, not dispatched; `changeLike` receives it along with the step of
 * 1 or -1.
 */
const likeAction =
  (step: 1 | -1, promptTextKey: string) => (element: Element, i18n: I18nResource, message: EventMessage) =>
    changeLike('EventMessage', message, step, promptSignIn(element, i18n, promptTextKey));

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
      // Any missing part of the configuration counts as not allowing anonymous posts.
      if (!user.currentUser && !event.detail?.configuration?.companion?.eventMessages?.allowAnonymous) {
        dispatch(promptSignIn(element, i18n, 'eventmessageactions.ask.requirelogin'));
        // Rejects as well as prompting, so the caller does not take the message for posted and can
        // tell this case from a failed queue by its code.
        return Promise.reject({ code: askErrorCodes.signInRequired, detail: 'no user data initialized' });
      }
      await dispatch(queued.sendEventMessage(text, picture, null, additionalProperties)).catch((detail) =>
        Promise.reject({ code: askErrorCodes.notQueued, detail }),
      );
    },
  like: likeAction(1, 'eventmessageactions.like.requirelogin'),
  unlike: likeAction(-1, 'eventmessageactions.unlike.requirelogin'),
};
