import { cssVariable } from '#app/helpers/utils.ts';
import { plugin, shellPlatform } from './shell.ts';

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
    const { keyboardHeight } = event as Event & { keyboardHeight: number };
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
