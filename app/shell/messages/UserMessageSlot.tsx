// Loaded from the start, so that the style sheets of features come after these and can override them.
import '#app/components/overlays/Popover.css';
import './AppUserMessage.css';
import { onDemand } from '#app/components/onDemand.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { EventState } from '#app/types/state.ts';

const AppUserMessage = onDemand(async () => (await import('./AppUserMessage.tsx')).AppUserMessage);

/** Loads the views of messages and modals when the first one is shown. */
export function UserMessageSlot({ event }: { event: EventState }) {
  const isUsed = useAppSelector(({ usermessage }) =>
    Boolean(usermessage.currentMessage ?? usermessage.currentModal),
  );
  return isUsed && <AppUserMessage event={event} />;
}
