import { translate } from '#app/components/labels/texts.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { SignInCancelled, SignInWindowBlocked } from '#app/signin/signInWindow.ts';
import type { AppThunk } from '#app/types/state.ts';
import { corePort } from '../corePort.ts';
import { actions as userActions } from '../user/userService.ts';
import { actions } from './userMessages.ts';

export { userMessageReducer } from './userMessages.ts';
export { actions };

/** Asks a visitor to sign in or to register, and signs them in. */

const logger = getLogger('UI');

type PromptName = 'RequireLogin' | 'RequireRegistration';

const showPrompt =
  (name: PromptName, message: unknown, parentElt: Element | null | undefined): AppThunk =>
  (dispatch, getState) => {
    const { event, user } = getState();
    const props = { message, event, user, eventid: event.eventid };
    dispatch(actions.showMessage(corePort.get()[name], props, parentElt)).catch((error) =>
      logger.error(`the prompt ${name} failed`, error),
    );
  };

export const loginActions = {
  /** `message` is a text key; the prompt has one of its own. */
  notifyRequireLogin:
    (message?: unknown, parentElt?: Element | null): AppThunk =>
    (dispatch) => {
      if (!window.disableAuthenticatedFeatures) dispatch(showPrompt('RequireLogin', message, parentElt));
    },
  /**
   * Signs in and checks who it is. Whoever gives up or fails to sign in stays a visitor, which is no error of the
   * caller's. The hints (mail and names of a person) are accepted and not used.
   */
  showLogin:
    (onDone?: (() => void) | null, _hints?: unknown): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const oidcmgr = getState().event.requestManagers?.oidcmgr;
      if (!oidcmgr) throw new Error('no oidc mgr');
      try {
        await oidcmgr.signIn();
        await dispatch(userActions.checkCurrentUser());
      } catch (error) {
        logger.warn('the sign-in has not ended well', error);
        if (!(error instanceof SignInCancelled)) {
          const reason = error instanceof SignInWindowBlocked ? 'login.blocked' : 'error.dataload';
          renderToast(translate(getState().i18n, reason), 'error');
        }
      }
      onDone?.();
    },
};

export const registrationActions = {
  notifyRequireRegistration: (message?: unknown, parentElt?: Element | null): AppThunk =>
    showPrompt('RequireRegistration', message, parentElt),
};
