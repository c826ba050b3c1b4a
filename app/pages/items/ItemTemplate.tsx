import { createElement, type KeyboardEvent, type MouseEvent, memo, type ReactNode, useState } from 'react';
import { useI18nResource } from '#app/components/I18NStateContext.tsx';
import { MarkupText } from '#app/components/MarkupText.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { sanitizeHtmlString } from '#app/helpers/utils.ts';
import { isInShell } from '#app/platform/shell.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';
import { AppLink, type AppLinkProps } from '../AppLink.tsx';
import { TemplateLabel } from './editableTexts.tsx';
import { drawField } from './ItemTemplateBlocField.tsx';
import { isNodeShown } from './itemMembers.ts';
import { getItemTemplatePart, hasAsyncItemTemplatePart } from './itemTemplateParts.ts';
import type { ItemPath, ItemTemplateProps } from './itemTypes.ts';
import { type Attributes, bindAttributes, getNodeAttributes } from './nodeAttributes.ts';
import { RegisteredPart } from './RegisteredPart.tsx';

/**
 * Draws one item as its template says: a tree of elements and registered parts. One component draws the whole tree,
 * since lists have hundreds of items; only parts and nodes with a state are components of their own.
 */
export const ItemTemplate = memo((props: ItemTemplateProps) => drawNode(props, useI18nResource()));

function drawNode(props: ItemTemplateProps, resource: I18nResource): ReactNode {
  const { template: node } = props;
  if (!node?.type) {
    return (
      <div className="empty" hidden>
        No content to show...
      </div>
    );
  }
  if (!isNodeShown(node, props)) return null;
  const { type } = node;
  if (getItemTemplatePart(type) || hasAsyncItemTemplatePart(type)) {
    const inputs = { ...props, className: props.className ?? node.className, ...node.properties };
    return <RegisteredPart name={type} inputs={inputs} />;
  }
  if (node.hover) return <HoverableNode node={node} props={props} resource={resource} />;
  return drawElement(node, props, resource, getNodeAttributes(node, props, resource));
}

interface HoverableNodeProps {
  node: ItemTemplateNode;
  props: ItemTemplateProps;
  resource: I18nResource;
}

function HoverableNode({ node, props, resource }: HoverableNodeProps) {
  const [isHovered, setHovered] = useState(false);
  return drawElement(node, props, resource, {
    ...getNodeAttributes(node, props, resource, isHovered),
    onPointerEnter: () => setHovered(true),
    onPointerLeave: () => setHovered(false),
  });
}

const withoutContent = new Set(['img', 'input', 'br', 'hr']);

function drawElement(
  node: ItemTemplateNode,
  props: ItemTemplateProps,
  resource: I18nResource,
  ownAttributes: Attributes,
): ReactNode {
  const { type } = node;
  const target = props.contentEditable ? undefined : getLinkTarget(node, props);
  const attributes = bindAttributes({ ...ownAttributes, ...target }, node, props, resource);
  if (!props.contentEditable) Object.assign(attributes, getClickAttributes(type, attributes, props, target));

  if (target) return drawLink(node, attributes, props, resource);
  if (withoutContent.has(type)) return drawBare(type, attributes);
  if (typeof node.html !== 'string') {
    return createElement(type, attributes, ...drawContent(node, props, resource));
  }
  const html = sanitizeHtmlString(resource.translate(node.html));
  return createElement(type, { ...attributes, dangerouslySetInnerHTML: { __html: html } });
}

/** Pictures load when they come near the screen, and are decoration unless the template names them. */
const pictureAttributes = { alt: '', loading: 'lazy', decoding: 'async' };

const drawBare = (type: string, attributes: Attributes) =>
  createElement(type, type === 'img' ? { ...pictureAttributes, ...attributes } : attributes);

/** Where a node leads, as the attributes of its link; nothing for a node that is none. */
function getLinkTarget(node: ItemTemplateNode, props: ItemTemplateProps): Attributes | undefined {
  const { data, datacontext, linkto, itemlink, itemlinkto } = props;
  const routeTo = (path: ItemPath) => {
    const to = typeof path === 'function' ? path(data ?? {}) : path;
    return to ? { to, datacontext } : undefined;
  };
  if (linkto && !node.doNotApplyLink) return routeTo(linkto);
  const link = node.link || (!node.doNotApplyLink && props.link) || (node.useItemLink && itemlink);
  if (link) return { link, data, datacontext };
  return node.useItemLink && itemlinkto ? routeTo(itemlinkto) : undefined;
}

function drawLink(
  node: ItemTemplateNode,
  attributes: Attributes,
  props: ItemTemplateProps,
  resource: I18nResource,
): ReactNode {
  const { type, html } = node;
  const { linkComponent = AppLink } = props;
  const { to, link, data, datacontext, onClick, 'aria-label': ariaLabel, ...own } = attributes;
  const target = { to, link, data, datacontext, onClick, ariaLabel } as AppLinkProps;
  // A picture stays one, inside its link.
  if (withoutContent.has(type)) return createElement(linkComponent, target, drawBare(type, own));
  const content =
    typeof html === 'string'
      ? [<MarkupText key="html" text={resource.translate(html)} />]
      : drawContent(node, props, resource);
  return createElement(
    linkComponent,
    { ...(type === 'button' && { role: type }), ...own, ...target },
    ...content,
  );
}

/** What a click on the element does beside following its link. */
function getClickAttributes(
  type: string,
  { className, role = 'link', href, target, rel = 'noopener' }: Attributes,
  { onClick, data, itemlink, itemlinkto }: ItemTemplateProps,
  link: Attributes | undefined,
): Attributes {
  const address = !link && type === 'a' && typeof href === 'string' ? href : undefined;
  if (!onClick && !address) return {};
  const opensWindow = ['blank', '_blank'].includes(String(target));
  const leavesShell = isInShell() && (opensWindow || address?.startsWith('http'));
  const click = (event: MouseEvent) => {
    onClick?.(data ?? {}, event);
    // The item around it must not lead elsewhere at the same time.
    if (itemlink || itemlinkto) event.stopPropagation();
    if (!address || !leavesShell) return;
    event.preventDefault();
    openInSystemBrowser(address);
  };
  // Whoever has no pointer reaches links and buttons anyway, and the rest by these.
  const reachable = { role, tabIndex: 0, onKeyDown: clickByKey };
  return {
    onClick: click,
    ...(opensWindow && { rel }),
    ...(onClick && { className: classNames(className as string | undefined, 'clickable') }),
    ...(onClick && !link && !address && type !== 'button' && reachable),
  };
}

function clickByKey({ key, target, currentTarget }: KeyboardEvent<HTMLElement>) {
  if (key === 'Enter' && target === currentTarget) currentTarget.click();
}

/** The title of the node, its fields and the nodes inside it. */
function drawContent(node: ItemTemplateNode, props: ItemTemplateProps, resource: I18nResource): ReactNode[] {
  const { title, fields = [], blocs = [], html } = node;
  const { contentEditable: editable, onEdit, onEditData } = props;
  const language = resource.i18n.currentLanguageCode;
  const edit = (change: Partial<ItemTemplateNode>) => onEdit?.({ ...node, ...change });
  const drawLabel = (member: 'title' | 'html') => (
    <TemplateLabel
      text={node[member]}
      language={language}
      editable={editable}
      onEdit={(text: Label) => edit({ [member]: text })}
    />
  );
  if (html) return [drawLabel('html')];
  return [
    title && <h4 className="bloc-accent template-bloc-title">{drawLabel('title')}</h4>,
    ...fields.map((field, index) =>
      createElement(
        'span',
        null,
        index > 0 && ' ',
        drawField(
          {
            ...props,
            className: field.className as string | undefined,
            blocFieldTemplate: field,
            onDataEdited: onEditData,
            onFieldEdited: (changed) => edit({ fields: fields.with(index, changed) }),
          },
          resource,
        ),
      ),
    ),
    ...blocs.map((child, index) =>
      drawNode(
        {
          ...props,
          template: child,
          className: undefined,
          style: undefined,
          link: undefined,
          linkto: undefined,
          onClick: undefined,
          itemlink: props.link ?? props.itemlink,
          itemlinkto: props.linkto ?? props.itemlinkto,
          onEdit: (changed) => edit({ blocs: blocs.with(index, changed) }),
        },
        resource,
      ),
    ),
  ];
}
