import { actions as userActions } from '#app/core/user/userService.ts';
import { fetchOwnRecord } from '#app/data/endpoints/ownRecord.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { requireUser } from '#app/data/queue/queueAction.ts';
import { withLocalChanges } from '#app/data/sync/fetchCurrentUser.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { mergeChanges, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';

/**
 * Posts the fields that were changed from `before`, then stores the server's version of the user's record. It needs the
 * network. A whole record would undo what the user has changed on another device, and could give a consent again that
 * they have withdrawn.
 */
export const saveProfile =
  (changes: OpenRecord, before: OpenRecord): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { event, i18n } = getState();
    const managers = event.requestManagers;
    if (!managers) throw new Error('no event to save the profile in');
    const { eventId, data } = requireUser(getState);
    const save = () =>
      saveOver(
        async () => valuesOf(changes, await fetchOwnRecord(managers, i18n)),
        (latest) => mergeChanges<OpenRecord>(before, changes, latest),
        (changed) => personApi.saveDetails(managers, JSON.stringify(changed)),
      );
    const saved = await withLocalChanges(eventId, getState, save);
    const user = getState().user.currentUser;
    if (user?.data !== data) return;
    await dispatch(userActions.updateCurrentUser({ ...user.detail, ...changes, ...saved } as UserDetail));
  };
