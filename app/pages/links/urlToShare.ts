import { metadataActions } from '#app/core/appMetaDataService.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getAbsoluteUrl } from '#app/helpers/utils.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { getPublicUrl } from '../head/pageHead.ts';

/** Returns the URL that a share link posts: the item's page if the link has one, else the current page. */
export function getUrlToShare(
  link: TemplateLink,
  pagePath: string | undefined,
  store: Pick<AppStore, 'dispatch' | 'getState'> | null,
  texts: Pick<I18nResource, 'translateBag'>,
): string | undefined {
  const targetsDetailPage = Boolean(link.detail && pagePath);
  const url = targetsDetailPage
    ? getAbsoluteUrl(pagePath ?? '')
    : store?.dispatch(metadataActions.getShare(texts))?.url;
  if (!url || !store || !isInShell() || !isOwnOrigin(url)) return url;
  // The phone shell's origin is local to the device, so use the event's public URL.
  return getPublicShareUrl(store.getState(), targetsDetailPage ? link : undefined);
}

function isOwnOrigin(url: string): boolean {
  try {
    return new URL(url).origin === window.location.origin;
  } catch {
    // Organisers also write URLs without a scheme, such as "www.example.org".
    return false;
  }
}

/** The URL of the link's page, or of the current page, on the event's website. */
export function getPublicShareUrl({ event, pages, i18n }: AppState, link?: TemplateLink): string | undefined {
  const page = link
    ? {
        tinyurl: link.target ?? '',
        template: null,
        context: { application: 'companion', contenttype: 'page', entityid: link.detail?.[0] },
      }
    : pageRecordOf(pages, pages.currentPageId);
  if (!page || !event.detail?.computedUrl) return undefined;
  const hasLanguages = (i18n.supported?.length ?? 0) > 1;
  return getPublicUrl(page, event.detail, hasLanguages ? i18n.currentLanguageCode : null);
}
