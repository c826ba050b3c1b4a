import '../../texts/register.ts';
import type { Location } from 'history';
import { useContext, useEffect, useEffectEvent } from 'react';
import { CanCloseContext } from '#app/components/overlays/CanCloseContext.ts';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { NavBlocker } from '#app/components/overlays/NavBlocker.tsx';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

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

  const canClose = async () => !when || confirmModal(popovermgr, question);
  const onClosing = useEffectEvent(canClose);
  useEffect(() => container?.register(() => onClosing()), [container]);

  useEffect(() => guardUnload(() => when), [when]);

  // Always there, since the newest guard is asked first: what opens above the editor takes Back before it.
  return (
    <NavBlocker
      onBlocked={(target, _action, history, unblock) => {
        const { location } = history;
        // Back leaves the app, and the browser asks.
        if (!when || ignoresPrompt(target) || target === location) return true;
        if (target.pathname === location.pathname) return false;
        // A change of language keeps what is unsaved.
        if (isSamePage(target.pathname, location.pathname)) return true;
        canClose().then((isConfirmed) => {
          if (!isConfirmed) return;
          unblock();
          history.push(target, target.state);
        });
        return false;
      }}
    />
  );
}
