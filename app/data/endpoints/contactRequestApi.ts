import { getFrontEntityDataSource } from '#app/data/requests/frontEntityDataSource.ts';
import type { ContactRequest, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { changedSince, get, path, post, postRecord } from './endpoints.ts';

export const contactRequestApi = {
  contactDataSource: (rm: RequestManagers) =>
    getFrontEntityDataSource<ContactRequest>(rm.apiFront, 'person/contact/request'),

  received: (rm: RequestManagers, fromDate?: Date | null) =>
    get<ContactRequest[] | null>(rm, `contactrequest/front/received${changedSince(fromDate)}`),

  sended: (rm: RequestManagers, fromDate?: Date | null) =>
    get<ContactRequest[] | null>(rm, `contactrequest/front/sended${changedSince(fromDate)}`),

  add: (rm: RequestManagers, targetPersonId: string, text: string, creationDate: Date | string) =>
    postRecord<ContactRequest>(rm, 'contactrequest/front/create', { targetPersonId, text, creationDate }),

  searchContacts: (rm: RequestManagers, text: string) =>
    get<Person[]>(rm, path`contactrequest/front/search?search=${text}`),

  accept: (rm: RequestManagers, senderPersonId: string) =>
    post<unknown>(rm, path`contactrequest/front/accept/${senderPersonId}`),

  decline: (rm: RequestManagers, senderPersonId: string) =>
    post<unknown>(rm, path`contactrequest/front/decline/${senderPersonId}`),
};
