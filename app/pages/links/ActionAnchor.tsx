import type { AnchorHTMLAttributes, KeyboardEvent } from 'react';

/** An anchor that acts as a button, with keyboard support. */
export function ActionAnchor({ role = 'button', ...attributes }: AnchorHTMLAttributes<HTMLAnchorElement>) {
  const press = (event: KeyboardEvent<HTMLAnchorElement>) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    event.currentTarget.click();
  };
  // biome-ignore lint/a11y/noStaticElementInteractions: the role makes it interactive
  return <a tabIndex={0} {...attributes} role={role} onKeyDown={press} />;
}
