import { createPath } from 'history';
import type { AnchorHTMLAttributes, MouseEvent } from 'react';
import { useRouter } from '#app/components/router.tsx';

export interface RouterLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  to: string;
}

const opensElsewhere = ({ button, metaKey, ctrlKey, shiftKey, altKey }: MouseEvent) =>
  button !== 0 || metaKey || ctrlKey || shiftKey || altKey;

/** A link to another page of the app; a browser can still open it in a tab of its own. */
export function RouterLink({ to, onClick, ...attributes }: RouterLinkProps) {
  const { history } = useRouter();
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    onClick?.(event);
    if (event.defaultPrevented || opensElsewhere(event)) return;
    event.preventDefault();
    // The same address again must not add a step that "back" would seem to do nothing for.
    if (createPath(history.location) === to) history.replace(to);
    else history.push(to);
  };
  return <a {...attributes} href={history.createHref(to)} onClick={follow} />;
}
