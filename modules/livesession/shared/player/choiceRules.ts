import type { StepTemplate } from '../stepDocuments.ts';

/** The selection after a click on an item. */
export function toggleChoice(
  selection: string[],
  id: string,
  { multiselect, maxSelected }: StepTemplate,
): string[] {
  if (selection.includes(id)) return selection.filter((picked) => picked !== id);
  if (!multiselect) return [id];
  return maxSelected && selection.length >= maxSelected ? selection : [...selection, id];
}

export function canSendChoices(count: number, { minSelection, maxSelection }: StepTemplate): boolean {
  return count >= (minSelection || 1) && (!maxSelection || count < maxSelection);
}
