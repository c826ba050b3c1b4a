import { createPath } from 'history';
import type { AnchorHTMLAttributes, MouseEvent } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isInShell } from '#app/platform/shell.ts';

export interface RouterLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  to: string;
}

export const isModifiedClick = ({ button, metaKey, ctrlKey, shiftKey, altKey }: MouseEvent) =>
  button !== 0 || metaKey || ctrlKey || shiftKey || altKey;

/** Whether the click is on a link inside this one, as in the text of a card. A link to "#" is only styled as one. */
function isOnInnerLink({ target, currentTarget }: MouseEvent): boolean {
  const link = (target as Element).closest('a[href]:not([href="#"])');
  return Boolean(link) && link !== currentTarget;
}

/**
 * An in-app link. Modified clicks keep the browser's behaviour, such as opening a new tab, and so does a link with the
 * target "_blank", except in a phone shell, which has no tabs.
 */
export function RouterLink({ to, onClick, ...attributes }: RouterLinkProps) {
  const { history } = useRouter();
  const opensTab = attributes.target === '_blank' && !isInShell();
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    onClick?.(event);
    if (event.defaultPrevented || isModifiedClick(event) || opensTab || isOnInnerLink(event)) return;
    event.preventDefault();
    // Avoid a duplicate history entry, which would make "back" seem to do nothing.
    if (createPath(history.location) === to) history.replace(to);
    else history.push(to);
  };
  return <a {...attributes} href={history.createHref(to)} onClick={follow} />;
}
