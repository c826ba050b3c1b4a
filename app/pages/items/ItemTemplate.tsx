import { createElement, type KeyboardEvent, type MouseEvent, memo, type ReactNode, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { sanitizeHtmlString } from '#app/helpers/utils.ts';
import { isInShell } from '#app/platform/shell.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { BlocFieldTemplate, ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';
import { AppLink, type AppLinkProps } from '../links/AppLink.tsx';
import { TemplateLabel } from './editableTexts.tsx';
import { drawField } from './ItemTemplateBlocField.tsx';
import { isNodeShown } from './itemMembers.ts';
import { getItemTemplatePart, hasAsyncItemTemplatePart } from './itemTemplateParts.ts';
import type { ItemPath, ItemTemplateProps } from './itemTypes.ts';
import { type Attributes, bindAttributes, getNodeAttributes } from './nodeAttributes.ts';
import { RegisteredPart } from './RegisteredPart.tsx';

/** What differs between the nodes of one item: their links, clicks and looks. */
type NodePlace = Pick<
  ItemTemplateProps,
  'className' | 'style' | 'link' | 'linkto' | 'itemlink' | 'itemlinkto' | 'onClick' | 'onEdit'
>;

interface NodeInputs {
  node: ItemTemplateNode;
  place: NodePlace;
  item: ItemTemplateProps;
  resource: I18nResource;
}

/**
 * Draws one item as its template says: a tree of elements and registered parts. One component draws the whole tree,
 * since lists have hundreds of items; only parts and nodes with a state are components of their own.
 */
export const ItemTemplate = memo((item: ItemTemplateProps) =>
  drawNode(item.template, item, item, useI18nResource()),
);

function drawNode(
  node: ItemTemplateNode | null | undefined,
  place: NodePlace,
  item: ItemTemplateProps,
  resource: I18nResource,
): ReactNode {
  if (!node?.type) {
    return (
      <div className="empty" hidden>
        No content to show...
      </div>
    );
  }
  if (!isNodeShown(node, item)) return null;
  const { type, className } = node;
  if (getItemTemplatePart(type) || hasAsyncItemTemplatePart(type)) {
    const inputs = { ...item, ...place, template: node, className: place.className ?? className };
    return <RegisteredPart name={type} inputs={{ ...inputs, ...node.properties }} />;
  }
  const inputs = { node, place, item, resource };
  return node.hover ? <HoverableNode {...inputs} /> : drawElement(inputs);
}

function HoverableNode(inputs: NodeInputs) {
  const [isHovered, setHovered] = useState(false);
  return drawElement(inputs, isHovered, {
    onPointerEnter: () => setHovered(true),
    onPointerLeave: () => setHovered(false),
  });
}

const withoutContent = new Set(['img', 'input', 'br', 'hr']);

function drawElement(inputs: NodeInputs, isHovered = false, listeners?: Attributes): ReactNode {
  const { node, place, item, resource } = inputs;
  const { type, html } = node;
  const target = item.contentEditable ? undefined : getLinkTarget(node, place, item);
  const attributes = bindAttributes(
    { ...getNodeAttributes(node, place, item, resource, isHovered), ...listeners, ...target },
    node,
    item,
    resource,
  );
  if (!item.contentEditable) addClick(attributes, inputs, Boolean(target));

  if (target) return drawLink(inputs, attributes);
  if (withoutContent.has(type)) return drawBare(type, attributes);
  if (!html || typeof html !== 'string') return createElement(type, attributes, ...drawContent(inputs));
  const markup = { __html: sanitizeHtmlString(resource.translate(html)) };
  return createElement(type, { ...attributes, dangerouslySetInnerHTML: markup });
}

/** Pictures load when they come near the screen, and are decoration unless the template names them. */
const pictureAttributes = { alt: '', loading: 'lazy', decoding: 'async' };

const drawBare = (type: string, attributes: Attributes) =>
  createElement(type, type === 'img' ? { ...pictureAttributes, ...attributes } : attributes);

/** Where a node leads, as the attributes of its link; nothing for a node that is none. */
function getLinkTarget(
  node: ItemTemplateNode,
  { link: ownLink, linkto, itemlink, itemlinkto }: NodePlace,
  { data, datacontext }: ItemTemplateProps,
): Attributes | undefined {
  const routeTo = (path: ItemPath) => {
    const to = typeof path === 'function' ? path(data ?? {}) : path;
    return to ? { to, datacontext } : undefined;
  };
  if (linkto && !node.doNotApplyLink) return routeTo(linkto);
  const link = node.link || (!node.doNotApplyLink && ownLink) || (node.useItemLink && itemlink);
  if (link) return { link, data, datacontext };
  return node.useItemLink && itemlinkto ? routeTo(itemlinkto) : undefined;
}

function drawLink(inputs: NodeInputs, attributes: Attributes): ReactNode {
  const { type, html } = inputs.node;
  const { linkComponent = AppLink } = inputs.item;
  const { to, link, data, datacontext, onClick, 'aria-label': ariaLabel, ...own } = attributes;
  const target = { to, link, data, datacontext, onClick, ariaLabel } as AppLinkProps;
  // A picture stays one, inside its link.
  if (withoutContent.has(type)) return createElement(linkComponent, target, drawBare(type, own));
  const content =
    html && typeof html === 'string'
      ? [<MarkupText key="html" text={inputs.resource.translate(html)} />]
      : drawContent(inputs);
  const role = type === 'button' && { role: type };
  return createElement(linkComponent, { ...role, ...own, ...target }, ...content);
}

/** What a click on the element does beside following its link. */
function addClick(
  attributes: Attributes,
  { node: { type }, place, item }: NodeInputs,
  isLink: boolean,
): void {
  const { href, target } = attributes;
  const { onClick, itemlink, itemlinkto } = place;
  const address = !isLink && type === 'a' && typeof href === 'string' ? href : undefined;
  if (!onClick && !address) return;

  const opensWindow = target === 'blank' || target === '_blank';
  const leavesShell = isInShell() && (opensWindow || address?.startsWith('http'));
  attributes.onClick = (event: MouseEvent) => {
    onClick?.(item.data ?? {}, event);
    // The item around it must not lead elsewhere at the same time.
    if (itemlink || itemlinkto) event.stopPropagation();
    if (!address || !leavesShell) return;
    event.preventDefault();
    openInSystemBrowser(address);
  };
  if (opensWindow) attributes.rel ??= 'noopener';
  if (!onClick) return;
  attributes.className = classNames(attributes.className as string | undefined, 'clickable');
  // Whoever has no pointer reaches links and buttons anyway.
  if (isLink || address || type === 'button') return;
  attributes.role ??= 'link';
  Object.assign(attributes, { tabIndex: 0, onKeyDown: clickByKey });
}

function clickByKey({ key, target, currentTarget }: KeyboardEvent<HTMLElement>) {
  if (key === 'Enter' && target === currentTarget) currentTarget.click();
}

/** What the nodes inside an item don't get of it. */
const ofTheWholeItem: NodePlace = {
  className: undefined,
  style: undefined,
  link: undefined,
  linkto: undefined,
  onClick: undefined,
  onEdit: undefined,
};

/** The title of the node, its fields and the nodes inside it. */
function drawContent({ node, place, item, resource }: NodeInputs): ReactNode[] {
  const { title, fields, blocs, html } = node;
  const { contentEditable: editable, onEditData } = item;
  const edit = (change: Partial<ItemTemplateNode>) => place.onEdit?.({ ...node, ...change });
  const drawLabel = (member: 'title' | 'html') => (
    <TemplateLabel
      text={node[member]}
      language={resource.i18n.currentLanguageCode}
      editable={editable}
      onEdit={(text: Label) => edit({ [member]: text })}
    />
  );
  if (html) return [drawLabel('html')];

  const content: ReactNode[] = [
    title && <h4 className="bloc-accent template-bloc-title">{drawLabel('title')}</h4>,
  ];
  fields?.forEach((field, index) => {
    const edits = editable && {
      onFieldEdited: (changed: BlocFieldTemplate) => edit({ fields: fields.with(index, changed) }),
      onDataEdited: onEditData,
    };
    const drawn = drawField(field, item, resource, edits || undefined);
    content.push(createElement('span', null, index > 0 && ' ', drawn));
  });
  if (!blocs) return content;
  const inside: NodePlace = {
    ...ofTheWholeItem,
    itemlink: place.link ?? place.itemlink,
    itemlinkto: place.linkto ?? place.itemlinkto,
  };
  blocs.forEach((child, index) => {
    const onEdit = (changed: ItemTemplateNode) => edit({ blocs: blocs.with(index, changed) });
    content.push(drawNode(child, editable ? { ...inside, onEdit } : inside, item, resource));
  });
  return content;
}
