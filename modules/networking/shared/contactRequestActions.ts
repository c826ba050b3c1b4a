/** Opens the modals through which one attendee reaches another. */
import type { ComponentType } from 'react';
import { showLoadFailure } from '#app/components/overlays/failures.ts';
import { actions as messageActions } from '#app/core/messages/userMessages.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { discussionsModule } from '#app/pages/loading/moduleLoader.ts';
import { PersonDetailModal, type PersonDetailModalProps } from '#app/shell/person/PersonDetailModal.tsx';
import type { DiscussionThread, Person } from '#app/types/records.ts';
import type { AppThunk, DismissProps } from '#app/types/state.ts';
import type { BusinessMeetingArguments, PersonProvider } from './businessMeetings.ts';
import { AddContactRequest } from './contacts/AddContactRequest.tsx';

/**
 * The props that this file relies on. The loaded component is cast to it in `showDiscussion`, so
 * the compiler does not notice if the two drift apart.
 */
type DiscussionModal = ComponentType<{ currentDiscussion: DiscussionThread } & DismissProps>;

const showPerson = (props: Omit<PersonDetailModalProps, 'onCompleted'>) =>
  messageActions.showModal(PersonDetailModal, 'contactrequest.networking', props, 'persondetailmodal');

/** Runs an action whose code is loaded on demand, and tells the user if that fails. */
const onDemand =
  (load: () => Promise<AppThunk<unknown>>): AppThunk =>
  (dispatch, getState) => {
    // The catch comes after the dispatch, so it covers a failed import as well as an action that
    // throws or rejects. The thunk itself returns nothing, so a caller can neither wait for the
    // modal nor see the failure.
    load()
      .then(dispatch)
      .catch((error) => {
        getLogger('UI').error('a networking modal cannot be opened', error);
        showLoadFailure(getI18nResource(getState()));
      });
  };

/**
 * Each entry builds an action that still has to be dispatched. The person and contact request
 * modals are imported with this file, while discussions and business meeting requests load their
 * code when dispatched.
 */
export const contactRequestActions = {
  /** With `navigateToNextOnContact`, the modal moves on to the next recommendation after each decision. */
  showUser: (personid: string, navigateToNextOnContact?: boolean) =>
    showPerson({ personid, navigateToNextOnContact }),

  // Opens the same modal as `showUser`, but the person comes from the given provider. The two
  // flags follow the spread, so they override entries of the same name in the context. A null or
  // undefined context adds nothing.
  showBusinessMeetingUser: (
    personid: string,
    context: object | null | undefined,
    personProvider: PersonProvider,
    canContactBusinessMeeting: boolean,
  ) =>
    showPerson({
      personid,
      customcontext: { ...context, fromBusinessMeetings: true, canContactBusinessMeeting },
      navigateToNextOnContact: false,
      personProvider,
    }),

  /** Resolves with true once a request was sent. */
  addRequestModal: (_eventId: string | null | undefined, targetPerson: Person) =>
    messageActions.showModal(
      AddContactRequest,
      'contactrequest.title',
      { targetPerson },
      'contactrequestmodal',
    ),

  showDiscussion: (currentDiscussion: DiscussionThread) =>
    onDemand(async () => {
      // Loaded at dispatch, so pages that never open a discussion do not pay for its code.
      const { MySpaceMessagesSmartphoneDiscussionModal } = await discussionsModule();
      // Returned and not dispatched here, because `onDemand` dispatches what the loader resolves
      // with.
      return messageActions.showModal(
        MySpaceMessagesSmartphoneDiscussionModal as DiscussionModal,
        'Networking',
        { currentDiscussion },
        'myspace-messages myspace-messages-modal fixed-height',
      );
    }),

  sendBusinessMeetingRequest: (...args: BusinessMeetingArguments) =>
    onDemand(async () => {
      // Imported on demand so that the partner workspace's actions are not bundled with the code
      // of ordinary attendees.
      const { partnerActions } = await import('#modules/partnerworkspace/shared/partnerActions.ts');
      return partnerActions.sendBusinessMeetingRequest(...args);
    }),
};
