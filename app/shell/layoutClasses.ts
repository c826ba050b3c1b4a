import { classNames } from '#app/helpers/classNames.ts';
import { isInShell } from '#app/platform/shell.ts';

/** Inside the phone shell a device without a back button, or a build that asks for it, gets one in the header. */
export function layoutClasses(): string {
  const allowsBack = window.allowBackBtn || window.velmar?.visualconf?.global?.allowBackBtn;
  return classNames('app-layout', isInShell() && allowsBack && 'allow-back-btn');
}
