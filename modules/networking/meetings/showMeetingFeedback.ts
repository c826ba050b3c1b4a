/*
 * Opens the feedback dialog for a meeting. The thunk first loads the dialog's component on demand,
 * then dispatches the modal with it, so its promise settles after both steps.
 */
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { loadOrReport } from './failures.ts';

export const showMeetingFeedback =
  (texts: I18nResource, meeting: Meeting, datacontext?: PageDataContext): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const code = await loadOrReport(texts, import('./MeetingFeedback.tsx'));
    // With no component there is nothing to show, so no modal is opened.
    if (!code) return;
    const title = texts.translate('meeting.feedback.title');
    const props = { meeting, datacontext };
    dispatch(messageActions.showModal(code.MeetingFeedback, title, props, 'meetingfeedbackmodal'));
  };
