/*
 * Turns a template node into DOM attributes in two stages. The first merges the node's fixed
 * settings with the given class and style, the hover state and the classes that depend on data.
 * The second writes bound values over such a set of attributes, then passes the link and source
 * URLs through the URL helpers. Both stages look values up through the item scope, so the page's
 * data context takes precedence over the item.
 */
import { classNames } from '#app/helpers/classNames.ts';
import {
  organiserUrl,
  safeExternalUrl,
  safeSourceUrl,
  templatedString,
  websiteUrl,
} from '#app/helpers/utils.ts';
import type { ItemTemplateBinding, ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { getScopeValue, matchesConditions, withValueAt } from './itemScope.ts';
import type { ItemTemplateProps } from './itemTypes.ts';
import { processConverters } from './valueConverters.ts';

/** Computes the DOM attributes of an item-template node. */

export type Attributes = Record<string, unknown>;

type StyleProps = Pick<ItemTemplateProps, 'className' | 'style'>;

function getDynamicClasses({ dynamicClasses }: ItemTemplateNode, item: ItemTemplateProps): string {
  if (!dynamicClasses) return '';
  const names = dynamicClasses.map(({ name, prefix = '' }) => {
    const value = getScopeValue(item, name);
    // Objects and arrays are left out, since they would turn into meaningless class names.
    const isName = value === true || typeof value === 'string' || typeof value === 'number';
    // The value 3 with the prefix "level-" gives "level-3", and true with "is-" gives "is-true";
    // 0, false and an empty string give no class.
    return isName && Boolean(value) && `${prefix}${value}`;
  });
  return classNames(...names);
}

function getConditionalClasses({ conditionalClasses }: ItemTemplateNode, item: ItemTemplateProps): string {
  if (!conditionalClasses) return '';
  // These conditions see only the data context, not the item's own record.
  const isMet = (name: string) => matchesConditions(conditionalClasses[name] ?? [], item.datacontext);
  return classNames(...Object.keys(conditionalClasses).filter(isMet));
}

export function getNodeAttributes(
  node: ItemTemplateNode,
  given: StyleProps,
  item: ItemTemplateProps,
  { translate, translateBag }: I18nResource,
  isHovered = false,
): Attributes {
  const { blocStyle, hover, placeholder, role, href, src, rel, target } = node;
  // An empty class list becomes undefined, so that no empty attribute is rendered. `blocStyle` may
  // be one name or a list: ["a", "b"] gives "bloc-a bloc-b".
  const attributes: Attributes = {
    className:
      classNames(
        given.className,
        node.className,
        isHovered && hover?.className,
        getDynamicClasses(node, item),
        getConditionalClasses(node, item),
        blocStyle &&
          [blocStyle]
            .flat()
            .map((name) => `bloc-${name}`)
            .join(' '),
        node.isCard && 'card',
      ) || undefined,
  };
  // A class name that an organiser has written, such as "card", brings its own style sheet.
  if (node.isCard) attributes['data-card'] = true;
  if (node.style || given.style || hover?.style) {
    // Later spreads win: the hover style overrides the given style, which overrides the node's
    // own.
    attributes.style = { ...node.style, ...given.style, ...(isHovered && hover?.style) };
  }
  if (placeholder) {
    attributes.placeholder =
      typeof placeholder === 'string' ? translate(placeholder) : translateBag(placeholder);
  }
  if (role) attributes.role = role;
  if (href) attributes.href = href;
  if (src) attributes.src = src;
  if (rel) attributes.rel = rel;
  if (target) attributes.target = target;
  // The node's `properties` come last and replace computed attributes of the same name outright; a
  // `className` there is not merged with the classes above.
  return Object.assign(attributes, node.properties);
}

/** The exhibitors' and people's field, as `SocialLinks` reads it. */
const isWebsite = ({ fields, target }: ItemTemplateBinding) =>
  target === 'href' && /(^|\.)website$/.test(fields?.[0]?.name ?? '');

// Item data must never run as code, so it cannot be bound to event handlers or raw markup.
const isForbidden = (target: string) => /^(on|dangerouslysetinnerhtml|srcdoc|ref\b)/i.test(target);

function getBoundValue(
  { template, fields = [], converters }: ItemTemplateBinding,
  props: ItemTemplateProps,
  { translateBag }: I18nResource,
): unknown {
  // The order of the values is the order of the output: the binding's template, then for each
  // field its template followed by its named value.
  const values: unknown[] = template ? [templatedString(template, props.datacontext)] : [];
  for (const field of fields) {
    if (field.template) values.push(templatedString(field.template, props.datacontext));
    if (field.name) values.push(getScopeValue(props, field.name));
  }
  // Converters get the separate raw values, before language bags are translated and everything is
  // joined.
  if (converters?.length) return processConverters(values, converters);
  const isBag = (value: unknown) => typeof value === 'object' && value && !Array.isArray(value);
  // Joining turns null and undefined into empty text, so "A", null and 3 give "A3".
  return values.map((value) => (isBag(value) ? translateBag(value as never) : value)).join('');
}

/** Only organisers may link to other apps, so the scheme must be in the template, not in the item's data. */
function hasOwnScheme(node: ItemTemplateNode): boolean {
  const binding = node.bindings?.find(({ target }) => target === 'href');
  // Without a binding the href comes from the node itself and counts as the organiser's. A
  // template such as "mailto:" plus a placeholder passes; a binding with only a field name does
  // not.
  return !binding || /^[\w+.-]+:/.test(binding.template ?? binding.fields?.[0]?.template ?? '');
}

/** Applies the node's bindings to its attributes, and removes unsafe URLs such as "javascript:". */
export function bindAttributes(
  attributes: Attributes,
  node: ItemTemplateNode,
  props: ItemTemplateProps,
  resource: I18nResource,
): Attributes {
  let bound = attributes;
  for (const binding of node.bindings ?? []) {
    if (isForbidden(binding.target)) continue;
    // A dotted target such as "style.color" sets the nested value. Each binding yields a copy, so
    // the attributes passed in stay unchanged by this step.
    bound = withValueAt(bound, binding.target, getBoundValue(binding, props, resource));
  }
  // Read after the loop, so that the URL helpers below see fixed and bound values alike.
  const { href, src, to } = bound;
  if (href != null) {
    const url = String(href);
    const urlOf = hasOwnScheme(node) ? organiserUrl : safeExternalUrl;
    // A website field, such as "website" or "contact.website", goes through `websiteUrl` first, so
    // the scheme check applies to the final form of the URL.
    bound.href = urlOf(node.bindings?.some(isWebsite) ? websiteUrl(url) : url);
  }
  if (to != null) bound.to = safeExternalUrl(String(to));
  if (src != null) bound.src = safeSourceUrl(String(src));
  return bound;
}
