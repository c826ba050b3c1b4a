/*
 * Builds a thunk that loads the networking feature, then dispatches the chosen modal action with
 * the caller's arguments.
 */
import { showLoadFailure } from '#app/components/overlays/failures.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { loadNetworking } from '#modules/content/shared/otherFeatures.ts';

/**
 * These double as keys of `networkingActions`, so they must match its members.
 */
type ModalName = 'showMeetingDetail' | 'showMeetingFeedback';
type ModalArguments = [texts: I18nResource, meeting: Meeting, datacontext: PageDataContext | undefined];

/** Opens a modal of the networking feature, which is loaded on demand. */
export const openMeetingModal =
  (name: ModalName, ...args: ModalArguments): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // A failed load ends here: it is logged and shown to the user, and the returned promise still
    // resolves, so callers cannot detect the failure by catching.
    try {
      const { networkingActions } = await loadNetworking();
      dispatch(networkingActions[name](...args));
    } catch (error) {
      getLogger('UI').error(`${name} failed`, error);
      showLoadFailure(getI18nResource(getState()));
    }
  };
