import { useEffect } from 'react';
import { useRouter } from '#app/components/router.tsx';

/** Closes a panel when the page behind it changes, as with the browser's back button. */
export function useCloseOnNavigation(isOpen: boolean | undefined, close: () => void): void {
  const { history } = useRouter();
  useEffect(() => (isOpen ? history.listen(() => close()) : undefined), [history, isOpen, close]);
}
