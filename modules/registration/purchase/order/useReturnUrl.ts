import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { getPublicShareUrl } from '#app/pages/links/urlToShare.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { RouteLocation } from '#app/types/pages.ts';
import { withoutReturn } from '../payment/paymentReturn.ts';

/** Where a payment provider sends the user back to. It cannot reach the phone shell, so that uses the website. */
export function useReturnUrl({ pathname, search }: RouteLocation): string {
  const publicUrl = useAppSelector((state) => (isInShell() ? getPublicShareUrl(state) : undefined));
  const query = withoutReturn(search);
  return (publicUrl ?? window.location.origin + pathname) + (query && `?${query}`);
}
