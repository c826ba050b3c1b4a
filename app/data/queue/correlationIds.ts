/**
 * What keeps messages in order: those with the same correlation id are sent in the order of the actions. Stored messages
 * of earlier versions have these ids too, so the texts must not change.
 */
export const correlationIds = {
  networking: (eventId: string) => `allownetworking-${eventId}`,
  networkingPreferences: (eventId: string) => `networkingpreferences-${eventId}`,
  notificationPreferences: (eventId: string) => `notificationspreferences-${eventId}`,
  profile: (eventId: string) => `userprofileinfos-${eventId}`,
  device: (deviceId: string) => `registerdevice-${deviceId}`,
  session: (sessionId: string) => `sessionregistration-${sessionId}`,
  favorite: (entityKind: string, entityId: string) => `favorite-${entityKind}-${entityId}`,
  favoriteExhibitor: (exhibitorId: string) => `favoriteexhibitor-${exhibitorId}`,
  meeting: (id: string) => `meeting-${id}`,
  meetingFeedback: (id: string | undefined) => `sendmeetingfeedback-${id}`,
  surveyAnswer: (surveyId: string, relatedTo: string | undefined) => `surveyanswer-${surveyId}-${relatedTo}`,
  scan: (exhibitorId: string | null, badgeId: string) => `exhibitorscan-${exhibitorId}-${badgeId}`,
  lead: (exhibitorId: string | null, scanId: string) => `updatescanmetadata-${exhibitorId}-${scanId}`,
  leadForm: (exhibitorId: string) => `exhibitorscan-${exhibitorId}`,
};

/**
 * Orders all that is about a contact. The server refuses it from users who have not joined networking, so it waits for an
 * earlier consent, and a later withdrawal of the consent waits for it.
 */
export const contactOrder = (eventId: string, personId: string) => ({
  correlationid: `contactrequest-${personId}`,
  after: correlationIds.networking(eventId),
});
