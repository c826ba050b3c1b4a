import { corePort } from '#app/core/corePort.ts';
import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import { getEventPage } from '#app/data/storage/templateGetters.ts';
import { until } from '#app/helpers/utils.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actions as messageActions } from '../messages/userMessages.ts';

/** Shows the networking opt-in to an eligible user who hasn't decided yet. */
export const offerNetworking = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { event, user } = getState();
  const person = user.currentUser?.detail;
  const networking = event.detail?.configuration?.networking;
  const isUndecided = person?.isRegistered && person.allowNetworking == null;
  if (!isUndecided || !networking?.useOnboarding || !checkIfNetworkingAllowed(networking, person, false)) {
    return;
  }
  const networkingtemplate = getEventPage(event.data, 'me');
  if (!networkingtemplate) return;
  const OnBoarding = await dispatch(corePort.get().loadOnBoarding());
  if (getState().event.eventid !== event.eventid) return;
  const { currentModal } = getState().usermessage;
  if (currentModal?.show) {
    // An event that is left and opened again while the modal loads offers it twice.
    if (currentModal.component === OnBoarding) return;
    // It would replace the open modal. The user may decide meanwhile.
    await new Promise<void>((resolve) => until(() => !getState().usermessage.currentModal?.show, resolve));
    return dispatch(offerNetworking());
  }
  await dispatch(
    messageActions.showModal(OnBoarding, '', { networkingtemplate }, 'usernetworkingonboardingmodal'),
  );
};
