/** What every place that opens an exhibitor's meeting request passes to it. */
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import type { PersonSource } from '#app/shell/person/findPerson.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Exhibitor, Meeting, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { EventState } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';

/**
 * The source may come without a provider. `NonNullable` strips that case, for code that must have
 * one.
 */
export type PersonProvider = NonNullable<PersonSource['personProvider']>;

/**
 * A tuple, so that `contactRequestActions.sendBusinessMeetingRequest` can take it as rest
 * parameters and pass it on unchanged. The order is therefore part of the contract, and a new
 * argument belongs at the end.
 */
export type BusinessMeetingArguments = [
  personId: string,
  /** Its `customcontext` is the workspace's context. */
  datacontext: PageDataContext,
  event: EventState,
  i18n: I18nResource,
  personProvider: PersonProvider,
  meeting: Meeting | null | undefined,
  hasChanged: (() => void) | null | undefined,
  titleProvider?: () => string,
];

/** Looks up a person among those whom the exhibitor may meet. */
export const businessMeetingPersonProvider =
  (managers: RequestManagers, exhibitorId: string): PersonProvider =>
  async (id) => {
    // Uses the list endpoint with a filter on the id, so a page of one entry without a total count
    // is enough.
    const { data } = await partnerFrontApi.getExhibitorBusinessMeetingPerson(managers, exhibitorId, {
      selects: { $all: true },
      page: { index: 0, size: 1, returnTotalCount: false },
      filters: { id },
    });
    // Undefined when the list is empty, that is, when the exhibitor may not meet this person.
    return data[0];
  };

/**
 * Missing names become empty strings, so a person without a company still gives the text a value
 * for `personCompany`.
 */
export const defaultMeetingTitle = (texts: I18nResource, exhibitor: Exhibitor, person: Person): string =>
  texts.translate('businessmeeting.meetinglist.title.default', {
    exhibitorName: exhibitor.name ?? '',
    personFirstname: person.firstname ?? '',
    personLastname: person.lastname ?? '',
    personCompany: person.company ?? '',
  });
