/*
 * Defines the props that the header's parts share, so that they can be passed on or picked from
 * one type.
 */
import type { ComponentType } from 'react';
import type { PageInputs } from '#app/types/pages.ts';
import type { MenuTemplate } from './BarLinks.tsx';

export interface AppHeaderProps extends PageInputs {
  headerTemplate?: MenuTemplate | null | undefined;
  isRootWebsite?: boolean | undefined;
  className?: string | undefined;
  /** Rendered after the header's own content. */
  customContent?: ComponentType<AppHeaderProps> | undefined;
}
