/*
 * For each exhibitor account of the user, fetches the lead form, replays the queued form edits on
 * it and stores it as a field template of the event. The exhibitors are handled in parallel, so
 * nothing may depend on their order.
 */
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { storeFieldTemplate } from '#app/data/storage/storeFieldTemplate.ts';
import { changedLeadForm, withScopes } from '#app/helpers/records/leadForm.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

/** Syncs the lead forms of the exhibitors that the user works for. */
export async function syncUserExhibitorScanTemplates(
  rm: RequestManagers,
  eventRepository: EventRepository,
  userDetail: UserDetail | undefined,
): Promise<void> {
  const { fieldtemplates } = eventRepository;
  // Gives the general form first and the exhibitor's own second. Either may not be stored yet.
  const knownForms = (exhibitorId: string) =>
    ['ExhibitorScan', `ExhibitorScan-${exhibitorId}`].map((entityName) =>
      fieldtemplates.findOne({ entityName }),
    );
  const changes = await Promise.all(
    (userDetail?.exhibitorAccounts ?? []).map(async ({ exhibitorId }) => {
      const response = await withUnsentActions(
        eventRepository.eventId,
        async () => {
          const current = await partnerFrontApi.getExhibitorScanTemplate(rm, exhibitorId);
          // A missing response is passed on as it is, without reading a template from it.
          return current && { template: withScopes(current.template, ...knownForms(exhibitorId)) };
        },
        (current, { type, payload }) =>
          type === 'sendexhibitorscantemplate' && payload.exhibitorid === exhibitorId
            ? { template: changedLeadForm(payload, current.template) }
            : current,
      );
      return storeFieldTemplate(eventRepository, `ExhibitorScan-${exhibitorId}`, response?.template);
    }),
  );
  // Saving waits for every exhibitor, so that several changed forms cost one save and unchanged
  // ones none.
  if (changes.includes(true)) await eventRepository.save();
}
