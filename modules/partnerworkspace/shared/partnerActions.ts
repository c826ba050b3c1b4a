/** Networking loads this file by itself, so it imports nothing of the workspace's shell. */
import { actions as messageActions } from '#app/core/messages/userMessages.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { BusinessMeetingArguments } from '#modules/networking/shared/businessMeetings.ts';
import { MeetingRequestModal } from '../meetings/request/MeetingRequestModal.tsx';
import type { PartnerContext } from '../shell/partnerContext.ts';

export const partnerActions = {
  /** Requests a meeting with a person, or accepts or edits the given one. Resolves when the modal closes. */
  sendBusinessMeetingRequest(...args: BusinessMeetingArguments): AppThunk<Promise<unknown>> {
    const [personId, datacontext, event, , personProvider, meeting, hasChanged, titleProvider] = args;
    const { exhibitorAccount } = datacontext.customcontext as PartnerContext;
    if (!event.requestManagers) throw new Error('no event is open');
    const props = {
      managers: event.requestManagers,
      partnerId: exhibitorAccount.exhibitorId,
      ownAccountId: exhibitorAccount.id,
      personId,
      personProvider,
      meeting: meeting ?? undefined,
      hasChanged: hasChanged ?? undefined,
      titleProvider,
    };
    return messageActions.showModal(MeetingRequestModal, 'meeting', props, 'businnessmeetingrequestmodal');
  },
};
