/*
 * Adds an exhibitor to the user's favourites or removes it, on this device first and on the server
 * later. Both actions change the local collection, announce the change, wait for the save and
 * return a queue message, which its handler turns into the matching API call. The two message
 * types share one correlation id per exhibitor.
 */
import { favoriteExhibitorApi } from '#app/data/endpoints/favoriteExhibitorApi.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { currentEventId, notifyUserDataChanged, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

type FavoriteMessage = AppQueueMessage<'addtofavoriteexhibitor' | 'removeexhibitorfromfavorites'>;

const message = (
  getState: GetState,
  type: FavoriteMessage['type'],
  exhibitorId: string,
): FavoriteMessage => ({
  type,
  payload: { eventId: currentEventId(getState), exhibitorId },
  correlationid: correlationIds.favoriteExhibitor(exhibitorId),
  about: getState().event.data?.exhibitors.findOne({ id: exhibitorId })?.name,
});

export async function addExhibitorToFavorites(
  dispatch: AppDispatch,
  getState: GetState,
  exhibitorId: string,
) {
  const { data } = requireUser(getState);
  const stored = data.favoriteExhibitors.findOne({ exhibitorId });
  // The order of the fields matters. A stored favourite overrides the defaults above it and so
  // keeps its own id and date, but `status` comes last and becomes 'Active' whatever was stored.
  data.favoriteExhibitors.upsert({
    id: exhibitorId,
    exhibitorId,
    lastUpdateDate: new Date().toISOString(),
    ...stored,
    status: 'Active',
  });
  notifyUserDataChanged(dispatch);
  // If the save fails, the action rejects and returns no message.
  await data.save();
  return message(getState, 'addtofavoriteexhibitor', exhibitorId);
}

export async function removeExhibitorFromFavorites(
  dispatch: AppDispatch,
  getState: GetState,
  exhibitorId: string,
) {
  const { data } = requireUser(getState);
  // Removing an exhibitor that isn't a favourite changes nothing here, but the message is still
  // returned.
  data.favoriteExhibitors.removeWhere((favorite) => sameId(favorite.exhibitorId, exhibitorId));
  notifyUserDataChanged(dispatch);
  await data.save();
  return message(getState, 'removeexhibitorfromfavorites', exhibitorId);
}

export const handlers = queueHandlers({
  addtofavoriteexhibitor: {
    send: (rm, { exhibitorId }) => favoriteExhibitorApi.addFavoriteExhibitor(rm, exhibitorId),
    flags: ['syncUser'],
  },
  removeexhibitorfromfavorites: {
    send: (rm, { exhibitorId }) => favoriteExhibitorApi.removeFavoriteExhibitor(rm, exhibitorId),
    flags: ['syncUser'],
  },
});
