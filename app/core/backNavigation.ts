import type { History } from 'history';
import { hasOpenPopover } from '#app/components/overlays/popoverStack.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppStore } from '#app/types/state.ts';
import { metadataActions } from './appMetaDataService.ts';
import { actions as messageActions } from './messages/userMessageService.ts';

/**
 * Handles the phone's back button: closes the topmost overlay, or else goes back in the history. It never exits the
 * app. Returns whether it went back.
 */
export function beforeBackNavigation(store: AppStore, history: History): boolean {
  getLogger('UI').info('check if back allowed');
  // Popovers handle the button themselves, topmost first and subject to their can-close handlers.
  if (hasOpenPopover()) return false;
  const { appMetaData, usermessage } = store.getState();
  if (appMetaData.showMenu) {
    store.dispatch(metadataActions.showMenu(false));
  } else if (appMetaData.showNotificationCenter) {
    store.dispatch(metadataActions.notifCenter(false));
  } else if (usermessage.currentMessage?.show) {
    store.dispatch(messageActions.hideMessage());
  } else if (usermessage.currentModal?.show) {
    store.dispatch(messageActions.hideModal());
  } else {
    history.back();
    return true;
  }
  return false;
}
