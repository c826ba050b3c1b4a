import '../texts/register.ts';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { reportTypedTexts } from '../inputs/useDelayedReport.ts';
import { guardPage, guardPopover } from './unsavedWork.ts';

const texts = { title: 'onlineform.discard.title', message: 'onlineform.discard.message' };

export interface LeaveGuardProps {
  /** There is unsaved work. A function is called at each attempt to leave. */
  when: boolean | (() => boolean);
}

/**
 * Asks before a reload, a navigation or the closing of the enclosing modal loses unsaved work. `EntityForm` has one:
 * render it only for what is typed or chosen outside such a form.
 */
export function LeaveGuard({ when }: LeaveGuardProps) {
  const popover = useContext(PopoverContext);
  const history = useInjected('router', null)?.history;
  const nearest = useInjected('popovermgr', null);
  const own = useRef<PopoverManagerHandle>(null);
  const isUnsaved = useEffectEvent(() => (typeof when === 'function' ? when() : when));
  const exists = useEffectEvent(() => {
    reportTypedTexts();
    return isUnsaved();
  });
  const mayDiscard = useEffectEvent(async () => {
    const manager = nearest ?? own.current;
    return !manager || confirmModal(manager, texts);
  });

  const isNeeded = when !== false;
  useEffect(() => {
    if (!isNeeded) return undefined;
    const work = { exists: () => exists(), mayDiscard: () => mayDiscard() };
    if (popover) return guardPopover(popover, work);
    return history && guardPage(history, work);
  }, [isNeeded, popover, history]);
  useEffect(() => (isNeeded ? guardUnload(() => exists()) : undefined), [isNeeded]);
  return nearest || !isNeeded ? null : <PopoverManager ref={own} />;
}
