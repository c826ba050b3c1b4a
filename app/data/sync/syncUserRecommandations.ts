/*
 * Builds two syncs of recommended contacts that differ only in their request. They share one key
 * and one collection.
 */
import { personApi, type Recommandations } from '#app/data/endpoints/personApi.ts';
import { replaceAll, singleRequestSync } from './userSyncEngine.ts';

/**
 * An empty list clears the stored contacts, whereas a response without a list leaves them alone
 * and counts as unchanged.
 */
const syncRecommandations = (request: typeof personApi.contactrecommandations) =>
  singleRequestSync<Recommandations>(
    'contactrecommandations',
    (rm, _repository, since) => request(rm, since),
    ({ recommandedContacts }, { contactRecommandations }) =>
      Boolean(recommandedContacts) && replaceAll(contactRecommandations, recommandedContacts ?? []),
  );

export const syncUserContactRecommandations = syncRecommandations(personApi.contactrecommandations);

/** Faster but less thorough, for a user who has just joined networking. */
export const syncFastContactRecommandations = syncRecommandations(personApi.fastcontactrecommandations);
