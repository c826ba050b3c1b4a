import { createContext } from 'react';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';

/** A button in the action bar of an entity's page. */
export interface EntityDetailAction {
  key: string;
  /** CSS class of the icon. */
  icon?: string;
  /** A text key. */
  label: string;
  callback(event: unknown): void;
}

export interface EntityDetailProperties {
  header?: ItemTemplateNode;
  template?: ItemTemplateNode;
  /** Used when there is no `template`. */
  content?: ItemTemplateNode;
  footerTheme?: string;
}

export interface EntityDetailState {
  actions?: EntityDetailAction[];
  footerTheme?: string;
}

export type EntityDetailProps = BlocContentProps<EntityDetailProperties, EntityDetailState> & {
  className?: string;
};

/** Lets components inside an entity detail set the buttons of its action bar. */
export const EntityDetailContext = createContext<
  { addActions(actions: EntityDetailAction[]): void } | undefined
>(undefined);
