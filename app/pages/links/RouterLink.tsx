import { createPath } from 'history';
import type { AnchorHTMLAttributes, MouseEvent } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isInShell } from '#app/platform/shell.ts';

export interface RouterLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  to: string;
}

export const isModifiedClick = ({ button, metaKey, ctrlKey, shiftKey, altKey }: MouseEvent) =>
  button !== 0 || metaKey || ctrlKey || shiftKey || altKey;

/**
 * An in-app link. Modified clicks keep the browser's behaviour, such as opening a new tab, and so does a link with the
 * target "_blank", except in a phone shell, which has no tabs.
 */
export function RouterLink({ to, onClick, ...attributes }: RouterLinkProps) {
  const { history } = useRouter();
  const opensTab = attributes.target === '_blank' && !isInShell();
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    onClick?.(event);
    if (event.defaultPrevented || isModifiedClick(event) || opensTab) return;
    event.preventDefault();
    // Avoid a duplicate history entry, which would make "back" seem to do nothing.
    if (createPath(history.location) === to) history.replace(to);
    else history.push(to);
  };
  return <a {...attributes} href={history.createHref(to)} onClick={follow} />;
}
