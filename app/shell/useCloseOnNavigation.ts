import { useEffect, useEffectEvent } from 'react';
import {
  guardNavigation,
  type NavigationGuard,
  replacesQuery,
} from '#app/components/overlays/navigationGuards.ts';
import { useRouter } from '#app/components/router.tsx';

/** Closes a panel when the user leaves the page behind it. Going back only closes the panel, as with a popover. */
export function useCloseOnNavigation(isOpen: boolean | undefined, close: () => void): void {
  const { history } = useRouter();
  const onLeave = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return undefined;
    const guard: NavigationGuard = (location, action) => {
      if (replacesQuery(history.location, location, action)) return true;
      onLeave();
      return action !== 'POP';
    };
    return guardNavigation(history, guard, { takesBack: true });
  }, [history, isOpen]);
}
