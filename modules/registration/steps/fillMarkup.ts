import { fillText } from '#app/components/labels/texts.ts';
import { safeExternalUrl } from '#app/helpers/urls/urls.ts';
import type { InjectMap } from '#app/types/texts.ts';

const urlAttributes = ['href', 'src', 'action', 'formaction', 'xlink:href'];

/** Browsers read the content of these as it is, without decoding entities. */
const rawElements = 'script, style, xmp, iframe, noembed, noframes, plaintext';

/** In a script's string, the value itself; anywhere else in a script, at most a syntax error. Numbers stay numbers. */
const asCode = (value: unknown): string => {
  const text = String(value ?? '');
  if (/^-?\d+(\.\d+)?$/.test(text)) return text;
  return text.replace(/\W/g, (unit) => `\\u${unit.charCodeAt(0).toString(16).padStart(4, '0')}`);
};

/**
 * Fills the placeholders of an organiser's markup whose scripts run. The values come from visitors and links, and no
 * single escaping is safe in a text, an attribute and a script alike, so each is filled in where it is in the tree.
 */
export function fillMarkup(html: string, values: InjectMap): string {
  const template = document.createElement('template');
  template.innerHTML = html;
  const code = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, asCode(value)]));

  function fillAttribute(attribute: Attr): void {
    const { name, value } = attribute;
    const isUrl = urlAttributes.includes(name);
    const isCode = name.startsWith('on') || name === 'srcdoc' || (isUrl && !safeExternalUrl(value));
    const filled = fillText(value, isCode ? code : values);
    if (filled !== value) attribute.value = isUrl && !isCode ? (safeExternalUrl(filled) ?? '') : filled;
  }

  // Where scripts run, this is never rendered, and older browsers would take an attribute's value in it for markup.
  for (const element of template.content.querySelectorAll('noscript')) element.remove();
  const nodes = document.createTreeWalker(template.content, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) {
    const node = nodes.currentNode;
    if (node instanceof Element) {
      for (const attribute of node.attributes) fillAttribute(attribute);
    } else if (node instanceof Text) {
      node.data = fillText(node.data, node.parentElement?.matches(rawElements) ? code : values);
    }
  }
  return template.innerHTML;
}
