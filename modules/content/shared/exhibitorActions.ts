/*
 * Switches an exhibitor's favorite state and sends requests for a meeting with one. A meeting
 * request passes the attendee check, loads the networking feature on demand and opens its form,
 * which receives a function that posts the answer. That function also knows how to find the
 * request among the user's meetings, so one whose response was lost can be recognised.
 */
import { showLoadFailure } from '#app/components/overlays/failures.ts';
import { postToFrontApi } from '#app/data/endpoints/endpoints.ts';
import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { favoriteActions } from '#app/data/queue/favoriteActions.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { createOnce } from '#app/helpers/async/createOnce.ts';
import type { Meeting } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { MeetingRequestResult } from '#modules/networking/shared/networkingActions.ts';
import { loadNetworking } from './otherFeatures.ts';
import { requireAttendee } from './requireAttendee.ts';

/**
 * A record alone is not enough: one with a status other than 'Active' counts as no favorite.
 */
export const isFavoriteExhibitor = (user: CurrentUser | null | undefined, exhibitorId: string): boolean =>
  user?.data.favoriteExhibitors.findOne({ exhibitorId })?.status === 'Active';

/**
 * The fields that tell one request from another. `wishOf` joins them in order, so location "A4",
 * kind "demo" and one slot give "A4,demo," and the start in milliseconds. Parsing makes "09:00:00"
 * and "09:00:00.000" equal, and a missing location equals an empty one.
 */
type Wish = Pick<MeetingRequestResult, 'location' | 'meetingKind' | 'timeslots'>;

/** What is asked for, however the platform writes the request. */
const wishOf = ({ location, meetingKind, timeslots }: Wish): string =>
  [location || '', meetingKind, ...timeslots.map(({ startDate }) => Date.parse(startDate))].join();

function isRequestFor(wish: Wish, request: Meeting['request']): boolean {
  try {
    // `Object(null)` is an empty object, so a missing request leaves `payload` undefined and
    // `wishOf` throws. Like invalid JSON, that ends in the `catch` as no match.
    const { payload } = typeof request === 'string' ? JSON.parse(request) : Object(request);
    return wishOf(payload) === wishOf(wish);
  } catch {
    return false;
  }
}

/** Returns the function that sends the request for a meeting with an exhibitor. It may be called again after a failure. */
function meetingRequestSender(rm: RequestManagers, exhibitorId: string) {
  // Created once per sender, outside the returned function, so that a repeated call goes through
  // the same `create`.
  const create = createOnce();
  return ({ message: title, ...answer }: MeetingRequestResult) => {
    const { meetingKind, exhibitorAccountId, capacity, location, timeslots } = answer;
    // The server expects JSON text inside the JSON body.
    const request = JSON.stringify({
      type: 'meetingrequest',
      payload: { capacity, meetingKind, location, timeslots },
    });
    const body = { title, exhibitorId, kind: meetingKind, exhibitorAccountId, request };
    return create<unknown>(
      () => postToFrontApi(rm, 'meeting/exhibitor', body),
      async () =>
        (await meetingApi.me(rm))?.find(
          (known) => known.title === title && isRequestFor(answer, known.request),
        ),
    );
  };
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
        // Without request managers `send` is falsy, and the form is still opened.
        const send = requestManagers && meetingRequestSender(requestManagers, exhibitorId);
        // The `await` keeps a rejection inside the `try`. With a plain `return` it would skip the
        // message below.
        return await dispatch(
          networkingActions.showMeetingRequest(i18nresource, null, exhibitorId, true, send),
        );
      } catch (error) {
        showLoadFailure(getI18nResource(getState()));
        throw error;
      }
    },
};
