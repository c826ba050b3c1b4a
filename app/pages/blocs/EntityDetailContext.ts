import { createContext } from 'react';

/** A button of the bar at the foot of an entity's page. */
export interface EntityDetailAction {
  key: string;
  /** The class of an icon. */
  icon?: string;
  /** A text key. */
  label: string;
  callback(event: unknown): void;
}

/** Lets what is drawn inside the detail of an entity say what can be done with it. */
export const EntityDetailContext = createContext<
  { addActions(actions: EntityDetailAction[]): void } | undefined
>(undefined);
