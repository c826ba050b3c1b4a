/*
 * Lays out the messages for a phone. The parent owns the selected thread: a tap in the list and
 * closing the modal both report to it, and the modal opens or closes when the new
 * `currentDiscussion` comes back. The only state kept here is the last thread shown.
 */
import { useState } from 'react';
import { Modal } from '#app/components/overlays/Modal.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { BlocTheme } from '#app/types/config.ts';
import type { DiscussionThread } from '#app/types/records.ts';
import {
  BlocDiscussionThreadDiscussions,
  type DiscussionsProps,
} from './list/BlocDiscussionThreadDiscussions.tsx';
import { MySpaceMessagesSmartphoneDiscussionModal } from './MySpaceMessagesSmartphoneDiscussionModal.tsx';

/**
 * The list's own callback takes just a thread, so it is replaced by one that also says whether to
 * add a history entry.
 */
export interface MySpaceMessagesSmartphoneProps extends Omit<DiscussionsProps, 'onDiscussionSelected'> {
  onDiscussionSelected(thread: DiscussionThread | null, addHistoryEntry: boolean): void;
  theme?: BlocTheme | null | undefined;
}

/** The messages on a narrow screen: the list of threads, and the current one in a modal over it. */
export function MySpaceMessagesSmartphone({
  onDiscussionSelected,
  theme,
  ...list
}: MySpaceMessagesSmartphoneProps) {
  const { currentDiscussion } = list;
  const eventId = useAppSelector(({ event }) => event.eventid);
  // The modal keeps its thread while it fades out.
  const [shown, setShown] = useState(currentDiscussion);
  // Setting state while rendering makes React render again before the children do, so no outdated
  // thread appears. Going from Bo to null changes nothing here and Bo stays visible during the
  // fade. The comparison stops the loop.
  if (currentDiscussion && currentDiscussion !== shown) setShown(currentDiscussion);
  // Opening and closing both ask for a history entry.
  const select = (thread: DiscussionThread | null) => onDiscussionSelected(thread, true);
  const hide = () => select(null);
  return (
    <div className="myspace-messages myspace-messages-smartphone">
      <BlocDiscussionThreadDiscussions {...list} onDiscussionSelected={select} />
      <Modal
        className={`myspace-messages myspace-messages-modal appusermodal fixed-height event-${eventId}`}
        show={Boolean(currentDiscussion)}
        onhide={hide}
        hasOwnUrl
      >
        <div className={classNames('bloctheme', theme && `bloctheme-${theme.id}`)}>
          <MySpaceMessagesSmartphoneDiscussionModal currentDiscussion={shown} onHide={hide} />
        </div>
      </Modal>
    </div>
  );
}
