import { personApi } from '#app/data/endpoints/personApi.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { Person } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';

/** Finds the person whom a page is about: on the device, else on the server. */

export interface PersonSource {
  personid: string;
  /** Whoever goes from one contact to the next reads each of them afresh. */
  navigateToNextOnContact?: boolean | undefined;
  /** Asked in the place of the person API. */
  personProvider?: ((personId: string) => Promise<Person | null | undefined>) | undefined;
}

export interface FoundPerson {
  person?: Person | undefined;
  /** The text key of why nobody can be shown. */
  message?: string;
}

export function findOnDevice({ event, user }: AppState, source: PersonSource): Person | undefined {
  const { personid: id, navigateToNextOnContact, personProvider } = source;
  if (navigateToNextOnContact) return undefined;
  const own = user.currentUser?.detail;
  const known = event.data?.speakers.findOne({ id }) ?? (own?.id === id ? own : undefined);
  if (known || personProvider) return known;
  return event.data?.exhibitoraccounts.data.find(({ person }) => person?.id === id)?.person;
}

const refusals: Record<number, string | undefined> = {
  101: 'persondetail.usernotallownetworking',
  102: 'login.registrationrequired',
};

async function getRefusal(answer: Response): Promise<string | undefined> {
  const body = await answer.json().catch(() => null);
  return refusals[Object(body).code];
}

export const findPerson =
  (source: PersonSource): AppThunk<Promise<FoundPerson>> =>
  async (_dispatch, getState) => {
    const known = findOnDevice(getState(), source);
    if (known) return { person: known };
    const { personid, navigateToNextOnContact, personProvider } = source;
    const { requestManagers } = getState().event;
    const nobody = { message: 'persondetail.usernotfound' };
    try {
      const ask = personProvider ?? ((id) => requestManagers && personApi.detail(requestManagers, id));
      const person = await ask(personid);
      return person ? { person } : nobody;
    } catch (error) {
      getLogger('Data').warn(`no details of the person ${personid}`, error);
      if (!(error instanceof Response) || error.status >= 500) {
        // Without an answer, what the device knows is better than nothing.
        const person = findOnDevice(getState(), { personid });
        return person ? { person } : { message: 'persondetail.error' };
      }
      const message = await getRefusal(error);
      if (message) return { message };
      return navigateToNextOnContact || personProvider ? { message: 'persondetail.error' } : nobody;
    }
  };
