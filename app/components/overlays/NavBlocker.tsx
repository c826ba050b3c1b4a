import type { Action, History, Location } from 'history';
import { useContext, useEffect, useEffectEvent } from 'react';
import { useRouter } from '../router.tsx';
import { guardNavigation } from './navigationGuards.ts';
import { PopoverIsClosing } from './PopoverContext.ts';

export interface NavBlockerProps {
  /** Returns whether the navigation may proceed. */
  onBlocked(location: Location, action: Action, history: History, unblock: () => void): boolean;
  /** Back is answered here, also on the page by which the user has arrived. */
  takesBack?: boolean;
}

/** Guards navigation while mounted; inside a popover, only until the popover starts closing. */
export function NavBlocker({ onBlocked, takesBack }: NavBlockerProps) {
  const { history } = useRouter();
  const isClosing = useContext(PopoverIsClosing);
  const ask = useEffectEvent(onBlocked);
  useEffect(() => {
    if (isClosing) return undefined;
    const unblock = guardNavigation(history, (location, action) => ask(location, action, history, unblock), {
      takesBack,
    });
    return unblock;
  }, [history, isClosing, takesBack]);
  return null;
}
