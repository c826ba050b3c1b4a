import { decodeOnce } from '#app/helpers/urls/queryString.ts';
import { arraysEqual } from '#app/helpers/utils.ts';
import { importSheets } from './importedSheets.ts';
import { confineCss } from './liveCss.ts';
import type { LiveMarkup } from './liveMarkup.ts';
import { setSheets } from './liveSheets.ts';
import { createSheet, readRules, textOf } from './styleSheets.ts';

/**
 * Shows a speaker's markup in a shadow root, out of which neither its ids nor its style sheets reach. Inside, it has the
 * styles that it would have in the document: those of the app, of the event's theme, and of the live's own style sheets.
 */

const copies = new WeakMap<CSSStyleSheet, CSSStyleSheet>();

/** The text of a `style` element, if the browser can't write down all its rules (see `confineCss`). */
function sourceOf(sheet: CSSStyleSheet): string {
  const text = textOf(readRules(sheet) ?? []);
  const { ownerNode } = sheet;
  return text.includes(': ;') && ownerNode instanceof HTMLStyleElement ? ownerNode.textContent : text;
}

function copyOf(sheet: CSSStyleSheet): CSSStyleSheet {
  const copy = copies.get(sheet) ?? createSheet(sourceOf(sheet), sheet.media.mediaText);
  copies.set(sheet, copy);
  return copy;
}

/** What a copy lacks: all of another site's sheet, which can't be read, and the sheets that any other one imports. */
function missingSheets(sheet: CSSStyleSheet): CSSStyleSheet[] {
  const imports = readRules(sheet)?.filter((rule) => rule instanceof CSSImportRule);
  return imports?.flatMap(({ styleSheet }) => styleSheet ?? []) ?? [sheet];
}

function linkSheet(root: ShadowRoot, { href, media }: CSSStyleSheet): void {
  if (Array.from(root.children).some((child) => child instanceof HTMLLinkElement && child.href === href))
    return;
  const link = document.createElement('link');
  root.lastChild?.before(Object.assign(link, { rel: 'stylesheet', href, media: media.mediaText }));
}

/** A sheet's first layer wins over all that later ones call important. */
const standInRules = `@layer {
  [data-stand-in]::before, [data-stand-in]::after { content: none !important; display: none !important }
}`;

const facesIn = (rules: CSSRuleList): CSSRule[] =>
  Array.from(rules).flatMap((rule) => {
    if (rule instanceof CSSFontFaceRule) return rule;
    return 'cssRules' in rule ? facesIn(rule.cssRules as CSSRuleList) : [];
  });

/**
 * Selectors such as ".livesession .gift" name elements around the content, so each of these has a stand-in inside,
 * without a box or a style of its own.
 */
function createStandIn({ localName, id, className }: Element): HTMLElement {
  const standIn = Object.assign(document.createElement(localName), { id, className });
  standIn.setAttribute('role', 'presentation');
  standIn.dataset.standIn = '';
  standIn.style.cssText = 'all: inherit !important; display: contents !important';
  return standIn;
}

/** Browsers look for the part that a link names in the document only. */
function followFragment(event: Event): void {
  const href = (event.target as Element).closest('a')?.getAttribute('href');
  if (!href?.startsWith('#')) return;
  event.preventDefault();
  (event.currentTarget as ShadowRoot).getElementById(decodeOnce(href.slice(1)))?.scrollIntoView();
}

export interface ShadowContent {
  /** To be called when the document's style sheets may have changed. */
  updateStyles(): void;
  disconnect(): void;
}

export function showInShadow(host: HTMLElement, { content, styles }: LiveMarkup): ShadowContent {
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' });
  const standIns = new Map<Node, Element>();
  let inner: Node = content;
  for (let outer = host.parentElement; outer; outer = outer.parentElement) {
    const standIn = createStandIn(outer);
    standIn.append(inner);
    standIns.set(outer, standIn);
    inner = standIn;
  }
  root.replaceChildren(inner);

  const classes = new MutationObserver((changes) => {
    for (const { target } of changes)
      standIns.get(target)?.setAttribute('class', (target as Element).className);
  });
  for (const outer of standIns.keys()) classes.observe(outer, { attributeFilter: ['class'] });

  const first = createSheet(standInRules);
  let own = styles.map((css) => confineCss(css));
  let adopted: CSSStyleSheet[] = [];
  function updateStyles(): void {
    const copied = Array.from(document.styleSheets, copyOf);
    const sheets = [first, ...copied, ...document.adoptedStyleSheets, ...own];
    if (arraysEqual(sheets, adopted)) return;
    adopted = sheets;
    root.adoptedStyleSheets = sheets;
    for (const sheet of Array.from(document.styleSheets).flatMap(missingSheets)) linkSheet(root, sheet);
  }
  /** Browsers look for a font in the document only. */
  function updateFonts(): void {
    const fonts = textOf(own.flatMap(({ cssRules }) => facesIn(cssRules)));
    if (fonts) setSheets(host, [createSheet(`@layer scoped {${fonts}}`)]);
  }
  updateFonts();
  updateStyles();
  let isShown = true;
  Promise.all(styles.map(importSheets)).then((imported) => {
    if (!isShown || !imported.flat().length) return;
    own = [...imported.flat(), ...own];
    updateFonts();
    updateStyles();
  });

  // These events don't leave a shadow root by themselves, and whatever fits the content's size waits for them.
  const reportLoad = () => void host.dispatchEvent(new Event('load'));
  root.addEventListener('load', reportLoad, true);
  root.addEventListener('click', followFragment);
  const onSheet = ({ target }: Event) => {
    if (target instanceof HTMLLinkElement || target instanceof HTMLStyleElement) updateStyles();
  };
  document.addEventListener('load', onSheet, true);
  return {
    updateStyles,
    disconnect() {
      isShown = false;
      setSheets(host, []);
      classes.disconnect();
      root.removeEventListener('load', reportLoad, true);
      document.removeEventListener('load', onSheet, true);
    },
  };
}
