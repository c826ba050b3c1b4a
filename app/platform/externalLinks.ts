import type { History } from 'history';
import { withHost } from '#app/helpers/urls/urls.ts';
import { isInShell } from './shell.ts';
import { openInSystemBrowser } from './systemBrowser.ts';

/** Takes the place of the app's host in a phone shell, where the page is a file and paths would lead to other files. */
const shellOrigin = 'https://app.invalid';

const hrefsOf = (element: Element) => [
  element.getAttribute('href') ?? '',
  element.getAttributeNS('http://www.w3.org/1999/xlink', 'href') ?? '',
];

/** Returns the URLs of all links around the clicked element. Browsers differ in which of them they follow. */
function hrefsOn(path: EventTarget[]): string[] {
  return path
    .map((target) => target as Element)
    .filter(
      ({ localName, namespaceURI }) => /^(a|area)$/i.test(localName) || namespaceURI?.endsWith('MathML'),
    )
    .flatMap(hrefsOf)
    .filter(Boolean);
}

/** Shows the response to a form below it: the device's browser can't take over what a form sends. */
function addResponseFrame(form: Element): string {
  const name = `response${Date.now()}`;
  const frame = Object.assign(document.createElement('iframe'), { name, title: name, width: '100%' });
  frame.setAttribute('sandbox', 'allow-forms allow-popups allow-same-origin allow-scripts');
  form.after(frame);
  return name;
}

/**
 * Keeps links and forms in organisers', exhibitors' and other people's markup from replacing the app. A phone shell has
 * no way back from a stranger's page, which could also use the shell's plug-ins.
 */
export function openExternalLinksOutside(history: History, page: Window = window): void {
  function resolve(href: string): { url?: URL; isOutside?: boolean } {
    const base = isInShell() ? shellOrigin + history.createHref(history.location) : location.href;
    try {
      const url = new URL(withHost(href), base);
      return { url, isOutside: /^https?:$/.test(url.protocol) && url.origin !== new URL(base).origin };
    } catch {
      return {};
    }
  }

  function followLink(event: MouseEvent): void {
    const { button, ctrlKey, metaKey, shiftKey, altKey } = event;
    // A browser opens another tab for these, a web view may not.
    const opensTab = button === 1 || ctrlKey || metaKey || shiftKey || altKey;
    if (button > 1 || (opensTab && !isInShell())) return;
    const hrefs = hrefsOn(event.composedPath());
    const outside = hrefs.map(resolve).find(({ isOutside }) => isOutside);
    const [href] = hrefs;
    if (!href) return;
    const { url } = resolve(href);
    if (outside) openInSystemBrowser(outside.url?.href);
    else if (href.startsWith('#')) return;
    else if (url?.origin === shellOrigin) history.push(url.pathname + url.search + url.hash);
    // A page of another kind would take the app's place.
    else if (!url || !/^(about|file):$/.test(url.protocol)) {
      // In the frame of an HTML text, a page of the app would open as a second app.
      if (page.location.protocol === 'about:' && url?.protocol.startsWith('http')) {
        (event.target as Element).closest(':is(a, area):not([target])')?.setAttribute('target', '_parent');
      }
      return;
    }
    event.preventDefault();
  }

  function submitForm(event: SubmitEvent): void {
    const form = event.target as HTMLFormElement;
    const { submitter } = event;
    const { url, isOutside } = resolve(
      submitter?.getAttribute('formaction') ?? form.getAttribute('action') ?? '',
    );
    if (!url || !isOutside) return;
    if (isInShell() && form.method === 'get') {
      event.preventDefault();
      url.search = String(new URLSearchParams(new FormData(form, submitter) as never));
      openInSystemBrowser(url.href);
      return;
    }
    submitter?.removeAttribute('formtarget');
    form.setAttribute('rel', 'noopener');
    form.setAttribute('target', isInShell() ? addResponseFrame(form) : '_blank');
  }

  /** Runs after all other handlers, which may handle the event themselves or stop it from reaching the window. */
  function act(event: Event): void {
    const isLast = event.cancelBubble || event.currentTarget === event.composedPath().at(-1);
    if (!isLast || event.defaultPrevented) return;
    if (event.type === 'submit') submitForm(event as SubmitEvent);
    else followLink(event as MouseEvent);
  }

  for (const type of ['click', 'auxclick', 'submit']) {
    const actLast = (event: Event) => {
      for (const node of event.composedPath()) {
        // Added again, it runs after the node's other listeners.
        node.removeEventListener(type, act);
        node.addEventListener(type, act, { once: true });
      }
    };
    page.addEventListener(type, actLast, true);
  }
  const guardFrame = ({ target }: Event) => {
    // Null for another site's frame, which nothing can be asked of.
    const frame = (target as HTMLIFrameElement).contentDocument?.defaultView;
    if (frame) openExternalLinksOutside(history, frame);
  };
  page.document.addEventListener('load', guardFrame, true);
}
