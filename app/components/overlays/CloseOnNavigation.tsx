import { useContext, useRef } from 'react';
import { NavBlocker } from './NavBlocker.tsx';
import { replacesQuery } from './navigationGuards.ts';
import { PopoverContext } from './PopoverContext.ts';

export interface CloseOnNavigationProps {
  /** The URL says whether the popover is open, so it only has to be closed by Back where there is no other entry. */
  hasOwnUrl?: boolean | undefined;
}

/** A navigation closes the enclosing popover and proceeds, unless the user stays; going back only closes it. */
export function CloseOnNavigation({ hasOwnUrl }: CloseOnNavigationProps) {
  const popover = useContext(PopoverContext);
  const isLeaving = useRef(false);
  return (
    <NavBlocker
      takesBack
      onBlocked={(location, action, history) => {
        if (!popover || isLeaving.current || replacesQuery(history.location, location, action)) return true;
        if (hasOwnUrl && location !== history.location) return true;
        const hasToAsk = popover.isGuarded();
        const closing = popover.close();
        if (action === 'POP' || !hasToAsk) return action !== 'POP';
        closing.then((isClosed) => {
          if (!isClosed) return;
          isLeaving.current = true;
          history.push(location, location.state);
        });
        return false;
      }}
    />
  );
}
