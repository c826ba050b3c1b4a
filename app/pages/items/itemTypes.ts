import type { ComponentType, CSSProperties, MouseEvent } from 'react';
import type { BlocTheme } from '#app/types/config.ts';
import type { PageDataContext, PageRecord, UrlService } from '#app/types/pages.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { CurrentUser, EventState } from '#app/types/state.ts';
import type { ItemTemplateNode, TemplateLink } from '#app/types/templates.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { AppLinkProps } from '../links/AppLink.tsx';

/** A route path, or what gives the one of an item. */
export type ItemPath = string | ((item: OpenRecord) => string | undefined);

/** What draws a node that is a link; the node's own attributes come along. */
export type LinkComponent = ComponentType<AppLinkProps>;

/** What a node of an item template is drawn from. Registered parts get all of it too. */
export interface ItemTemplateProps {
  template: ItemTemplateNode | null | undefined;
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
  linkto?: ItemPath | null | undefined;
  /** The same for those nodes inside that ask for the item's link. */
  itemlink?: TemplateLink | null | undefined;
  itemlinkto?: ItemPath | null | undefined;
  linkComponent?: LinkComponent | undefined;
  onClick?: ((item: OpenRecord, event: MouseEvent) => void) | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Of the item's kind, for the labels of its fields. */
  fieldtemplate?: FieldTemplateRecord | null | undefined;
  onFieldNavigation?:
    | ((fieldName: string, value: unknown, datacontext: PageDataContext | undefined) => void)
    | undefined;
  /** In-place editing, for an embedding editor only. */
  contentEditable?: boolean | undefined;
  onEdit?: ((node: ItemTemplateNode) => void) | undefined;
  onEditData?: ((item: OpenRecord) => void) | undefined;
}
