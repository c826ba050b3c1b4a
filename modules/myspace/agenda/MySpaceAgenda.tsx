/*
 * Chooses the tabs of the user's agenda and leaves their display to `MySpaceProfileTabView`. Tabs
 * configured in the template replace the built-in ones altogether; without them, the built-in tabs
 * depend on what the event offers. Both ways lead to the same `MySpaceTab` shape, with modules to
 * show and a function that gives the badge.
 */
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { mySpaceGates } from '../mySpaceGates.ts';
import type {
  MySpaceAgendaTabConfig,
  MySpaceModuleComponent,
  MySpaceSectionProps,
  MySpaceTab,
} from '../mySpaceTypes.ts';
import { Meetings } from '../networking/meetings/Meetings.tsx';
import { Html, Template } from '../tabs/contentModules.tsx';
import { MySpaceProfileTabView } from '../tabs/MySpaceProfileTabView.tsx';
import { getTabModules } from '../tabs/tabModules.ts';
import { MySpaceFavoriteExhibitors } from './MySpaceFavoriteExhibitors.tsx';
import { MySpaceSessionsAgenda } from './MySpaceSessionsAgenda.tsx';

/**
 * Links the module types used in the configuration to their components. A type that is not listed
 * here is looked up as undefined.
 */
const components = new Map<string, MySpaceModuleComponent>([
  ['agenda.sessions', MySpaceSessionsAgenda],
  ['agenda.exhibitors', MySpaceFavoriteExhibitors],
  ['networking.meetings', Meetings],
  ['html', Html],
  ['template', Template],
]);

function customTab(
  { id, link, label, showIf, modules = [] }: MySpaceAgendaTabConfig,
  pendingMeetings: number,
): MySpaceTab {
  return {
    id,
    link,
    label,
    compiledShowIf: getPredicate(showIf),
    // The factor ties the badge to the meetings: with 3 pending, a tab with one meetings module
    // shows 3, and a tab without any gets 0.
    getBadge: () => pendingMeetings * modules.filter(({ type }) => type === 'networking.meetings').length,
    modules: getTabModules(modules, (type) => components.get(type)),
  };
}

function defaultTabs(props: MySpaceSectionProps): MySpaceTab[] {
  const { hasNetworking, hasFavorites } = mySpaceGates(props);
  const { companion, exhibitors } = props.event.detail?.configuration ?? {};
  // Either way of meeting exhibitors is enough for the meetings tab, even where networking itself
  // is not available.
  const meetsExhibitors =
    exhibitors?.businessMeetingConfig?.enabled || exhibitors?.attendeeToPartnerNetworking?.enabled;
  // The id also serves as the link and as the end of the text key, so a new tab needs a text under
  // `networking.menu.agenda`.
  const tab = (id: string, component: MySpaceModuleComponent, badge?: number): MySpaceTab => ({
    id,
    link: id,
    i18n: `networking.menu.agenda.${id}`,
    getBadge: () => badge,
    modules: [{ id, component, arg: props.template.properties?.agenda }],
  });
  // A tab whose condition fails leaves a falsy value here, which `flatMap` turns into an empty
  // array and so drops. The order of the entries is the order of the tabs.
  return [
    (hasNetworking || hasFavorites) && tab('sessions', MySpaceSessionsAgenda),
    companion?.useExhibitorFavorites && tab('exhibitors', MySpaceFavoriteExhibitors),
    (hasNetworking || meetsExhibitors) && tab('meetings', Meetings, props.pendingMeetings),
  ].flatMap((offered) => offered || []);
}

export function MySpaceAgenda(props: MySpaceSectionProps) {
  // An empty list of tabs counts as none and gives the built-in ones.
  const configured = props.template.properties?.agenda?.tabs;
  const tabs = configured?.length
    ? configured.map((tab) => customTab(tab, props.pendingMeetings))
    : defaultTabs(props);
  return <MySpaceProfileTabView {...props} className="myspace-agenda" tabs={tabs} />;
}
