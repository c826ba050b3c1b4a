/**
 * A banner that invites phone visitors of a web page to install the app, until they dismiss it. Pages include this
 * script on its own, with an element "showinstore" to fill, so it imports nothing. The texts and badges are for the
 * French stores.
 */

declare global {
  /** Settings of the build. */
  interface ImportMetaEnv {
    readonly VITE_APP_NAME: string;
    /** The app's pages in the stores; a phone whose store has none gets no link. */
    readonly VITE_APP_STORE_URL?: string;
    readonly VITE_GOOGLE_PLAY_URL?: string;
  }
}

(() => {
  const dismissedKey = 'showinstoreisdismissed';
  const removalDelay = 250;
  const maxBadgeHeight = 52;

  const { VITE_APP_NAME, VITE_APP_STORE_URL, VITE_GOOGLE_PLAY_URL } = import.meta.env;
  const stores = [
    {
      userAgent: /iPad|iPhone|iPod/,
      page: VITE_APP_STORE_URL,
      badge: '/assets/images/store/app-store-fr.svg',
      name: 'App Store',
    },
    {
      userAgent: /android/i,
      page: VITE_GOOGLE_PLAY_URL,
      badge: '/assets/images/store/googleplay-fr.svg',
      name: 'Google Play',
    },
  ];

  const host = document.getElementById('showinstore');
  if (!host) return;
  const { classList } = document.body;

  // Accessing localStorage throws when the browser blocks site data.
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
    // Start from a height in pixels: browsers don't animate from "auto".
    element.style.height = `${element.offsetHeight}px`;
    void element.offsetHeight;
    Object.assign(element.style, { height: '0', opacity: '0', overflow: 'hidden' });
    setTimeout(() => element.remove(), removalDelay);
    // Done last, because it throws when the storage is full.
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

  // Old Windows phones also claim to be iOS and Android.
  if ('MSStream' in window) return;
  const store = stores.find(({ userAgent }) => userAgent.test(navigator.userAgent));
  if (!store?.page) return;
  classList.add('showinstore');
  link.classList.add('withlink');
  link.href = store.page;
  link.addEventListener('click', () => dismiss(host));
  const badge = create('img', { src: store.badge, alt: store.name });
  badge.style.maxHeight = `${maxBadgeHeight}px`;
  link.append(badge);
})();
