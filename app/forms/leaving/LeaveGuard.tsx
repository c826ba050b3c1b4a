import '../texts/register.ts';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { guardPage, guardPopover } from './unsavedWork.ts';

const texts = { title: 'onlineform.discard.title', message: 'onlineform.discard.message' };

export interface LeaveGuardProps {
  /** Called at each attempt to leave. */
  hasUnsavedWork(): boolean;
}

/**
 * Asks before a reload, a navigation or the closing of the enclosing modal loses unsaved work. `EntityForm` has one:
 * render it only for what is typed or chosen outside such a form.
 */
export function LeaveGuard({ hasUnsavedWork }: LeaveGuardProps) {
  const popover = useContext(PopoverContext);
  const history = useInjected('router', null)?.history;
  const nearest = useInjected('popovermgr', null);
  const own = useRef<PopoverManagerHandle>(null);
  const exists = useEffectEvent(hasUnsavedWork);
  const mayDiscard = useEffectEvent(async () => {
    const manager = nearest ?? own.current;
    return !manager || confirmModal(manager, texts);
  });

  useEffect(() => {
    const work = { exists: () => exists(), mayDiscard: () => mayDiscard() };
    if (popover) return guardPopover(popover, work);
    return history && guardPage(history, work);
  }, [popover, history]);
  useEffect(() => guardUnload(() => exists()), []);
  return nearest ? null : <PopoverManager ref={own} />;
}
