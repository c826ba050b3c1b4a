import { dataPort } from '#app/data/dataPort.ts';
import type { AppThunk } from '#app/types/state.ts';
import * as favoriteExhibitors from './actions/favoriteExhibitorQueue.ts';
import * as favorites from './actions/favoritesQueue.ts';
import { queueAction } from './queueAction.ts';

/**
 * Prompts an anonymous user to sign in, and an unregistered user to register, instead of adding the
 * favourite.
 */
const addExhibitorToFavorites =
  (exhibitorId: string, parentElt?: Element | null): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const { currentUser } = getState().user;
    const services = dataPort.get();
    if (!currentUser) {
      dispatch(services.notifyRequireLogin('exhibitorfavorite.requirelogin', parentElt));
      return true;
    }
    if (!currentUser.detail.id || !currentUser.detail.isRegistered) {
      dispatch(services.notifyRequireRegistration('exhibitorfavorite.requireregistration', parentElt));
      return true;
    }
    return dispatch(addFavoriteExhibitor(exhibitorId));
  };

const addFavoriteExhibitor = queueAction(favoriteExhibitors.addExhibitorToFavorites, [
  'favoriteexhibitors',
  'add',
  (exhibitorId) => exhibitorId,
]);

const favoriteLabel = (entityId: string, entityKind: string) => `${entityKind}:${entityId}`;

/** Apart from the queue's other actions, because the teasers of a visitor's first page need these only. */
export const favoriteActions = {
  addExhibitorToFavorites,
  removeExhibitorFromFavorites: queueAction(favoriteExhibitors.removeExhibitorFromFavorites, [
    'favoriteexhibitors',
    'remove',
    (exhibitorId) => exhibitorId,
  ]),
  addToFavorites: queueAction(favorites.addToFavorites, ['favorites', 'add', favoriteLabel]),
  removeFromFavorites: queueAction(favorites.removeFromFavorites, ['favorites', 'remove', favoriteLabel]),
};
