/*
 * Shows the current thread as the content of a modal and passes on whichever closing callback its
 * host supplied.
 */
import './MySpaceMessages.css';
import type { DiscussionThread } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { BlocDiscussionThreadCurrentThread } from './thread/BlocDiscussionThreadCurrentThread.tsx';

/** `onHide` comes from the messages section, `onCompleted` from the app's modal host. */
export interface DiscussionModalProps extends Partial<DismissProps> {
  currentDiscussion: DiscussionThread | null | undefined;
  onHide?(): void;
}

export function MySpaceMessagesSmartphoneDiscussionModal({
  currentDiscussion,
  onHide,
  onCompleted,
}: DiscussionModalProps) {
  // If both callbacks are given, `onHide` wins and `onCompleted` is not called.
  return (
    <BlocDiscussionThreadCurrentThread
      currentDiscussion={currentDiscussion}
      onClose={onHide ?? onCompleted}
    />
  );
}
