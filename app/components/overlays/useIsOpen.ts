import { useCallback, useContext, useEffect, useRef } from 'react';
import { PopoverIsClosing } from './PopoverContext.ts';

/** Returns a function that tells whether the user still sees the component: they may leave it during a request. */
export function useIsOpen(): () => boolean {
  const isClosing = useContext(PopoverIsClosing);
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = !isClosing;
    return () => {
      isOpen.current = false;
    };
  }, [isClosing]);
  return useCallback(() => isOpen.current, []);
}
