import type { ExhibitorBusinessMeetingStatus } from '#app/data/endpoints/partnerFrontApi.ts';

/** The exhibitor has an invitation left. While that is unknown, the server decides. */
export const canContact = (status: ExhibitorBusinessMeetingStatus | undefined): boolean =>
  !(status && status.available < 1);
