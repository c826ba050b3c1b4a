import { mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import {
  defaultItemColors,
  type StepItem,
  type StepTemplate,
} from '#modules/livesession/shared/stepDocuments.ts';

export const withTemplate = (step: LiveSessionStep, change: StepTemplate): LiveSessionStep => ({
  ...step,
  template: { ...step.template, ...change },
});

/** An item without a colour takes the one of its position, as long as the default colours last. */
export const withItems = (step: LiveSessionStep, items: StepItem[]): LiveSessionStep =>
  withTemplate(step, {
    items,
    itemsColors: items.map(({ color }, position) => color || defaultItemColors[position] || null),
  });

/** As `mergeChanges`. The colours belong to positions, so those of a merged list of items are made anew. */
export function mergeSteps(
  before: LiveSessionStep,
  after: LiveSessionStep,
  current: LiveSessionStep,
): LiveSessionStep {
  const merged = mergeChanges(before, after, current);
  const items = merged.template?.items;
  const isMerged = items && items !== after.template?.items && items !== current.template?.items;
  return isMerged ? withItems(merged, items) : merged;
}
