import DOMPurify from 'dompurify';
import { type CSSProperties, useLayoutEffect, useMemo, useRef } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { organiserUris } from '#app/helpers/urls/urls.ts';
import { type EditableProps, editableAttributes } from '../labels/editableText.ts';
import { elementLoaded } from './elementLoaded.ts';

export interface HtmlContentProps extends EditableProps {
  /** Markup that an organiser wrote. */
  content?: string | null | undefined;
  className?: string | undefined;
  customCSS?: string | null | undefined;
  /** Runs the scripts of the markup; without it nothing in the markup runs. */
  usescripts?: boolean | undefined;
  /** Isolates the markup and its styles in an iframe. */
  useiframe?: boolean | undefined;
  iframestyle?: CSSProperties | null | undefined;
}

/** Of its own, because hooks apply to a whole instance. */
const purifier = DOMPurify(window);
purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  // An anchor may be called "title" or "location". A picture or a form of that name would hide the document's property.
  const { attrName } = attribute;
  if (attrName === 'id' ? !element.matches('img') : attrName === 'name' && element.matches('a'))
    attribute.forceKeepAttr = true;
});

/** Strips everything that would run in the page. Iframes are kept, since video players and maps use them. */
const withoutScripts = (html: string) =>
  purifier.sanitize(html, {
    ALLOWED_URI_REGEXP: organiserUris,
    ADD_TAGS: ['iframe', 'link'],
    ADD_ATTR: ['target', 'allow', 'allowfullscreen', 'frameborder', 'loading', 'sandbox'],
    // A style sheet at the beginning would be dropped otherwise.
    FORCE_BODY: true,
  });

/** Scripts inserted through innerHTML don't execute, so each is re-created, in document order. */
async function runScripts(container: Element, isCancelled: () => boolean): Promise<void> {
  for (const original of container.querySelectorAll('script')) {
    if (isCancelled()) return;
    const script = document.createElement('script');
    for (const { name, value } of original.attributes) script.setAttribute(name, value);
    script.text = original.text;
    const loaded = script.src && !original.hasAttribute('async') ? elementLoaded(script) : undefined;
    original.replaceWith(script);
    await loaded;
  }
}

/** What can be wider than a phone scrolls inside the content, instead of moving the whole page sideways. */
const wide = /<(table|pre)\b|width:\s*\d{3,}px/i;

function Frame({
  html,
  className,
  style,
}: {
  html: string;
  className?: string | undefined;
  style: CSSProperties;
}) {
  const title = useMemo(() => {
    const text = new DOMParser().parseFromString(html, 'text/html').body.textContent?.trim() ?? '';
    return text.split('\n', 1)[0]?.slice(0, 80) || 'HTML';
  }, [html]);
  return <iframe className={className} style={style} srcDoc={html} title={title} />;
}

export function HtmlContent({
  content,
  className,
  customCSS,
  usescripts,
  useiframe,
  iframestyle,
  editable,
  onEdit,
}: HtmlContentProps) {
  const element = useRef<HTMLDivElement>(null);
  const html = useMemo(
    () => (usescripts ? (content ?? '') : withoutScripts(content ?? '')),
    [content, usescripts],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: new markup may contain new scripts
  useLayoutEffect(() => {
    if (!usescripts || !element.current) return undefined;
    let isCancelled = false;
    runScripts(element.current, () => isCancelled).catch((error: unknown) =>
      getLogger('UI').warn('a script of a content failed', error),
    );
    return () => {
      isCancelled = true;
    };
  }, [html, usescripts]);

  const sheet = customCSS ? `<style>${customCSS}</style>` : '';
  if (useiframe)
    return <Frame html={sheet + html} className={className} style={{ border: 0, ...iframestyle }} />;
  return (
    <>
      {customCSS && <style>{customCSS}</style>}
      <div
        ref={element}
        data-html
        className={className}
        style={wide.test(html) ? { overflowX: 'auto' } : undefined}
        {...editableAttributes({ editable, onEdit }, html)}
        // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above, unless the organiser's scripts are wanted
        dangerouslySetInnerHTML={{ __html: html }}
      />
    </>
  );
}
