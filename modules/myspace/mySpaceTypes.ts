import type { ComponentType, CSSProperties } from 'react';
import type { ItemsSetting } from '#app/pages/itemsProperties.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { BlocContentProps, PageDataContext, RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { BlocAction, ItemTemplateConfig, TemplateLink } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';

/** One module of a tab, as the page template stores it. The settings of its type are beside `id` and `type`. */
export interface MySpaceModuleConfig extends OpenRecord {
  id?: string;
  type: string;
}

export interface MySpaceAgendaTabConfig {
  id: string;
  link: string;
  label?: Label;
  showIf?: FilterExpression[];
  modules?: MySpaceModuleConfig[];
}

interface ItemsLayoutSettings extends OpenRecord {
  itemsAlign?: ItemsSetting;
  itemsLayout?: ItemsSetting;
}

export interface EmptyStateLink {
  link?: TemplateLink;
  /** A text key, which takes precedence over `label`. */
  i18n?: string;
  label?: Label;
}

export interface AgendaListSettings {
  template?: string | ItemTemplateConfig;
  actions?: BlocAction[];
  labelWhenEmpty?: Label;
  actionsWhenEmpty?: EmptyStateLink[];
}

export interface MySpaceAgendaSettings extends ItemsLayoutSettings {
  /** Shows one day at a time. */
  usePaging?: boolean;
  sessions?: AgendaListSettings;
  exhibitors?: AgendaListSettings;
  /** The item template of the days, unless `sessions` has one. */
  template?: string | ItemTemplateConfig;
  /** The format of the day titles, or one per language. */
  dateFormat?: string | Record<string, string>;
  /** Applies to sessions and to exhibitors. */
  filter?: FilterExpression[];
  dontShowSessions?: boolean;
  dontShowMeetings?: boolean;
  showCanceledMeeting?: boolean;
}

/** What organisers configure on the "myspace" content. */
export interface MySpaceProperties extends ItemsLayoutSettings {
  profile?: { enabled?: boolean; modules?: MySpaceModuleConfig[]; speakermodules?: MySpaceModuleConfig[] };
  networking?: {
    enabled?: boolean;
    showMeetings?: boolean;
    contactTemplate?: string | ItemTemplateConfig;
  } & ItemsLayoutSettings;
  messages?: { enabled?: boolean; selectedDiscussionTheme?: string };
  agenda?: { enabled?: boolean; tabs?: MySpaceAgendaTabConfig[] } & MySpaceAgendaSettings;
  /** These and the layout apply to the favourite exhibitors. */
  itemsDisplayMode?: string;
  minCarouselItems?: number;
  templateProperties?: OpenRecord;
}

/** What waits for the user: the counters of the menu's and the tabs' badges. */
export interface MySpacePendings {
  pendingInvitations: number;
  pendingRecommandations: number;
  pendingMessages: number;
  pendingMeetings: number;
  pendingNetworking: number;
  pendingAgendas: number;
}

/** The props of a section. `location` and `match` are those of its own route. */
export interface MySpaceSectionProps extends BlocContentProps<MySpaceProperties>, MySpacePendings {
  location: RouteLocation;
  match: RouteMatch;
}

/** The props of a module. In a tabbed view `location` and `match` are those of its tab's route. */
export interface MySpaceModuleProps<Settings = OpenRecord> extends MySpaceSectionProps {
  module: Partial<Settings>;
  /** The entrance transition, for the module's outermost element. */
  style?: CSSProperties | undefined;
}

/** A module with any settings: they come from the template, unchecked. */
// biome-ignore lint/suspicious/noExplicitAny: each module declares its own settings
export type MySpaceModuleComponent = ComponentType<MySpaceModuleProps<any>>;

export interface MySpaceTabModule {
  id?: string | undefined;
  type?: string | undefined;
  component: MySpaceModuleComponent;
  /** The component's `module` prop. */
  arg?: object | undefined;
}

export interface MySpaceTab {
  id: string;
  /** The path below the section's. The first visible tab is at the section's own path instead. */
  link: string;
  /** The label's text key. A tab with neither this nor `label` has a route but no header entry. */
  i18n?: string | undefined;
  label?: Label | undefined;
  getBadge?: (() => number | undefined) | undefined;
  compiledShowIf?: ((datacontext: PageDataContext) => boolean) | undefined;
  modules: MySpaceTabModule[];
}
