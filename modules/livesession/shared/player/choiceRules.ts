import type { StepTemplate } from '../stepDocuments.ts';

/** How many items can be picked at most, if there is a limit. */
export const choiceLimit = ({ maxSelected }: StepTemplate): number | undefined =>
  maxSelected && maxSelected >= 1 ? maxSelected : undefined;

/** The selection after a click on an item. */
export function toggleChoice(selection: string[], id: string, template: StepTemplate): string[] {
  if (selection.includes(id)) return selection.filter((picked) => picked !== id);
  if (!template.multiselect) return [id];
  const limit = choiceLimit(template);
  return limit && selection.length >= limit ? selection : [...selection, id];
}

export function canSendChoices(count: number, { minSelection, maxSelection }: StepTemplate): boolean {
  return count >= (minSelection || 1) && (!maxSelection || count < maxSelection);
}
