import type { ReactNode } from 'react';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { hasGuardedWork } from '#app/helpers/failedImports.ts';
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
  (name: PromptName, message: ReactNode, parentElt: Element | null | undefined): AppThunk =>
  (dispatch, getState) => {
    const { event, user } = getState();
    const props = { message, event, user, eventid: event.eventid };
    dispatch(actions.showMessage(corePort.get()[name], props, parentElt)).catch((error) =>
      logger.error(`the prompt ${name} failed`, error),
    );
  };

export const loginActions = {
  /** `message` is a text key that replaces the prompt's default text. */
  notifyRequireLogin:
    (message?: ReactNode, parentElt?: Element | null): AppThunk =>
    (dispatch) => {
      if (!window.disableAuthenticatedFeatures) dispatch(showPrompt('RequireLogin', message, parentElt));
    },
  /**
   * For when the servers refuse the user. Returns false if nothing is lost by signing them out, and otherwise asks them
   * to sign in again, unless they are a visitor.
   */
  askToSignInAgain: (): AppThunk<boolean> => (dispatch, getState) => {
    const { user, usermessage } = getState();
    if (!hasGuardedWork()) return false;
    if (user.currentUser && !usermessage.currentMessage?.show)
      dispatch(loginActions.notifyRequireLogin('login.expired'));
    return true;
  },
  /**
   * Signs in, then runs the user check. A cancelled or failed sign-in doesn't reject: the user stays a visitor. The
   * hints (e-mail and name) are accepted but unused.
   */
  showLogin:
    (onDone?: (() => void) | null, _hints?: unknown): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const oidcmgr = getState().event.requestManagers?.oidcmgr;
      if (!oidcmgr) throw new Error('no oidc mgr');
      try {
        await oidcmgr.signIn();
        await dispatch(userActions.checkCurrentUser());
        const { event, user } = getState();
        if (event.eventid && !user.currentUser) throw new Error('the signed-in person cannot be loaded');
      } catch (error) {
        logger.warn('the sign-in has not ended well', error);
        if (!(error instanceof SignInCancelled)) {
          const reason = error instanceof SignInWindowBlocked ? 'login.blocked' : 'error.dataload';
          renderToast(getI18nResource(getState()).translate(reason), 'error');
        }
      }
      onDone?.();
    },
};

export const registrationActions = {
  notifyRequireRegistration: (message?: ReactNode, parentElt?: Element | null): AppThunk =>
    showPrompt('RequireRegistration', message, parentElt),
};
