import type { MouseEvent } from 'react';
import { clickOnEnter } from '#app/pages/links/linkRole.ts';

/** Makes a card or a row a keyboard-accessible link whose click goes no further. It may hold buttons of its own. */
export const clickableProps = (onClick: (event: MouseEvent) => void) => ({
  role: 'link',
  tabIndex: 0,
  onKeyDown: clickOnEnter,
  onClick(event: MouseEvent) {
    event.preventDefault();
    event.stopPropagation();
    onClick(event);
  },
});
