/*
 * Turns a template tree and one item's data into React elements. `renderNode` decides for each
 * node whether it is hidden, a registered part or an element, and `renderElement` and
 * `renderContent` call it again for the children. Two sets of props travel down: `item` stays the
 * same for the whole tree, while `nodeProps` is rebuilt below each element, so that links and
 * handlers of the root don't repeat on its descendants. Edits take the opposite way: each node
 * copies itself with the change and passes the copy to its parent's `onEdit`.
 */
import { createElement, type MouseEvent, memo, type ReactNode, type SyntheticEvent, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { sanitizeHtmlString } from '#app/helpers/utils.ts';
import type { BlocFieldTemplate, ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';
import { PartBoundary } from '../frame/PartBoundary.tsx';
import { AppLink, type AppLinkProps } from '../links/AppLink.tsx';
import { clickOnEnter } from '../links/linkRole.ts';
import { TemplateLabel } from './editableTexts.tsx';
import { renderField } from './ItemTemplateBlocField.tsx';
import { isNodeShown } from './itemScope.ts';
import { getItemTemplatePart, hasAsyncItemTemplatePart } from './itemTemplateParts.ts';
import type { ItemPath, ItemTemplateProps } from './itemTypes.ts';
import { type Attributes, bindAttributes, getNodeAttributes } from './nodeAttributes.ts';
import { RegisteredPart } from './RegisteredPart.tsx';

/** The props that vary between the nodes of one item: links, handlers and styles. */
type NodeProps = Pick<
  ItemTemplateProps,
  'className' | 'style' | 'link' | 'linkto' | 'itemlink' | 'itemlinkto' | 'onClick' | 'onEdit'
>;

interface NodeInputs {
  node: ItemTemplateNode;
  nodeProps: NodeProps;
  item: ItemTemplateProps;
  resource: I18nResource;
}

/**
 * Renders one item from its template, a tree of elements and registered parts. A single component renders the
 * whole tree because lists have hundreds of items; only parts and stateful nodes are separate components.
 */
export const ItemTemplate = memo((item: ItemTemplateProps) => (
  <PartBoundary name="item" record={item.data}>
    <ItemTree {...item} />
  </PartBoundary>
));

/**
 * At the root, the item's props serve as the node's props too, which is how the caller's class,
 * link and handlers reach the outermost element.
 */
const ItemTree = (item: ItemTemplateProps) => renderNode(item.template, item, item, useI18nResource());

/**
 * A plain function and no component, so it must not call hooks; `resource` is passed along for
 * that reason. A node without a type gives a hidden placeholder before its conditions are looked
 * at.
 */
function renderNode(
  node: ItemTemplateNode | null | undefined,
  nodeProps: NodeProps,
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
    // The order of the spreads matters. The undefined values in a child's `nodeProps` overwrite
    // the root's link and handlers from `item`, and the template's own `properties` win over
    // everything.
    const inputs = { ...item, ...nodeProps, template: node, className: nodeProps.className ?? className };
    return <RegisteredPart name={type} inputs={{ ...inputs, ...node.properties }} />;
  }
  const inputs = { node, nodeProps, item, resource };
  return node.hover ? <HoverableNode {...inputs} /> : renderElement(inputs);
}

/**
 * Hovering needs state, so such a node is a component of its own and a change renders just this
 * node and its content again.
 */
function HoverableNode(inputs: NodeInputs) {
  const [isHovered, setHovered] = useState(false);
  return renderElement(inputs, isHovered, {
    onPointerEnter: () => setHovered(true),
    onPointerLeave: () => setHovered(false),
  });
}

const voidElements = new Set(['img', 'input', 'br', 'hr']);

/**
 * Later sources win: the link's attributes replace the listeners and the node's own attributes,
 * and bindings are applied on top of them.
 */
function renderElement(inputs: NodeInputs, isHovered = false, listeners?: Attributes): ReactNode {
  const { node, nodeProps, item, resource } = inputs;
  const { type, html } = node;
  const target = item.contentEditable ? undefined : getLinkTarget(node, nodeProps, item);
  const attributes = bindAttributes(
    { ...getNodeAttributes(node, nodeProps, item, resource, isHovered), ...listeners, ...target },
    node,
    item,
    resource,
  );
  // This has to follow the bindings, since it reads `href` and `target`, which a binding may have
  // set.
  if (!item.contentEditable) addClickHandler(attributes, inputs, Boolean(target));

  if (target) return renderLink(inputs, attributes);
  if (voidElements.has(type)) return renderVoidElement(type, attributes);
  // An `html` with a text per language is no string and goes through `renderContent`. A string is
  // translated and sanitised here, and React allows no children beside it.
  if (!html || typeof html !== 'string') return createElement(type, attributes, ...renderContent(inputs));
  const markup = { __html: sanitizeHtmlString(resource.translate(html)) };
  return createElement(type, { ...attributes, 'data-html': true, dangerouslySetInnerHTML: markup });
}

const markFailure = ({ currentTarget, type }: SyntheticEvent) =>
  currentTarget.toggleAttribute('data-failed', type === 'error');

/** Images load lazily and are decorative unless the template sets an alt text. */
const pictureAttributes = {
  alt: '',
  loading: 'lazy',
  decoding: 'async',
  onLoad: markFailure,
  onError: markFailure,
};

/**
 * The template's attributes come last, so a bound alt text replaces the empty default.
 */
const renderVoidElement = (type: string, attributes: Attributes) =>
  createElement(type, type === 'img' ? { ...pictureAttributes, ...attributes } : attributes);

/** Returns the link attributes of a node, or undefined if it is not a link. */
function getLinkTarget(
  node: ItemTemplateNode,
  { link: ownLink, linkto, itemlink, itemlinkto }: NodeProps,
  { data, datacontext }: ItemTemplateProps,
): Attributes | undefined {
  // A function gets the item's data, or an empty object without any. If no path results, the node
  // is no link.
  const routeTo = (path: ItemPath) => {
    const to = typeof path === 'function' ? path(data ?? {}) : path;
    return to ? { to, datacontext } : undefined;
  };
  // `linkto` takes precedence, and if it yields no path, `link` is not tried. `doNotApplyLink`
  // blocks what the caller passed, but not the node's own `link`.
  if (linkto && !node.doNotApplyLink) return routeTo(linkto);
  const link = node.link || (!node.doNotApplyLink && ownLink) || (node.useItemLink && itemlink);
  if (link) return { link, data, datacontext };
  return node.useItemLink && itemlinkto ? routeTo(itemlinkto) : undefined;
}

function renderLink(inputs: NodeInputs, attributes: Attributes): ReactNode {
  const { type, html } = inputs.node;
  const { linkComponent = AppLink } = inputs.item;
  // Separates what the link needs from the rest. For a linked image, `src` and `alt` thus stay on
  // the image, while the target and the click handler go to the link around it.
  const { to, link, data, datacontext, onClick, 'aria-label': ariaLabel, ...own } = attributes;
  const target = { to, link, data, datacontext, onClick, ariaLabel } as AppLinkProps;
  // A void element such as an image is wrapped in the link instead of replaced by it.
  if (voidElements.has(type)) return createElement(linkComponent, target, renderVoidElement(type, own));
  const content =
    html && typeof html === 'string'
      ? [<MarkupText key="html" text={inputs.resource.translate(html)} />]
      : renderContent(inputs);
  const role = type === 'button' && { role: type };
  return createElement(linkComponent, { ...role, ...own, ...target }, ...content);
}

/**
 * Changes `attributes` in place. An anchor with its own `href` gets a handler even without
 * `onClick`, just to keep the click from the enclosing item's link.
 */
function addClickHandler(
  attributes: Attributes,
  { node: { type }, nodeProps, item }: NodeInputs,
  isLink: boolean,
): void {
  const { href, target } = attributes;
  const { onClick, itemlink, itemlinkto } = nodeProps;
  const url = !isLink && type === 'a' && typeof href === 'string' ? href : undefined;
  if (!onClick && !url) return;

  attributes.onClick = (event: MouseEvent) => {
    onClick?.(item.data ?? {}, event);
    // Don't also trigger the link of the enclosing item.
    if (itemlink || itemlinkto) event.stopPropagation();
  };
  if (target === 'blank' || target === '_blank') attributes.rel ??= 'noopener';
  if (!onClick) return;
  attributes.className = classNames(attributes.className as string | undefined, 'clickable');
  // Links and buttons are already keyboard-accessible. Beside `linkto`, `onClick` is no link of its own.
  if (isLink || url || type === 'button' || nodeProps.linkto !== undefined) return;
  attributes.role ??= 'link';
  Object.assign(attributes, { tabIndex: 0, onKeyDown: clickOnEnter });
}

/** Resets the props that child nodes must not inherit from the root node. */
const rootOnlyProps: NodeProps = {
  className: undefined,
  style: undefined,
  link: undefined,
  linkto: undefined,
  onClick: undefined,
  onEdit: undefined,
};

/** Renders the node's title, fields and child nodes. */
function renderContent({ node, nodeProps, item, resource }: NodeInputs): ReactNode[] {
  const { title, fields, blocs, html } = node;
  const { contentEditable: editable, onEditData } = item;
  const edit = (change: Partial<ItemTemplateNode>) => nodeProps.onEdit?.({ ...node, ...change });
  const renderLabel = (property: 'title' | 'html') => (
    <TemplateLabel
      text={node[property]}
      language={resource.i18n.currentLanguageCode}
      editable={editable}
      onEdit={(text: Label) => edit({ [property]: text })}
    />
  );
  // `html` replaces the title, fields and child nodes altogether.
  if (html) return [renderLabel('html')];

  const content: ReactNode[] = [
    title && <h4 className="bloc-accent template-bloc-title">{renderLabel('title')}</h4>,
  ];
  fields?.forEach((field, index) => {
    const edits = editable && {
      onFieldEdited: (changed: BlocFieldTemplate) => edit({ fields: fields.with(index, changed) }),
      onDataEdited: onEditData,
    };
    const rendered = renderField(field, item, resource, edits || undefined);
    // Children are passed as arguments and not as an array, so React asks for no keys. A space
    // separates each field from the one before.
    content.push(createElement('span', null, index > 0 && ' ', rendered));
  });
  if (!blocs) return content;
  // The root's link becomes `itemlink`, which is handed on unchanged from level to level, so a
  // node at any depth can apply it with `useItemLink`.
  const childProps: NodeProps = {
    ...rootOnlyProps,
    itemlink: nodeProps.link ?? nodeProps.itemlink,
    itemlinkto: nodeProps.linkto ?? nodeProps.itemlinkto,
  };
  blocs.forEach((child, index) => {
    // `with` copies the list, so the template itself is not changed. An edit in the second child
    // calls `edit` with a copy of `blocs` that differs at index 1.
    const onEdit = (changed: ItemTemplateNode) => edit({ blocs: blocs.with(index, changed) });
    content.push(renderNode(child, editable ? { ...childProps, onEdit } : childProps, item, resource));
  });
  return content;
}
