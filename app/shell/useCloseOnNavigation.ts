import { useEffect } from 'react';
import { replacesQuery } from '#app/components/overlays/navigationGuards.ts';
import { useRouter } from '#app/components/router.tsx';

/** Closes a panel when the page behind it changes, as with the browser's back button. */
export function useCloseOnNavigation(isOpen: boolean | undefined, close: () => void): void {
  const { history } = useRouter();
  useEffect(() => {
    if (!isOpen) return undefined;
    const opened = history.location;
    return history.listen(({ location, action }) => {
      if (!replacesQuery(opened, location, action)) close();
    });
  }, [history, isOpen, close]);
}
