import { classNames } from '#app/helpers/classNames.ts';
import { safeExternalUrl, safeSourceUrl, templatedString } from '#app/helpers/utils.ts';
import type { ItemTemplateBinding, ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { getMember, holds, withMember } from './itemMembers.ts';
import type { ItemTemplateProps } from './itemTypes.ts';
import { processConverters } from './valueConverters.ts';

/** The attributes of the element that a node of an item template is drawn as. */

export type Attributes = Record<string, unknown>;

function getDynamicClasses({ dynamicClasses = [] }: ItemTemplateNode, props: ItemTemplateProps): string[] {
  return dynamicClasses.flatMap(({ name, prefix = '' }) => {
    const value = getMember(props, name);
    const isName = value === true || (value && (typeof value === 'string' || typeof value === 'number'));
    return isName ? [`${prefix}${value}`] : [];
  });
}

function getClasses(node: ItemTemplateNode, props: ItemTemplateProps, isHovered: boolean): string {
  const { conditionalClasses = {}, blocStyle = [] } = node;
  return classNames(
    props.className !== node.className && props.className,
    node.className,
    isHovered && node.hover?.className,
    ...getDynamicClasses(node, props),
    ...Object.keys(conditionalClasses).filter((name) =>
      holds(conditionalClasses[name] ?? [], props.datacontext),
    ),
    ...[blocStyle].flat().map((name) => `bloc-${name}`),
    node.isCard && 'card',
  );
}

export function getNodeAttributes(
  node: ItemTemplateNode,
  props: ItemTemplateProps,
  { translate, translateBag }: I18nResource,
  isHovered = false,
): Attributes {
  const { placeholder, role, href, src, rel, target } = node;
  const given = {
    className: getClasses(node, props, isHovered) || undefined,
    style: { ...node.style, ...props.style, ...(isHovered && node.hover?.style) },
    placeholder: typeof placeholder === 'string' ? translate(placeholder) : translateBag(placeholder),
    role,
    href,
    src,
    rel,
    target,
  };
  const attributes: Attributes = {};
  for (const [name, value] of Object.entries(given)) {
    if (value) attributes[name] = value;
  }
  return Object.assign(attributes, node.properties);
}

// Data of an item is never code: no event handlers, no markup.
const isForbidden = (target: string) => /^(on|dangerouslysetinnerhtml|srcdoc|ref\b)/i.test(target);

function getBoundValue(
  { template, fields = [], converters }: ItemTemplateBinding,
  props: ItemTemplateProps,
  { translateBag }: I18nResource,
): unknown {
  const values: unknown[] = template ? [templatedString(template, props.datacontext)] : [];
  for (const field of fields) {
    if (field.template) values.push(templatedString(field.template, props.datacontext));
    if (field.name) values.push(getMember(props, field.name));
  }
  if (converters?.length) return processConverters(values, converters);
  const isBag = (value: unknown) => typeof value === 'object' && value && !Array.isArray(value);
  return values.map((value) => (isBag(value) ? translateBag(value as never) : value)).join('');
}

/** Writes the values that the node binds to its attributes, and takes out addresses that would run as code. */
export function bindAttributes(
  attributes: Attributes,
  node: ItemTemplateNode,
  props: ItemTemplateProps,
  resource: I18nResource,
): Attributes {
  let bound = attributes;
  for (const binding of node.bindings ?? []) {
    if (isForbidden(binding.target)) continue;
    bound = withMember(bound, binding.target, getBoundValue(binding, props, resource));
  }
  const { href, src, to } = bound;
  if (href != null) bound.href = safeExternalUrl(String(href));
  if (to != null) bound.to = safeExternalUrl(String(to));
  if (src != null) bound.src = safeSourceUrl(String(src));
  return bound;
}
