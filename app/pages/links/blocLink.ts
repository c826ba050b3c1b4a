import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { withScheme } from './externalAddress.ts';
import { getTargetPage, type LinkSurroundings } from './getTargetPage.ts';

/** What a click on a whole bloc does; nothing for a bloc without a link that leads anywhere. */
export function getBlocLinkAction(
  link: TemplateLink | null | undefined,
  surroundings: LinkSurroundings,
): (() => void) | undefined {
  if (!link) return undefined;
  const open = (path: string) => () => {
    const { router, urlservice } = surroundings;
    router?.history.push(urlservice?.pageUrl(path) ?? path);
  };
  if (link.target) {
    const target = getTargetPage(link, surroundings);
    return typeof target === 'string' ? open(target) : (target ?? undefined);
  }
  if (link.content) return open(`content/${link.content}`);
  const { url, mailto, tel } = link;
  const address = url || (typeof mailto === 'string' ? withScheme('mailto', mailto) : withScheme('tel', tel));
  return typeof address === 'string' && address ? () => openInSystemBrowser(address) : undefined;
}
