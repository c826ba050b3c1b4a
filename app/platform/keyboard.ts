import { cssVariable } from '#app/helpers/utils.ts';
import { plugin, shellPlatform } from './shell.ts';

type KeyboardShowEvent = Event & { keyboardHeight: number };

/** Shows the keyboard's accessory bar, which moves between fields. */
export function keepAccessoryBar(): void {
  plugin('keyboard')?.showAccessoryBar(true);
}

function inset(side: 'top' | 'bottom'): number {
  return Number.parseFloat(cssVariable(`--iphonex-safe-area-inset-${side}-portrait`)) || 0;
}

/**
 * Keeps the page above the keyboard where the web view doesn't do it. A browser has no such events: it moves the
 * page itself.
 */
export function fitPageToKeyboard(hasNotch: boolean): void {
  const isAndroid = shellPlatform() === 'android';
  const isNotched = shellPlatform() === 'ios' && hasNotch;
  const root = document.documentElement;

  window.addEventListener('keyboardWillShow', (event) => {
    const { keyboardHeight } = event as KeyboardShowEvent;
    root.classList.add('keyboard-visible');
    const top = isNotched ? inset('top') : 0;
    if (isAndroid || top) document.body.style.height = `${screen.height - keyboardHeight - top}px`;
  });
  window.addEventListener('keyboardWillHide', () => {
    root.classList.remove('keyboard-visible');
    if (isAndroid) document.body.style.height = '100%';
    if (isNotched) document.body.style.height = `${screen.height - inset('top') - inset('bottom')}px`;
  });
}

/**
 * Reports where the on-screen keyboard starts, in the coordinates of `getBoundingClientRect`, or undefined when it
 * covers nothing. Returns a function that unsubscribes.
 */
export function watchKeyboardTop(listener: (top: number | undefined) => void): () => void {
  const viewport = window.visualViewport;
  const subscription = new AbortController();
  const listen = (target: EventTarget | null, type: string, handler: (event: Event) => void) =>
    target?.addEventListener(type, handler, { signal: subscription.signal });

  // A browser shrinks the visual viewport for the keyboard, but also when the user zooms in.
  const measure = () => {
    const isCovered = viewport && viewport.scale <= 1 && viewport.height < window.innerHeight - 1;
    listener(isCovered ? viewport.offsetTop + viewport.height : undefined);
  };
  listen(viewport, 'resize', measure);
  listen(viewport, 'scroll', measure);
  listen(window, 'keyboardWillShow', (event) => {
    const { keyboardHeight } = event as KeyboardShowEvent;
    // Some web views have already shrunk to make room when the event comes.
    const hasShrunk = window.innerHeight + keyboardHeight <= screen.height;
    listener(hasShrunk ? undefined : window.innerHeight - keyboardHeight);
  });
  listen(window, 'keyboardWillHide', () => listener(undefined));
  return () => subscription.abort();
}
