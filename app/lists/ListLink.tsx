import type { AnchorHTMLAttributes, MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useRouter } from '#app/components/router.tsx';
import { isModifiedClick } from '#app/pages/links/RouterLink.tsx';

interface ListLinkProps extends Omit<AnchorHTMLAttributes<HTMLAnchorElement>, 'onSelect'> {
  /** Without a target the link is inactive. It stays the same element, so it keeps the keyboard focus. */
  to?: string | undefined;
  /** Handles a plain click instead of navigating. The URL then serves to open the target elsewhere. */
  onSelect?: (() => void) | undefined;
}

/** A link to another page or group of the same list. */
export function ListLink({ to, onSelect, ...attributes }: ListLinkProps) {
  const { history } = useRouter();
  if (!to) return <a {...attributes} role="link" tabIndex={-1} />;
  const follow = (event: MouseEvent) => {
    if (isModifiedClick(event)) return;
    claimClick(event);
    if (onSelect) onSelect();
    else history.push(to);
  };
  return <a {...attributes} href={history.createHref(to)} onClick={follow} />;
}
