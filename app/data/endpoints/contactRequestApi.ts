/*
 * Sends, lists, searches and answers contact requests on the event API. Each method builds a
 * relative path, hands it to a shared request helper and, where records come back, passes the
 * answer through the shape declared for them. The data source is the exception, as it uses the
 * front API.
 */
import { date, recordOf, text, withShape } from '#app/data/requests/declaredShapes.ts';
import { getFrontEntityDataSource } from '#app/data/requests/frontEntityDataSource.ts';
import { person } from '#app/data/requests/recordShapes.ts';
import type { ContactRequest, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { changedSince, get, path, post, postRecord } from './endpoints.ts';

/**
 * One entry can name several fields, separated by spaces, that share a shape.
 */
const contactRequest = recordOf(
  [person, 'person targetPerson'],
  [text, 'text'],
  [date, 'creationDate statusDate'],
);

export const contactRequestApi = {
  contactDataSource: (rm: RequestManagers) =>
    getFrontEntityDataSource<ContactRequest>(rm.apiFront, 'person/contact/request', contactRequest),

  // Without a date the query string is left out entirely, so the request sets no lower limit.
  received: (rm: RequestManagers, fromDate?: Date | null) =>
    get<ContactRequest[] | null>(rm, `contactrequest/front/received${changedSince(fromDate)}`).then(
      withShape(contactRequest),
    ),

  sended: (rm: RequestManagers, fromDate?: Date | null) =>
    get<ContactRequest[] | null>(rm, `contactrequest/front/sended${changedSince(fromDate)}`).then(
      withShape(contactRequest),
    ),

  // In this method `text` is the message and hides the imported shape of the same name.
  // `contactRequest` is built outside it and still uses the shape.
  add: (rm: RequestManagers, targetPersonId: string, text: string, creationDate: Date | string) =>
    postRecord<ContactRequest>(rm, 'contactrequest/front/create', {
      targetPersonId,
      text,
      creationDate,
    }).then(withShape(contactRequest)),

  searchContacts: (rm: RequestManagers, text: string) =>
    get<Person[]>(rm, path`contactrequest/front/search?search=${text}`).then(withShape(person)),

  // The id is encoded, so a slash in it cannot lead to another endpoint. The answer has no
  // declared shape and is typed as unknown.
  accept: (rm: RequestManagers, senderPersonId: string) =>
    post<unknown>(rm, path`contactrequest/front/accept/${senderPersonId}`),

  decline: (rm: RequestManagers, senderPersonId: string) =>
    post<unknown>(rm, path`contactrequest/front/decline/${senderPersonId}`),
};
