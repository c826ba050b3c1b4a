import { safeExternalUrl } from '#app/helpers/utils.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';

/** The address of a mail or a phone number, which templates give with or without its scheme. */
export function withScheme(scheme: 'mailto' | 'tel', address: string | null | undefined): string | undefined {
  if (!address) return undefined;
  return address.toLowerCase().startsWith(`${scheme}:`) ? address : `${scheme}:${address}`;
}

export function addQuery(address: string, query: string | null | undefined): string {
  if (!query) return address;
  return `${address}${address.indexOf('?') > 0 ? '&' : '?'}${query}`;
}

/** Where a link leads outside the app; nothing for a link to a page or an action. */
export function getExternalAddress(
  link: TemplateLink,
  args: string | undefined,
  translate: (text: Label) => string,
): string | undefined {
  const { url, mailto, doc, tel } = link;
  const address = url
    ? addQuery(translate(url), args)
    : mailto
      ? withScheme('mailto', translate(mailto))
      : (doc?.file?.url ?? withScheme('tel', tel));
  return safeExternalUrl(address);
}

const shareAddresses: Record<string, string | undefined> = {
  facebook: 'https://www.facebook.com/sharer.php?u=',
  twitter: 'https://twitter.com/intent/tweet?url=',
  linkedin: 'https://www.linkedin.com/shareArticle?mini=true&url=',
};

/** The page of a social network that shares an address. */
export function getShareAddress(network: string, address: string | undefined): string | undefined {
  const endpoint = Object.hasOwn(shareAddresses, network) ? shareAddresses[network] : undefined;
  return endpoint && address ? endpoint + encodeURIComponent(address) : undefined;
}
