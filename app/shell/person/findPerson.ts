import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Person } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';

/** Finds a person in the local data, or else on the server. */

export interface PersonSource {
  personid: string;
  /** Set when stepping through contacts: the local data is skipped and each person is fetched. */
  navigateToNextOnContact?: boolean | undefined;
  /** Used instead of the person API. */
  personProvider?: ((personId: string) => Promise<Person | null | undefined>) | undefined;
}

export interface FoundPerson {
  person?: Person | undefined;
  /** Text key of the error message when there is no person to show. */
  message?: string;
}

export function findLocalPerson({ event, user }: AppState, source: PersonSource): Person | undefined {
  const { personid: id, navigateToNextOnContact, personProvider } = source;
  if (navigateToNextOnContact) return undefined;
  const own = user.currentUser?.detail;
  const known = event.data?.speakers.findOne({ id }) ?? (sameId(own?.id, id) ? own : undefined);
  if (known || personProvider) return known;
  return event.data?.exhibitoraccounts.data.find(({ person }) => sameId(person?.id, id))?.person;
}

/** The message of a failure that may pass, unlike the others. */
export const failedLookUp = 'persondetail.error';

const errorMessages: Record<number, string | undefined> = {
  101: 'persondetail.usernotallownetworking',
  102: 'login.registrationrequired',
};

async function getErrorMessage(response: Response): Promise<string | undefined> {
  const body = await response.json().catch(() => null);
  return errorMessages[Object(body).code];
}

export const findPerson =
  (source: PersonSource): AppThunk<Promise<FoundPerson>> =>
  async (_dispatch, getState) => {
    const known = findLocalPerson(getState(), source);
    if (known) return { person: known };
    const { personid, navigateToNextOnContact, personProvider } = source;
    const { requestManagers } = getState().event;
    const notFound = { message: 'persondetail.usernotfound' };
    try {
      const fetchPerson =
        personProvider ??
        (async (id) => {
          const { personApi } = await import('#app/data/endpoints/personApi.ts');
          return requestManagers && personApi.detail(requestManagers, id);
        });
      const person = await fetchPerson(personid);
      return person ? { person } : notFound;
    } catch (error) {
      getLogger('Data').warn(`no details of the person ${personid}`, error);
      if (!(error instanceof Response) || error.status >= 500) {
        // On a network or server error, fall back to the local data.
        const person = findLocalPerson(getState(), { personid });
        return person ? { person } : { message: failedLookUp };
      }
      const message = await getErrorMessage(error);
      if (message) return { message };
      return navigateToNextOnContact || personProvider ? { message: failedLookUp } : notFound;
    }
  };
