import { sendMeetingRequest, showMeetingRequest } from '../meetings/meetingRequestActions.ts';
import { showMeetingFeedback } from '../meetings/showMeetingFeedback.ts';

/** Opens the meeting modals. Each is fetched when it is first shown. */
export const networkingActions = {
  sendMeetingRequest,
  showMeetingRequest,
  showMeetingFeedback,
};
