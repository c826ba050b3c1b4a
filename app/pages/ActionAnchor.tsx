import type { AnchorHTMLAttributes, KeyboardEvent } from 'react';

/** An anchor that does something instead of leading somewhere, for fingers and keyboards alike. */
export function ActionAnchor(attributes: AnchorHTMLAttributes<HTMLAnchorElement>) {
  const press = (event: KeyboardEvent<HTMLAnchorElement>) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    event.currentTarget.click();
  };
  // biome-ignore lint/a11y/useSemanticElements: organisers' style sheets know these as anchors
  return <a role="button" tabIndex={0} {...attributes} onKeyDown={press} />;
}
