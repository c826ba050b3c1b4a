/*
 * Turns a template link into a click handler, trying a page or action first, then a content page,
 * then an external address.
 */
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { withScheme } from './externalUrl.ts';
import { getTargetPage, type LinkOptions } from './getTargetPage.ts';

/** Returns the click handler of a bloc that is a link, or undefined if the link has no target. */
export function getBlocLinkAction(
  link: TemplateLink | null | undefined,
  options: LinkOptions,
): (() => void) | undefined {
  if (!link) return undefined;
  const open = (path: string) => () => {
    const { router, urlservice } = options;
    router?.history.push(urlservice?.pageUrl(path) ?? path);
  };
  if (link.target) {
    const target = getTargetPage(link, options);
    // The home page resolves to an empty string, so this tests the type; a truthiness test would
    // leave that link dead.
    return typeof target === 'string' ? open(target) : (target ?? undefined);
  }
  if (link.content) return open(`content/${link.content}`);
  const { url, mailto, tel } = link;
  // A mailto that is not a plain string is passed over for the phone number.
  const href = url || (typeof mailto === 'string' ? withScheme('mailto', mailto) : withScheme('tel', tel));
  return typeof href === 'string' && href ? () => openInSystemBrowser(href) : undefined;
}
