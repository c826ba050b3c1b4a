import type { ComponentType } from 'react';
import type { PageInputs } from '#app/types/pages.ts';
import type { MenuTemplate } from '../header/BarLinks.tsx';

export interface AppMenuProps extends PageInputs {
  menuTemplate?: MenuTemplate | null | undefined;
  isRootWebsite?: boolean | undefined;
  className?: string | undefined;
  /** Closes the menu. */
  onHide(): void;
}

/** What a module that replaces a part of the menu may add to it. */
export interface MenuPartProps extends AppMenuProps {
  customContent?: ComponentType<AppMenuProps> | undefined;
}
