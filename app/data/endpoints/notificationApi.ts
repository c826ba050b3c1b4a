/*
 * Fetches the user's notifications, optionally those since a date, and dismisses them one at a
 * time by id.
 */
import { date, recordOf, text, withShape } from '#app/data/requests/declaredShapes.ts';
import type { Notification } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { changedSince, get, path, post } from './endpoints.ts';

export const notificationApi = {
  // The response may be null. The shape declares `message` as text and `messageDate` as a date.
  me: (rm: RequestManagers, fromDate?: Date | null) =>
    get<Notification[] | null>(rm, `person/front/notification/me${changedSince(fromDate)}`).then(
      withShape(recordOf([text, 'message'], [date, 'messageDate'])),
    ),

  dismiss: (rm: RequestManagers, notificationId: string) =>
    post<unknown>(rm, path`person/front/notification/dismiss/${notificationId}`),
};
