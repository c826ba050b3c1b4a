/*
 * Sends the requests that create, change, read and cancel a person's registration, and tells from
 * a response whether the person was refused. Persons are posted as records, with the id of their
 * form in the query if there is one. A resolved request is not yet an acceptance, so callers must
 * pass its response to isRefusedPerson.
 */
import { get, path, post, postRecord } from '#app/data/endpoints/endpoints.ts';
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { person as personShape } from '#app/data/requests/recordShapes.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

export interface PersonResponse {
  id?: string;
  /** "alreadyexists" when the event already has a registration for the person. */
  error?: string;
  /**
   * A refusal shows in this or in `error`. A null response has neither and does not count as
   * refused.
   */
  hasErrors?: boolean;
}

/** The platform may also refuse a person with status 200. */
export const isRefusedPerson = (response: PersonResponse | null): boolean =>
  Boolean(response?.hasErrors || response?.error);

type UnregisterResponse = { unregistered?: boolean } | null;

/**
 * An id "f1" gives "?entityFormId=f1", while a missing or empty id adds nothing to the path.
 */
const formQuery = (entityFormId?: string) => (entityFormId ? path`?entityFormId=${entityFormId}` : '');

/** Marks the caller's record as entered by the person themselves. */
const asSelfRegistered = (person: OpenRecord) => Object.assign(person, { registrationMode: 1 });

/** Endpoints that create, change and cancel a person's registration for the event. */
export const registeredApi = {
  // The registration mode is written into the passed object itself, so a caller that must keep its
  // record unchanged has to pass a copy.
  createRegistered: (rm: RequestManagers, person: OpenRecord, entityFormId?: string) =>
    postRecord<PersonResponse | null>(
      rm,
      `registered/front${formQuery(entityFormId)}`,
      asSelfRegistered(person),
    ),

  // The id selects the record in the path and also stays in the body. Unlike the other two writes,
  // this one leaves the registration mode as it is.
  updateRegistered: (rm: RequestManagers, person: OpenRecord & { id: string }, entityFormId?: string) =>
    postRecord<PersonResponse | null>(rm, path`registered/${person.id}` + formQuery(entityFormId), person),

  updateme: (rm: RequestManagers, person: OpenRecord, entityFormId?: string) =>
    postRecord<PersonResponse | null>(
      rm,
      `person/front/me${formQuery(entityFormId)}`,
      asSelfRegistered(person),
    ),

  getme: (rm: RequestManagers) => get<UserDetail | null>(rm, 'person/front/me').then(withShape(personShape)),

  unregister: (rm: RequestManagers, personId: string) =>
    post<UnregisterResponse>(rm, path`registered/front/unregister/${personId}`),

  unregisterByBadgeId: (rm: RequestManagers, badgeId: string) =>
    post<UnregisterResponse>(rm, path`registered/front/unregisterbybadgeid/${badgeId}`),

  unsuscribeNotifications: (rm: RequestManagers, badgeId: string) =>
    post<{ unsuscribed?: boolean } | null>(rm, path`registered/front/unsuscribenotifications/${badgeId}`),
};
