/*
 * Builds data sources for a customer's websites and for the events and templates of one website,
 * and checks a value against a website. It works with a single `TenantRequestManager` instead of
 * the `RequestManagers` set. Its `getFrontDataSource` comes from `frontEntityDataSource.ts` and
 * takes the path, a cache flag and a shape, so it is not interchangeable with the function of that
 * name from `frontDataSource.ts`.
 */
import { recordOf, type Shape } from '#app/data/requests/declaredShapes.ts';
import { getFrontDataSource } from '#app/data/requests/frontEntityDataSource.ts';
import { event, withSettings } from '#app/data/requests/recordShapes.ts';
import type { EventDetail, WebsiteDetail } from '#app/types/records.ts';
import type { TenantRequestManager } from '#app/types/requests.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import { contentTemplate } from './contentTemplateApi.ts';
import { path } from './endpoints.ts';

/** The root websites of a customer, on the front API. */

export interface WebsiteEvent {
  id: string;
  /**
   * May be absent, so `id` is the one field a reader can count on.
   */
  event?: EventDetail & { eventKey?: string };
}

/** @public Other builds call it. */
export function checkEventForWebsite(
  requestManager: TenantRequestManager,
  customerId: string,
  websiteId: string,
  value: string,
): Promise<unknown> {
  return requestManager.getJson(path`website/${customerId}/${websiteId}/check/${value}`);
}

export function websiteDataSource(requestManager: TenantRequestManager, customerId: string, noCache = false) {
  return getFrontDataSource<WebsiteDetail>(
    requestManager,
    path`${customerId}/website`,
    noCache,
    withSettings,
  );
}

/**
 * Fixes the entity and its shape, and leaves the customer and website for the call. `noCache` is
 * always false here; just `websiteDataSource` lets the caller choose.
 */
const websiteDataSourceOf =
  <T>(entity: string, record: Shape) =>
  (requestManager: TenantRequestManager, customerId: string, websiteId: string) =>
    getFrontDataSource<T>(requestManager, path`${customerId}/${websiteId}/${entity}`, false, record);

export const websiteEventsDataSource = websiteDataSourceOf<WebsiteEvent>(
  'websiteevent',
  recordOf([event, 'event']),
);
export const websiteTemplatesDataSource = websiteDataSourceOf<ContentTemplate>(
  'websitecontenttemplate',
  contentTemplate,
);
