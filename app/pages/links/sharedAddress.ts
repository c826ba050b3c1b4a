import { metadataActions } from '#app/core/appMetaDataService.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getAbsoluteUrl } from '#app/helpers/utils.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { getPublicAddress } from '../head/pageHead.ts';

/** The address that a share link posts: of the item's page when it names one, else of the current page. */
export function getSharedAddress(
  link: TemplateLink,
  pageAddress: string | undefined,
  store: Pick<AppStore, 'dispatch' | 'getState'> | null,
  texts: Pick<I18nResource, 'translateBag'>,
): string | undefined {
  const namesPage = Boolean(link.detail && pageAddress);
  const address = namesPage
    ? getAbsoluteUrl(pageAddress ?? '')
    : store?.dispatch(metadataActions.getShare(texts))?.url;
  if (!address || !store || !isInShell() || new URL(address).origin !== window.location.origin)
    return address;
  // What the phone shell serves the app from is no address for anybody else.
  return getAddressOutside(store.getState(), namesPage ? link : undefined);
}

function getAddressOutside({ event, pages, i18n }: AppState, link?: TemplateLink): string | undefined {
  const page = link
    ? {
        tinyurl: link.target ?? '',
        template: null,
        context: { application: 'companion', contenttype: 'page', entityid: link.detail?.[0] },
      }
    : pageRecordOf(pages, pages.currentPageId);
  if (!page || !event.detail?.computedUrl) return undefined;
  const hasLanguages = (i18n.supported?.length ?? 0) > 1;
  return getPublicAddress(page, event.detail, hasLanguages ? i18n.currentLanguageCode : null);
}
