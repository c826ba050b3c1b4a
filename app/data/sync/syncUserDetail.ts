import { dataPort } from '#app/data/dataPort.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { fetchCurrentUser } from './fetchCurrentUser.ts';

/** Returns the signed-in user if the repository belongs to them. */
export function ownerOf(
  repository: UserRepository | null | undefined,
  getState: GetState,
): UserDetail | undefined {
  const { currentUser } = getState().user;
  return repository && currentUser?.data === repository && currentUser.detail.id
    ? currentUser.detail
    : undefined;
}

/** Syncs the record of the signed-in user. Resolves with whether it changed. */
export async function syncUserDetail(
  rm: RequestManagers,
  repository: UserRepository,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<boolean> {
  const fetched = await fetchCurrentUser(rm, repository.eventId, getState);
  const current = ownerOf(repository, getState);
  // A different user may have signed in meanwhile, and has a separate database.
  if (!sameId(current?.id, fetched.id)) throw new Error('the user has changed during the sync');
  const hasChanged = JSON.stringify(fetched) !== JSON.stringify(current);
  repository.userDetail.upsert(fetched);
  if (hasChanged) {
    dispatch(dataPort.get().setCurrentUser(fetched, repository));
    await repository.save();
  }
  return hasChanged;
}
