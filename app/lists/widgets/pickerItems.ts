import type { OpenRecord } from '#app/types/records.ts';

export interface PickerItem {
  id: string;
  label: string;
  lowerCaseLabel: string;
  /** What the item is for: people are found by their names in any order. */
  record?: OpenRecord | undefined;
  /** Not offered. It still shows while it is selected. */
  disablePick?: boolean | undefined;
}

export interface ItemsPickerProps {
  items: readonly PickerItem[];
  /** The picked ids, in the order of picking. */
  selection?: readonly string[] | undefined;
  selectionChanged(selection: string[]): void;
  /** The accessible name. */
  label: string;
  eventid?: string | null | undefined;
}

/** Removes the id from the selection, or else appends it. */
export const toggled = (selection: readonly string[], id: string): string[] =>
  selection.includes(id) ? selection.filter((other) => other !== id) : [...selection, id];
