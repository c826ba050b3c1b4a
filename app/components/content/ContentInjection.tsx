import { memo, useEffect, useRef } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { escapeHtml } from '#app/helpers/texts/html.ts';
import type { ScriptEntry } from '#app/types/state.ts';
import { elementLoaded } from './elementLoaded.ts';

export interface StyleEntry {
  id?: string;
  href?: string;
  rel?: string;
  content?: string;
  innerContent?: string;
}

/** What an organiser or a tracker adds to the page. */
export interface ContentInjectionSpec {
  scripts?: ScriptEntry[];
  styles?: StyleEntry[];
}

export interface ContentInjectionProps {
  inject?: ContentInjectionSpec | null | undefined;
  /** Renders the elements as markup instead of appending them to the DOM. */
  serverSide?: boolean | undefined;
}

const logger = getLogger('UI');

function styleElement({ innerContent, href }: StyleEntry): HTMLElement | null {
  if (innerContent) return Object.assign(document.createElement('style'), { textContent: innerContent });
  return href ? Object.assign(document.createElement('link'), { rel: 'stylesheet', href }) : null;
}

function injectStyles(styles: StyleEntry[], container: Element): void {
  for (const entry of styles) {
    const element = styleElement(entry);
    if (!element) continue;
    if (entry.id) element.id = entry.id;
    if (entry.rel) element.setAttribute('rel', entry.rel);
    if (entry.content) element.setAttribute('content', entry.content);
    container.append(element);
  }
}

async function injectScripts(
  scripts: ScriptEntry[],
  container: Element,
  isCancelled: () => boolean,
): Promise<void> {
  for (const { id, src, async: isAsync, innerContent } of scripts) {
    if (isCancelled()) return;
    const script = document.createElement('script');
    if (id) script.id = id;
    // Dynamically created scripts are async by default.
    script.async = Boolean(isAsync);
    container.append(script);
    if (innerContent) {
      try {
        script.text = innerContent;
      } catch (error) {
        logger.warn(`failed to load ${id}`, error);
      }
    } else if (src) {
      const loaded = elementLoaded(script);
      script.src = src;
      if (isAsync) loaded.catch((error: unknown) => logger.warn(`failed to load ${id}`, error));
      else await loaded;
    }
  }
}

function toMarkup({ scripts = [], styles = [] }: ContentInjectionSpec): string {
  // A closing tag inside the text would end the element.
  const inline = (text: string) => text.replace(/<\/(?=script|style)/gi, '<\\/');
  const scriptTags = scripts.map(({ src, async: isAsync, innerContent }) => {
    if (src) return `<script${isAsync ? ' async' : ''} src="${escapeHtml(src)}"></script>`;
    return innerContent ? `<script>${inline(innerContent)}</script>` : '';
  });
  const styleTags = styles.map(({ href, rel = 'stylesheet', innerContent }) => {
    if (href) return `<link rel="${escapeHtml(rel)}" href="${escapeHtml(href)}">`;
    return innerContent ? `<style>${inline(innerContent)}</style>` : '';
  });
  return [...scriptTags, ...styleTags].join('');
}

/**
 * Injects scripts and style sheets in order, and again whenever `inject` has other values: a rebuild of the event's data
 * replaces all records, and must not run the same scripts again.
 */
export const ContentInjection = memo(({ inject, serverSide }: ContentInjectionProps) => {
  const placeholder = useRef<HTMLDivElement>(null);
  const isEmpty = !inject?.scripts?.length && !inject?.styles?.length;
  useEffect(() => {
    const container = placeholder.current;
    if (!container || !inject || serverSide) return undefined;
    let isCancelled = false;
    injectStyles(inject.styles ?? [], container);
    injectScripts(inject.scripts ?? [], container, () => isCancelled).catch((error: unknown) =>
      logger.warn('an injected script failed', error),
    );
    return () => {
      isCancelled = true;
      container.replaceChildren();
    };
  }, [inject, serverSide]);
  if (isEmpty) return null;
  return serverSide ? (
    <div
      className="injectionplaceholder"
      hidden
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the organiser's own scripts are the purpose
      dangerouslySetInnerHTML={{ __html: toMarkup(inject ?? {}) }}
    />
  ) : (
    <div className="injectionplaceholder" hidden ref={placeholder} />
  );
}, isSameValue);
