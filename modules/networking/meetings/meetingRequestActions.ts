import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import type { RecordStub } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { writeExtendedFields } from '../shared/extendedFields.ts';
import { loadOrReport, reportNotSaved } from './failures.ts';
import type { MeetingRequestProps } from './request/MeetingRequest.tsx';
import type { MeetingPrefill, MeetingRequestResult } from './request/requestTypes.ts';

/**
 * Opens the request form. The caller sends the result, which is undefined when the user dismisses the form; or `send`
 * does so while the form stays open, until it succeeds. The id of an exhibitor in the place of `noMeetingRoom` rules the
 * rooms out too.
 */
export const showMeetingRequest =
  (
    texts: I18nResource,
    discussionThread: RecordStub | null,
    noMeetingRoom?: boolean | string | null,
    meetingData?: MeetingPrefill | boolean | null,
    send?: MeetingRequestProps['send'],
  ): AppThunk<Promise<MeetingRequestResult | undefined>> =>
  async (dispatch, getState) => {
    const code = await loadOrReport(texts, import('./request/MeetingRequest.tsx'));
    if (!code) return undefined;
    const hasMeetings = Boolean(getState().event.detail?.configuration?.networking?.hasMeetings);
    const props = {
      discussionThread,
      exhibitorId: typeof noMeetingRoom === 'string' ? noMeetingRoom : undefined,
      useMeetingRoom: hasMeetings && !noMeetingRoom,
      meetingData: typeof meetingData === 'object' ? meetingData : null,
      send,
    };
    const title = texts.translate('takeappointment');
    return dispatch(messageActions.showModal(code.MeetingRequest, title, props, 'appmodal-meetingrequest'));
  };

/** Resolves with the queued message, null when the form was dismissed, or undefined when it could not be stored. */
export const sendMeetingRequest =
  (texts: I18nResource, thread: RecordStub): AppThunk<Promise<AppQueueMessage | null | undefined>> =>
  async (dispatch) => {
    const result = await dispatch(showMeetingRequest(texts, thread));
    if (!result) return null;
    const { message, exhibitorAccountId, meetingKind, location, capacity, timeslots } = result;
    const payload = { exhibitorAccountId, meetingKind, location, capacity, timeslots };
    const fields = writeExtendedFields({ type: 'meetingrequest', payload });
    try {
      return await dispatch(discussionThreadActions.sendMessage(thread.id, message, fields));
    } catch (error) {
      reportNotSaved(texts, 'send meeting request error', error);
      return undefined;
    }
  };
