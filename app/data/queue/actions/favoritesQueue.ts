/*
 * Adds or removes favourites of several kinds, with the kind given as a string. The kind selects a
 * local collection, which is changed and saved before the screens are notified, and it then
 * travels in the message to the API. The handlers name no syncs.
 */
import { personApi } from '#app/data/endpoints/personApi.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Collection, UserRepository } from '#app/types/database.ts';
import type { FavoriteEntity } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { notifyUserDataChanged, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

type FavoriteMessage = AppQueueMessage<'addtofavorites' | 'removefromfavorites'>;

/**
 * Maps a kind to its collection. Another kind of favourite needs an entry here before it can be
 * added or removed.
 */
function favoritesOf(data: UserRepository, entityKind: string): Collection<FavoriteEntity> {
  const collections: Record<string, Collection<FavoriteEntity>> = {
    Exhibitor: data.favoriteExhibitors,
    EventMessage: data.favoriteEventMessages,
    SessionMessage: data.favoriteSessionMessages,
  };
  const favorites = collections[entityKind];
  // Thrown before anything is written, so an unknown kind leaves no local change and returns no
  // message.
  if (!favorites) throw new Error(`There are no favourites of the kind ${entityKind}`);
  return favorites;
}

/**
 * The correlation id is built from both kind and id, and is the same for adding and removing. An
 * addition and a later removal of one entity are thus related.
 */
const message = (
  type: FavoriteMessage['type'],
  eventId: string,
  entityId: string,
  entityKind: string,
): FavoriteMessage => ({
  type,
  payload: { eventId, entityId, entityKind },
  correlationid: correlationIds.favorite(entityKind, entityId),
});

export async function addToFavorites(
  dispatch: AppDispatch,
  getState: GetState,
  entityId: string,
  entityKind: string,
) {
  const { eventId, data } = requireUser(getState);
  favoritesOf(data, entityKind).insert({ entityId, entityKind, personId: data.userId });
  await data.save();
  // Comes after the save, so a failed save announces nothing and returns no message.
  notifyUserDataChanged(dispatch);
  return message('addtofavorites', eventId, entityId, entityKind);
}

export async function removeFromFavorites(
  dispatch: AppDispatch,
  getState: GetState,
  entityId: string,
  entityKind: string,
) {
  const { eventId, data } = requireUser(getState);
  // Compares with `sameId` and removes whatever matches, so the action also works when nothing is
  // stored.
  favoritesOf(data, entityKind).removeWhere((favorite) => sameId(favorite.entityId, entityId));
  await data.save();
  notifyUserDataChanged(dispatch);
  return message('removefromfavorites', eventId, entityId, entityKind);
}

export const handlers = queueHandlers({
  addtofavorites: {
    send: (rm, { entityKind, entityId }) => personApi.addEntityToFavorite(rm, entityKind, entityId),
  },
  removefromfavorites: {
    send: (rm, { entityKind, entityId }) => personApi.removeEntityFromFavorite(rm, entityKind, entityId),
  },
});
