import type { DynamicPageContentProps } from './pageTypes.ts';

/** Returns why a page must re-render for its new props, or undefined if it can skip the render. */
export function getRerenderReason(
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
  // During a transition the next page may reuse this record; the exiting page keeps its content.
  const { pageargs } = after.page;
  if (pageargs && before.page.pageargs?.match?.params !== pageargs.match?.params) return undefined;
  if (before.page !== after.page) return 'page changed';
  // Signing out alone doesn't re-render the page.
  const { currentUser } = after.user;
  if (currentUser && currentUser !== before.user.currentUser) return 'user changed';
  if (before.event !== after.event) return 'event changed';
  if (before.i18n !== after.i18n) return 'lng changed';
  if (before.customcontext !== after.customcontext) return 'customcontext changed';
  return undefined;
}
