import { postToFrontApi } from '#app/data/endpoints/endpoints.ts';
import { favoriteActions } from '#app/data/queue/favoriteActions.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { MeetingRequestResult } from '#modules/networking/shared/networkingActions.ts';
import { loadNetworking } from './otherFeatures.ts';
import { reportFailure } from './reportFailure.ts';
import { requireAttendee } from './requireAttendee.ts';

export const isFavoriteExhibitor = (user: CurrentUser | null | undefined, exhibitorId: string): boolean =>
  user?.data.favoriteExhibitors.findOne({ exhibitorId })?.status === 'Active';

/** The server expects `request` as JSON text inside the JSON body. */
function requestExhibitorMeeting(rm: RequestManagers, exhibitorId: string, answer: MeetingRequestResult) {
  const { message, meetingKind, exhibitorAccountId, capacity, location, timeslots } = answer;
  return postToFrontApi<unknown>(rm, 'meeting/exhibitor', {
    title: message,
    exhibitorId,
    kind: meetingKind,
    exhibitorAccountId,
    request: JSON.stringify({
      type: 'meetingrequest',
      payload: { capacity, meetingKind, location, timeslots },
    }),
  });
}

/** Both actions resolve with true when they only prompt the user to sign in or register. */
export const exhibitorActions = {
  toggleFavorite:
    (exhibitorId: string, anchor: Element | null): AppThunk<Promise<unknown>> =>
    (dispatch, getState) =>
      isFavoriteExhibitor(getState().user.currentUser, exhibitorId)
        ? dispatch(favoriteActions.removeExhibitorFromFavorites(exhibitorId))
        : dispatch(favoriteActions.addExhibitorToFavorites(exhibitorId, anchor)),

  requestMeeting:
    (exhibitorId: string, i18nresource: I18nResource, anchor: Element | null): AppThunk<Promise<unknown>> =>
    async (dispatch, getState) => {
      if (!dispatch(requireAttendee('attendeetoexhibitormeeting', anchor))) return true;
      const { requestManagers } = getState().event;
      try {
        const { networkingActions } = await loadNetworking();
        const answer = await dispatch(
          networkingActions.showMeetingRequest(i18nresource, null, exhibitorId, true),
        );
        return answer && requestManagers
          ? await requestExhibitorMeeting(requestManagers, exhibitorId, answer)
          : undefined;
      } catch (error) {
        // The form has closed by now: without a message, the user would believe the request was sent.
        reportFailure(getState());
        throw error;
      }
    },
};
