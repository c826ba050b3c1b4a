import { classNames } from '#app/helpers/classNames.ts';
import { isInShell } from '#app/platform/shell.ts';

/**
 * Returns the layout's classes. In the phone shell, the device or the build can enable a header back button.
 */
export function layoutClasses(): string {
  const allowsBack = window.allowBackBtn || window.velmar?.visualconf?.global?.allowBackBtn;
  return classNames('app-layout', isInShell() && allowsBack && 'allow-back-btn');
}
