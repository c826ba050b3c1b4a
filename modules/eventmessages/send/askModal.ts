/*
 * Opens the modal for asking a question. `askModal` checks for a signed-in user and dispatches
 * either `askQuestion`, which shows the modal, or the sign-in prompt at the given element.
 */
import { actions as userMessageActions } from '#app/core/messages/userMessageService.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource, LanguageBag } from '#app/types/texts.ts';
import { promptSignIn } from '../eventmessageActions.ts';
import { ModalSendEventMessage, type SendModalOptions } from './ModalSendEventMessage.tsx';

export interface AskQuestionModalOptions extends SendModalOptions {
  title?: LanguageBag;
}

/**
 * Takes `title` out of the options, as it becomes the modal's heading; the rest are passed on as
 * props of `ModalSendEventMessage`.
 */
export const askQuestion =
  (i18n: I18nResource, { title, ...options }: AskQuestionModalOptions): AppThunk =>
  (dispatch) => {
    // A title can exist and still have no text for the current language. The translated default
    // then replaces it, so the heading is not blank.
    const hasOwnTitle = textIn(title, i18n.i18n.currentLanguageCode) !== '';
    const heading = (hasOwnTitle && title) || i18n.translate('askquestion');
    dispatch(userMessageActions.showModal(ModalSendEventMessage, heading, options, 'appmodal-askquestion'));
  };

/** Only a signed-in user gets the modal, even where visitors may post from the send bloc. */
export const askModal =
  (element: Element, i18n: I18nResource, options?: AskQuestionModalOptions | null): AppThunk =>
  (dispatch, getState) =>
    dispatch(
      getState().user.currentUser
        ? askQuestion(i18n, options ?? {})
        : promptSignIn(element, i18n, 'eventmessageactions.askmodal.requirelogin'),
    );
