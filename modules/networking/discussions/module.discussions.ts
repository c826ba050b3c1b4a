export { BlocDiscussionThreadDiscussions } from './list/BlocDiscussionThreadDiscussions.tsx';
export { MySpaceMessagesSmartphone } from './MySpaceMessagesSmartphone.tsx';
export { MySpaceMessagesSmartphoneDiscussionModal } from './MySpaceMessagesSmartphoneDiscussionModal.tsx';
export { BlocDiscussionThreadCurrentThread } from './thread/BlocDiscussionThreadCurrentThread.tsx';
