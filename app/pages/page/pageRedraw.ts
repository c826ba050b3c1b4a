import type { DynamicPageContentProps } from './DynamicPageContent.tsx';

/**
 * Why a page draws again for its new inputs; nothing when it stays as it is, however often the shell around it
 * draws.
 */
export function getRedrawReason(
  before: DynamicPageContentProps,
  after: DynamicPageContentProps,
): string | undefined {
  if (before.visualstate !== after.visualstate) return 'visualstate changed';
  if (before.visualConfiguration !== after.visualConfiguration) return 'visualconf changed';
  if (
    before.location?.pathname !== after.location?.pathname ||
    before.location?.search !== after.location?.search
  ) {
    return 'location changed';
  }
  // While a page leaves, the next one may have taken its record over: the leaving one keeps what it shows.
  const { pageargs } = after.page;
  if (pageargs && before.page.pageargs?.match?.params !== pageargs.match?.params) return undefined;
  if (before.page !== after.page) return 'page changed';
  // Signing out alone doesn't draw the page again.
  const { currentUser } = after.user;
  if (currentUser && currentUser !== before.user.currentUser) return 'user changed';
  if (before.event !== after.event) return 'event changed';
  if (before.i18n !== after.i18n) return 'lng changed';
  return undefined;
}
