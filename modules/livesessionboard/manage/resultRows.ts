/*
 * Turns a step's result into rows with a count and a percentage, which is text so that it carries
 * its own precision.
 */
import type { StepResult } from '#modules/livesession/shared/liveRecords.ts';
import type { StepItem } from '#modules/livesession/shared/stepDocuments.ts';

export interface ResultRow {
  id: string;
  /** A choice's title, or a keyword as an attendee typed it. */
  title: StepItem['title'] | string;
  count: number;
  percent: string;
}

/**
 * A missing or zero total gives "0" instead of a division by zero; 1 of 3 gives "33.3".
 */
const percentOf = (count: number, total: number | undefined) =>
  total ? ((100 * count) / total).toFixed(1) : '0';

/**
 * One row for each item, in the same order; answers under other ids are ignored.
 */
export function choiceRows(items: readonly StepItem[], result: StepResult | null | undefined): ResultRow[] {
  return items.map(({ id, title }) => {
    const count = result?.answers?.[id]?.total ?? 0;
    return { id, title, count, percent: result?.answers ? percentOf(count, result.total) : '0' };
  });
}

export function keywordRows(result: StepResult | null | undefined): ResultRow[] {
  return (result?.keywords ?? []).map(({ id, keyword, total }) => {
    const count = total ?? 0;
    return { id, title: keyword, count, percent: percentOf(count, result?.total) };
  });
}
