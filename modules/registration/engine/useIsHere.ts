import { useIsOpen } from '#app/components/overlays/useIsOpen.ts';
import { useRouter } from '#app/components/router.tsx';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

/**
 * Returns a function that tells whether the user is still on the registration's page. Those who have left without saving
 * want nothing to be sent any more, also while their page is fading out.
 */
export function useIsHere(): () => boolean {
  const { history, route } = useRouter();
  const isOpen = useIsOpen();
  return () => isOpen() && isSamePage(history.location.pathname, route.location.pathname);
}
