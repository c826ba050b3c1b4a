/*
 * Sends the requests behind the guest wizard and the mail checkboxes: the check of an address, the
 * invitation and the choice of mails. All of them are posts below `partnerinvitation` and the
 * exhibitor's id. A refused invitation still resolves, so the caller has to look at the result
 * before treating it as accepted.
 */
import { path, postRecord } from '#app/data/endpoints/endpoints.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

export interface InvitationStatusCheck {
  /** The mail address already has an invitation. */
  personInvited?: boolean;
  /** The mail address belongs to a person whom the event knows. */
  personExists?: boolean;
}

/** A refusal comes with the status 200. */
export interface InvitationResult {
  /**
   * This flag decides on a refusal. `errors` may be empty or null even then, so a message needs a
   * fallback.
   */
  hasErrors?: boolean;
  errors?: { code?: number }[] | null;
}

export interface MailSettings {
  allowMailWhenInvitedHasAttended: boolean;
  allowMailWhenInvitedIsRegistered: boolean;
}

export const partnerInvitationApi = {
  checkInvitationStatus: (rm: RequestManagers, exhibitorId: string, email: string) =>
    postRecord<InvitationStatusCheck | null>(
      rm,
      path`partnerinvitation/${exhibitorId}/front/invitations/status`,
      { email },
    ),

  addInvitation: (rm: RequestManagers, exhibitorId: string, invitation: OpenRecord) =>
    postRecord<InvitationResult | null>(rm, path`partnerinvitation/${exhibitorId}/front/invite`, invitation),

  // The two settings are picked by name, so other properties of the passed object are not sent.
  updateNotificationConfiguration: (
    rm: RequestManagers,
    exhibitorId: string,
    { allowMailWhenInvitedHasAttended, allowMailWhenInvitedIsRegistered }: MailSettings,
  ) =>
    postRecord<unknown>(rm, path`partnerinvitation/${exhibitorId}/front/notificationconfig`, {
      allowMailWhenInvitedHasAttended,
      allowMailWhenInvitedIsRegistered,
    }),
};
