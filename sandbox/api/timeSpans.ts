/*
 * Reads the periods of a record, from its time slots or else its own two dates, and tells whether
 * two periods clash.
 */
import type { Entity } from '../model.ts';

export interface Span {
  startDate: string;
  endDate: string;
}

export const spansOf = (record: Entity | undefined): Span[] =>
  Array.isArray(record?.timeslots) && record.timeslots.length > 0
    ? record.timeslots
    : typeof record?.startDate === 'string' && typeof record.endDate === 'string'
      ? [{ startDate: record.startDate, endDate: record.endDate }]
      : [];

/**
 * Strict comparisons let 09:00 to 10:00 and 10:00 to 11:00 touch without overlapping.
 */
export const overlap = (a: Span, b: Span) => a.startDate < b.endDate && b.startDate < a.endDate;
