import type { ComponentType, CSSProperties, MouseEvent } from 'react';
import type { BlocTheme } from '#app/types/config.ts';
import type { PageDataContext, PageRecord, UrlService } from '#app/types/pages.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { CurrentUser, EventState } from '#app/types/state.ts';
import type { ItemTemplateNode, TemplateLink } from '#app/types/templates.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { AppLinkProps } from '../links/AppLink.tsx';

/** A route path, or a function that returns the path for an item. */
export type ItemPath = string | ((item: OpenRecord) => string | undefined);

/** Renders the nodes that are links. It also receives the node's attributes. */
export type LinkComponent = ComponentType<AppLinkProps>;

/** Props of an item template, also passed to every registered part. */
export interface ItemTemplateProps<NodeFields = OpenRecord> {
  /** A part declares in `NodeFields` the fields of its node that only it reads. */
  template: (ItemTemplateNode & Partial<NodeFields>) | null | undefined;
  /** The item. */
  data?: OpenRecord | null | undefined;
  datacontext?: PageDataContext | undefined;
  user?: CurrentUser | null | undefined;
  page?: PageRecord | undefined;
  theme?: BlocTheme | null | undefined;
  i18n?: I18nState | undefined;
  urlservice?: UrlService | undefined;
  event?: EventState | undefined;
  /** Either makes the item's root node a link. */
  link?: TemplateLink | null | undefined;
  /** Null for an item that leads nowhere, although it has an `onClick`. */
  linkto?: ItemPath | null | undefined;
  /** The item's link, for child nodes with `useItemLink`. */
  itemlink?: TemplateLink | null | undefined;
  itemlinkto?: ItemPath | null | undefined;
  linkComponent?: LinkComponent | undefined;
  onClick?: ((item: OpenRecord, event: MouseEvent) => void) | undefined;
  /** In the user's agenda: removes the item, if it is a session. */
  unregister?: ((event: MouseEvent) => void) | undefined;
  /** Leaves the agenda button out. */
  disableFavLink?: boolean | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Field definitions of the item's entity kind, used for field labels. */
  fieldtemplate?: FieldTemplateRecord | null | undefined;
  onFieldNavigation?:
    | ((fieldName: string, value: unknown, datacontext: PageDataContext | undefined) => void)
    | undefined;
  /**
   * `data` again, if it is stored in an organiser's template: its markup may then use classes and styles. Not a
   * flag, which a part would pass on with its props to the records that it renders.
   */
  templateData?: OpenRecord | null | undefined;
  /** In-place editing, for an embedding editor only. */
  contentEditable?: boolean | undefined;
  onEdit?: ((node: ItemTemplateNode) => void) | undefined;
  onEditData?: ((item: OpenRecord) => void) | undefined;
}
