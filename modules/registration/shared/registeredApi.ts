import { get, path, post, postRecord } from '#app/data/endpoints/endpoints.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

export interface CreationResponse {
  id?: string;
  /** "alreadyexists" when the event already has a registration for the person. */
  error?: string;
}

type UnregisterResponse = { unregistered?: boolean } | null;

const formQuery = (entityFormId?: string) => (entityFormId ? path`?entityFormId=${entityFormId}` : '');

/** Marks the caller's record as entered by the person themselves. */
const asSelfRegistered = (person: OpenRecord) => Object.assign(person, { registrationMode: 1 });

/** Endpoints that create, change and cancel a person's registration for the event. */
export const registeredApi = {
  createRegistered: (rm: RequestManagers, person: OpenRecord, entityFormId?: string) =>
    postRecord<CreationResponse | null>(
      rm,
      `registered/front${formQuery(entityFormId)}`,
      asSelfRegistered(person),
    ),

  updateRegistered: (rm: RequestManagers, person: OpenRecord & { id: string }, entityFormId?: string) =>
    postRecord<unknown>(rm, path`registered/${person.id}` + formQuery(entityFormId), person),

  updateme: (rm: RequestManagers, person: OpenRecord, entityFormId?: string) =>
    postRecord<unknown>(rm, `person/front/me${formQuery(entityFormId)}`, asSelfRegistered(person)),

  getme: (rm: RequestManagers) => get<UserDetail | null>(rm, 'person/front/me'),

  unregister: (rm: RequestManagers, personId: string) =>
    post<UnregisterResponse>(rm, path`registered/front/unregister/${personId}`),

  unregisterByBadgeId: (rm: RequestManagers, badgeId: string) =>
    post<UnregisterResponse>(rm, path`registered/front/unregisterbybadgeid/${badgeId}`),

  unsuscribeNotifications: (rm: RequestManagers, badgeId: string) =>
    post<{ unsuscribed?: boolean } | null>(rm, path`registered/front/unsuscribenotifications/${badgeId}`),
};
