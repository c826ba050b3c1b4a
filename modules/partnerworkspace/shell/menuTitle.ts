import type { MenuItemEntry } from '#app/pages/blocs/MenuItem.tsx';
import { aliasIn, partnerWorkspaceAliases } from '#app/pages/links/pageLinks.ts';
import type { Bloc } from '#app/types/templates.ts';

/** The label of the menu item of the current page. The home item matches every path; the last match wins. */
export function menuTitle(blocs: readonly Bloc[], pathname: string): MenuItemEntry['label'] {
  const segment = pathname.split('/').at(-1);
  return blocs
    .flatMap((bloc) => (bloc.content?.[0]?.properties?.items ?? []) as (MenuItemEntry | null)[])
    .findLast((item) => {
      const target = item?.link?.target || item?.link?.content;
      if (!target) return false;
      const page = target.split(':').at(-1) ?? '';
      return ['', segment, `content/${segment}`].includes(aliasIn(partnerWorkspaceAliases, page) ?? page);
    })?.label;
}
