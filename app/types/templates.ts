import type { BlocTheme, StyleRecord } from './config.ts';
import type { FilterExpression } from './filters.ts';
import type { OpenRecord, TemplateLink } from './records.ts';
import type { Label, LanguageBag, TextResources } from './texts.ts';

/** A page, a menu, an item template or a configuration, as the organiser published it. */
export interface ContentTemplate<Config = OpenRecord> {
  id: string;
  application: string;
  contentType: string;
  tinyUrl: string;
  state?: string;
  config: Config;
  validFrom?: string;
  lastUpdate?: string;
}

export type { TemplateLink };

/** Rules for when, where and to whom a bloc, a content, an action or a menu item is shown. */
export interface VisibilityRules {
  disabled?: boolean;
  /** Only exactly true or false sets a rule. */
  requireConnexion?: boolean | null;
  requireRegistration?: boolean | null;
  disabledOnApp?: boolean;
  showOnlyOnApp?: boolean;
  showIf?: FilterExpression[] | null;
}

export interface BlocHeader {
  preTitle?: Label;
  title?: Label;
  smallTitle?: Label;
  description?: Label;
  legend?: Label;
  picture?: string | OpenRecord;
}

export interface BlocAction extends VisibilityRules {
  label?: Label;
  /** The caption of an action without a label. */
  title?: Label;
  ariaLabel?: Label;
  /** A text is a link's target; `params` are its query then. */
  link?: string | TemplateLink;
  params?: string[];
  /** "checkbox" renders a checkbox, checked when the value is "true". */
  type?: string;
  id?: string;
  value?: unknown;
  icon?: { className?: string };
  className?: string;
  style?: StyleRecord;
  displayOptions?: { isSecondary?: boolean } & OpenRecord;
  [property: string]: unknown;
}

/** Whose social links a content's header shows. */
export interface BlocSocialLinks {
  legend?: Label;
  entity?: OpenRecord | null;
  className?: string;
}

interface PartPlacement {
  position?: string;
  size?: string;
  valign?: string;
}

/** Layout of a content's header and body. */
export interface BlocLayout {
  align?: string;
  valign?: string;
  header?: PartPlacement;
  content?: PartPlacement;
  /** Overrides for small screens. */
  smartphone?: BlocLayout;
}

export interface BlocContent<Properties = OpenRecord> extends VisibilityRules {
  id: string;
  type: string;
  /** Organisers may leave out any of them. */
  properties?: Partial<Properties>;
  scheduled?: { start?: string | null; end?: string | null } | null;
  layout?: BlocLayout;
  header?: BlocHeader;
  actions?: BlocAction[];
  socialLinks?: BlocSocialLinks;
  labels?: TextResources;
  customCSS?: string;
  customCSSClass?: string;
  /** Read by banners only. */
  className?: string;
  fullsize?: boolean;
}

export interface Bloc extends VisibilityRules {
  id: string;
  content: BlocContent[];
  /** "0" before the event, "1" during, "2" after, "3" always, "4" between the custom dates. */
  showblocbydate?: string | number | null;
  customStartDate?: string | null;
  customEndDate?: string | null;
  theme?: BlocTheme;
  themePreset?: string;
  link?: TemplateLink | null;
  bgPicture?: string | OpenRecord | null;
  contentLayout?: string;
  fullsize?: boolean;
  smallMargin?: boolean;
  customCSS?: string;
  customCSSClass?: string;
  animation?: { name?: string; settings?: OpenRecord } | null;
  import?: { contentType: string; tinyUrl: string; blocId: string } | null;
}

export interface PageMetadata extends OpenRecord {
  title?: LanguageBag;
  description?: LanguageBag;
  keywords?: LanguageBag;
}

export interface PageTemplateConfig extends OpenRecord {
  blocs?: Bloc[];
  metadata?: PageMetadata;
  narrowcontent?: boolean;
  fullsize?: boolean;
  pagestyle?: StyleRecord;
  bloccontainerstyle?: StyleRecord;
}

export interface ValueConverter {
  type: string;
  properties?: OpenRecord;
}

export interface ItemTemplateBinding {
  template?: string;
  fields?: { template?: string; name: string }[];
  converters?: ValueConverter[];
  /** Dotted path of the attribute to write: "href", "style.backgroundImage". */
  target: string;
}

/** One field of an item and its formatting. */
export interface BlocFieldTemplate extends OpenRecord {
  name?: string;
  className?: string;
  maxLength?: number;
  dateFormat?: string | LanguageBag;
  text?: Label;
  converters?: ValueConverter[];
}

/** How one item is rendered: an element, or a registered part, with its fields and children. */
export interface ItemTemplateNode {
  type: string;
  properties?: OpenRecord;
  /** Names of properties that must be set, or conditions. */
  showIf?: string[] | FilterExpression[];
  requireConnexion?: boolean | null;
  requireRegistration?: boolean | null;
  title?: Label;
  fields?: BlocFieldTemplate[];
  blocs?: ItemTemplateNode[];
  html?: Label;
  style?: StyleRecord;
  className?: string;
  hover?: { style?: StyleRecord; className?: string };
  dynamicClasses?: { name: string; prefix?: string }[];
  conditionalClasses?: Record<string, FilterExpression[]>;
  blocStyle?: string | string[];
  isCard?: boolean;
  placeholder?: Label;
  role?: string;
  href?: string;
  src?: string;
  rel?: string;
  target?: string;
  bindings?: ItemTemplateBinding[];
  link?: TemplateLink;
  doNotApplyLink?: boolean;
  useItemLink?: boolean;
  /** Parts read properties of their own: "actions", "config" … */
  [property: string]: unknown;
}

/** The item template of a bloc; any further property is a named sub-template that parts ask for. */
export interface ItemTemplateConfig {
  template?: ItemTemplateNode;
  customCSS?: string;
  templateOptions?: OpenRecord;
  itemsAlign?: string | Record<string, string>;
  itemsLayout?: string | Record<string, string>;
  [name: string]: unknown;
}
