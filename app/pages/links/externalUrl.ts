import { organiserUrl, safeExternalUrl } from '#app/helpers/urls/urls.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';

/** Adds the "mailto:" or "tel:" scheme, which templates may omit. */
export function withScheme(scheme: 'mailto' | 'tel', href: string | null | undefined): string | undefined {
  if (!href) return undefined;
  return href.toLowerCase().startsWith(`${scheme}:`) ? href : `${scheme}:${href}`;
}

export function addQuery(href: string, query: string | null | undefined): string {
  if (!query) return href;
  return `${href}${href.indexOf('?') > 0 ? '&' : '?'}${query}`;
}

/** Returns the external URL of a link, or undefined for a link to a page or an action. */
export function getExternalUrl(
  link: TemplateLink,
  args: string | undefined,
  translate: (text: Label) => string,
): string | undefined {
  const { url, mailto, doc, tel } = link;
  if (url) return organiserUrl(addQuery(translate(url), args));
  return safeExternalUrl(
    mailto ? withScheme('mailto', translate(mailto)) : (doc?.file?.url ?? withScheme('tel', tel)),
  );
}

const shareEndpoints: Record<string, string | undefined> = {
  facebook: 'https://www.facebook.com/sharer.php?u=',
  twitter: 'https://twitter.com/intent/tweet?url=',
  linkedin: 'https://www.linkedin.com/shareArticle?mini=true&url=',
};

/** Returns the URL of a social network's share dialog for the given URL. */
export function getSocialShareUrl(network: string, href: string | undefined): string | undefined {
  const endpoint = Object.hasOwn(shareEndpoints, network) ? shareEndpoints[network] : undefined;
  return endpoint && href ? endpoint + encodeURIComponent(href) : undefined;
}
