/*
 * Holds the current website's record, repository and ids, and a `stamp` that is renewed when data
 * changes without a new repository, so that readers can notice it.
 */
import { createReducer } from '#app/helpers/reducer.ts';
import type { RootWebsiteState } from '#app/types/state.ts';

/** The customer's website, in a build that opens on one. */
export const rootWebsiteReducer = createReducer<RootWebsiteState>(
  { detail: null, websiteid: null, hasCurrentEvent: false },
  {
    ROOTWEBSITE_REFRESH: (state) => ({ ...state }),
    ROOTWEBSITE_HASCURRENTEVENT: (state, hasCurrentEvent) => ({ ...state, hasCurrentEvent }),
    // The ids are derived from the record, so a null website clears all three. `hasCurrentEvent`
    // and `stamp` survive.
    ROOTWEBSITE_SET: (state, { requestManager, website, data, isPreview }) => ({
      ...state,
      requestManager,
      detail: website,
      data,
      isPreview,
      websiteid: website?.id ?? null,
      customerid: website?.customerId ?? null,
      tenantid: website?.authTenantId ?? null,
    }),
    ROOTWEBSITE_SETDATA: (state, data) => ({ ...state, data, stamp: new Date() }),
    ROOTWEBSITE_DATACHANGED: (state) => ({ ...state, stamp: new Date() }),
    // Starts from nothing: record, repository and `hasCurrentEvent` of the previous website are
    // dropped.
    ROOTWEBSITE_BOOTSTRAPPREVIEW: (_state, { websiteid, customerid, tenantid }) => ({
      websiteid: websiteid.toLowerCase(),
      customerid: customerid.toLowerCase(),
      tenantid: tenantid.toLowerCase(),
      isPreview: true,
    }),
  },
);
