import type { BlocCatalogEntry } from '#app/types/pages.ts';
import { registerBloc } from '../blocRegistry.ts';
import { BlocEntityDetail, blocEntityDetailData } from './BlocEntityDetail.tsx';
import { BlocEntityDetailActionBar } from './BlocEntityDetailActionBar.tsx';
import { BlocEventInfos } from './BlocEventInfos.tsx';
import { BlocHtmlContent } from './BlocHtmlContent.tsx';
import { BlocItemsList, blocItemsListData } from './BlocItemsList.tsx';
import { BlocMenuItems } from './BlocMenuItems.tsx';
import { BlocPictureTeaser } from './BlocPictureTeaser.tsx';
import { BlocPoweredBy } from './BlocPoweredBy.tsx';
import { BlocTeaserBanner } from './BlocTeaserBanner.tsx';
import { BlocTeaserEventInfos } from './BlocTeaserEventInfos.tsx';
import { BlocTeaserLogin } from './BlocTeaserLogin.tsx';

const builtInBlocs: Record<string, BlocCatalogEntry> = {
  teaser: { component: BlocPictureTeaser },
  pictureteaser: { component: BlocPictureTeaser },
  teaserbanner: { component: BlocTeaserBanner },
  teasereventinfos: { component: BlocTeaserEventInfos },
  itemslist: { component: BlocItemsList, datainit: blocItemsListData },
  htmlcontent: { component: BlocHtmlContent },
  poweredby: { component: BlocPoweredBy },
  teaserlogin: { component: BlocTeaserLogin },
  menuitems: { component: BlocMenuItems },
  entitydetail: {
    component: BlocEntityDetail,
    footerComponent: BlocEntityDetailActionBar,
    datainit: blocEntityDetailData,
  },
  eventinfos: { component: BlocEventInfos },
};

/** The types of bloc that need no feature module. */
export function registerBuiltInBlocs(): void {
  for (const [type, entry] of Object.entries(builtInBlocs)) registerBloc(type, entry);
}
