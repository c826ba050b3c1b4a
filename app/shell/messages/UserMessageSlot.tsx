// Loaded from the start, so that the style sheets of features come after these and can override them.
import '#app/components/overlays/Popover.css';
import './AppUserMessage.css';
import { onDemand } from '#app/components/onDemand.tsx';
import { actions as messageActions } from '#app/core/messages/userMessages.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { EventState } from '#app/types/state.ts';

const AppUserMessage = onDemand(async () => (await import('./AppUserMessage.tsx')).AppUserMessage);

/** Loads the views of messages and modals when the first one is shown. */
export function UserMessageSlot({ event }: { event: EventState }) {
  const { currentMessage, currentModal } = useAppSelector(({ usermessage }) => usermessage);
  const { hideMessage, hideModal } = useBoundActions(messageActions);
  const shown = [currentMessage, currentModal].filter((entry) => entry?.show);
  const dismiss = () => {
    hideMessage();
    hideModal();
    for (const entry of shown) entry?.promiseHandler.complete(undefined);
  };
  return (
    (currentMessage ?? currentModal) && (
      <AppUserMessage event={event} onGiveUp={shown.length > 0 ? dismiss : undefined} />
    )
  );
}
