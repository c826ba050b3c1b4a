import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { withUnsent } from '#app/data/queue/unsentActions.ts';
import { storeFieldTemplate } from '#app/data/storage/storeFieldTemplate.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

/** The lead forms of the exhibitors that the person works for. */
export async function syncUserExhibitorScanTemplates(
  rm: RequestManagers,
  eventRepository: EventRepository,
  userDetail: UserDetail | undefined,
): Promise<void> {
  const changes = await Promise.all(
    (userDetail?.exhibitorAccounts ?? []).map(async ({ exhibitorId }) => {
      const answer = await withUnsent(
        eventRepository.eventId,
        () => partnerFrontApi.getExhibitorScanTemplate(rm, exhibitorId),
        (known, { type, payload }) =>
          type === 'sendexhibitorscantemplate' && payload.exhibitorid === exhibitorId ? payload : known,
      );
      return storeFieldTemplate(eventRepository, `ExhibitorScan-${exhibitorId}`, answer?.template);
    }),
  );
  if (changes.includes(true)) await eventRepository.save();
}
