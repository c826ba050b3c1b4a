import type { KeyboardEvent } from 'react';

export function clickOnEnter({ key, target, currentTarget }: KeyboardEvent<HTMLElement>): void {
  if (key === 'Enter' && target === currentTarget) currentTarget.click();
}

/** Attributes that make an element, which may hold links and buttons of its own, a keyboard-accessible link. */
export const linkRole = (onClick: () => void) => ({
  role: 'link',
  tabIndex: 0,
  onClick,
  onKeyDown: clickOnEnter,
});
