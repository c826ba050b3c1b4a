/**
 * Invites whoever reads a web page on a phone to install the app from the phone's store, until they close the
 * invitation. A page includes this script by itself, with an element "showinstore" to fill; nothing else of the
 * app is there, so it imports nothing. The texts and the badges are for the French stores.
 */

declare global {
  /** Settings of the build. */
  interface ImportMetaEnv {
    readonly VITE_APP_NAME?: string;
    /** The app's pages in the stores; a phone whose store has none gets no link. */
    readonly VITE_APP_STORE_URL?: string;
    readonly VITE_GOOGLE_PLAY_URL?: string;
  }
}

(() => {
  const dismissedKey = 'showinstoreisdismissed';
  const removalDelay = 250;
  const highestBadge = 52;

  const { VITE_APP_NAME = 'Event companion', VITE_APP_STORE_URL, VITE_GOOGLE_PLAY_URL } = import.meta.env;
  const stores = [
    { userAgent: /iPad|iPhone|iPod/, page: VITE_APP_STORE_URL, badge: 'app-store-fr', name: 'App Store' },
    { userAgent: /android/i, page: VITE_GOOGLE_PLAY_URL, badge: 'googleplay-fr', name: 'Google Play' },
  ];

  const host = document.getElementById('showinstore');
  if (!host) return;
  const { classList } = document.body;

  // A browser that keeps nothing for this site refuses the storage itself.
  const storage = (() => {
    try {
      return window.localStorage;
    } catch {
      return undefined;
    }
  })();
  if (storage?.getItem(dismissedKey)) {
    classList.remove('showinstore');
    host.remove();
    return;
  }

  function dismiss(element: HTMLElement): void {
    classList.remove('showinstore');
    // From a height in pixels: a browser doesn't move from "as high as needed".
    element.style.height = `${element.offsetHeight}px`;
    void element.offsetHeight;
    Object.assign(element.style, { height: '0', opacity: '0', overflow: 'hidden' });
    setTimeout(() => element.remove(), removalDelay);
    // Last: a full storage refuses it.
    storage?.setItem(dismissedKey, 'true');
  }

  const create = <K extends keyof HTMLElementTagNameMap>(
    tag: K,
    properties: Partial<HTMLElementTagNameMap[K]>,
    ...children: Node[]
  ) => {
    const element = Object.assign(document.createElement(tag), properties);
    element.append(...children);
    return element;
  };

  const text = create('span', {
    className: 'text',
    textContent: `${VITE_APP_NAME} est maintenant disponible sur votre smartphone !`,
  });
  const link = create('a', { className: 'teaser', target: 'blank', rel: 'noopener' }, text);
  const close = create(
    'button',
    { id: 'btnclose', type: 'button', ariaLabel: 'Fermer', onclick: () => dismiss(host) },
    create('i', { className: 'velmar-close-button' }),
  );
  host.style.transition = 'all 200ms ease-out';
  host.replaceChildren(create('div', { className: 'storeteaser' }, link, close));

  // Old phones of another maker claim to be all the others too.
  if ('MSStream' in window) return;
  const store = stores.find(({ userAgent }) => userAgent.test(navigator.userAgent));
  if (!store?.page) return;
  classList.add('showinstore');
  link.classList.add('withlink');
  link.href = store.page;
  link.addEventListener('click', () => dismiss(host));
  const badge = create('img', { src: `/assets/images/store/${store.badge}.svg`, alt: store.name });
  badge.style.maxHeight = `${highestBadge}px`;
  link.append(badge);
})();
