import '../texts/register.ts';
import { useContext, useEffect, useEffectEvent } from 'react';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { guardNavigation, guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';

const texts = { title: 'onlineform.discard.title', message: 'onlineform.discard.message' };

/** Asks before a reload, a navigation or the closing of the enclosing modal discards unsaved changes. */
export function useDiscardPrompt(hasChanges: () => boolean): void {
  const popover = useContext(PopoverContext);
  const popovermgr = useInjected('popovermgr', null);
  const { history } = useRouter();
  const isUnsaved = useEffectEvent(hasChanges);

  useEffect(() => {
    if (!popover || !popovermgr) return undefined;
    let isAsking = false;
    return popover.addCanCloseHandler(async () => {
      // The back button reaches the modal even while the question covers it.
      if (isAsking) return false;
      if (!isUnsaved()) return true;
      isAsking = true;
      const isConfirmed = await confirmModal(popovermgr, texts);
      isAsking = false;
      return isConfirmed;
    });
  }, [popover, popovermgr]);

  useEffect(() => {
    if (popover || !popovermgr) return undefined;
    let isAsking = false;
    const unguard = guardNavigation(history, (location, action) => {
      // A replacement, such as a change of language, keeps the page.
      if (action === 'REPLACE' || !isUnsaved()) return true;
      if (isAsking) return false;
      isAsking = true;
      confirmModal(popovermgr, texts).then((isConfirmed) => {
        isAsking = false;
        if (!isConfirmed) return;
        unguard();
        if (action === 'POP') history.back();
        else history.push(location);
      });
      return false;
    });
    return unguard;
  }, [history, popover, popovermgr]);

  useEffect(() => guardUnload(() => isUnsaved()), []);
}
