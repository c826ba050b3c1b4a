/*
 * Gathers the actions that open meeting modals, so that callers need a single object. Three come
 * from the meetings folder; the detail modal is defined here and loads its component on demand.
 */
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { loadOrReport } from '../meetings/failures.ts';
import { sendMeetingRequest, showMeetingRequest } from '../meetings/meetingRequestActions.ts';
import { showMeetingFeedback } from '../meetings/showMeetingFeedback.ts';

export type { MeetingRequestResult } from '../meetings/request/requestTypes.ts';

/**
 * The outer call takes the arguments and returns a thunk to dispatch. Its promise settles once the
 * modal has been requested, not when the user closes it.
 */
const showMeetingDetail =
  (texts: I18nResource, meeting: Meeting, datacontext?: PageDataContext): AppThunk<Promise<void>> =>
  async (dispatch) => {
    // Without the component there is nothing to show, so the thunk ends before any modal is
    // requested.
    const code = await loadOrReport(texts, import('../meetings/MeetingDetail.tsx'));
    if (!code) return;
    const title = texts.translate('meetingdetail');
    const props = { meeting, datacontext };
    dispatch(messageActions.showModal(code.MeetingDetail, title, props, 'appmodal-meetingdetail'));
  };

/** Opens the meeting modals. Each is fetched when it is first shown. */
export const networkingActions = {
  sendMeetingRequest,
  showMeetingRequest,
  showMeetingDetail,
  showMeetingFeedback,
};
