/*
 * Fills the bloc registry with the built-in types, so that a content's type string can be turned
 * into a component. An entry may also carry a datainit function for the bloc's data and a
 * component for the page footer.
 */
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

/** Registers the bloc types that need no feature module. */
export function registerBuiltInBlocs(): void {
  // Two type names share one component, so a change to it affects contents of both types.
  registerBloc('teaser', { component: BlocPictureTeaser });
  registerBloc('pictureteaser', { component: BlocPictureTeaser });
  registerBloc('teaserbanner', { component: BlocTeaserBanner });
  registerBloc('teasereventinfos', { component: BlocTeaserEventInfos });
  // The list needs its data prepared, so its datainit is registered along with the component.
  registerBloc('itemslist', { component: BlocItemsList, datainit: blocItemsListData });
  registerBloc('htmlcontent', { component: BlocHtmlContent });
  registerBloc('poweredby', { component: BlocPoweredBy });
  registerBloc('teaserlogin', { component: BlocTeaserLogin });
  registerBloc('menuitems', { component: BlocMenuItems });
  // The action bar is registered separately from the body because it is rendered in the page's
  // footer, outside the bloc itself.
  registerBloc('entitydetail', {
    component: BlocEntityDetail,
    footerComponent: BlocEntityDetailActionBar,
    datainit: blocEntityDetailData,
  });
  registerBloc('eventinfos', { component: BlocEventInfos });
}
