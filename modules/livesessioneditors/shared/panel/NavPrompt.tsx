import '../../texts/register.ts';
import type { History, Location } from 'history';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { CanCloseContext } from '#app/components/overlays/CanCloseContext.ts';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { NavBlocker } from '#app/components/overlays/NavBlocker.tsx';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';

export interface NavPromptProps {
  /** There is unsaved work. */
  when: boolean;
}

const question = {
  title: 'actions.confirmleavepage.title',
  message: 'actions.confirmleavepage.message',
};

const ignoresPrompt = ({ state }: Location) =>
  (state as { ignoreNavPrompt?: boolean } | null)?.ignoreNavPrompt === true;

/** Asks before a navigation, a reload or the enclosing `CanCloseHandler` discards unsaved work. */
export function NavPrompt({ when }: NavPromptProps) {
  const popovermgr = useInjected('popovermgr');
  const container = useContext(CanCloseContext);
  const isConfirmed = useRef(false);

  const canClose = async () => !when || confirmModal(popovermgr, question);
  const onClosing = useEffectEvent(canClose);
  useEffect(() => container?.register(() => onClosing()), [container]);

  useEffect(() => guardUnload(() => when), [when]);

  async function leaveIfConfirmed(target: Location, history: History) {
    if (!(await canClose())) return;
    // The guard stays afterwards: a change of language is a navigation that keeps the page.
    isConfirmed.current = true;
    history.push(target, target.state);
    isConfirmed.current = false;
  }

  if (!when) return null;
  return (
    <NavBlocker
      onBlocked={(target, _action, history) => {
        if (isConfirmed.current || ignoresPrompt(target)) return true;
        if (target.pathname !== history.location.pathname) leaveIfConfirmed(target, history);
        return false;
      }}
    />
  );
}
