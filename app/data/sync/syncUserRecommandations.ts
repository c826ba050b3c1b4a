import { personApi, type Recommandations } from '#app/data/endpoints/personApi.ts';
import { replaceAll, syncByCall } from './userSyncEngine.ts';

const syncRecommandations = (ask: typeof personApi.contactrecommandations) =>
  syncByCall<Recommandations>(
    'contactrecommandations',
    (rm, _repository, since) => ask(rm, since),
    ({ recommandedContacts }, { contactRecommandations }) =>
      Boolean(recommandedContacts) && replaceAll(contactRecommandations, recommandedContacts ?? []),
  );

export const syncUserContactRecommandations = syncRecommandations(personApi.contactrecommandations);

/** Less thorough, for someone who has just joined the networking. */
export const syncFastContactRecommandations = syncRecommandations(personApi.fastcontactrecommandations);
