import type { EventConfiguration, RecordStub, Timeslot } from '#app/types/records.ts';

/** Small builders for the tests of the content. */

/** The time slots of a session on the first day of the test event. */
export const at = (start: string, end: string): Timeslot[] => [
  { startDate: `2026-06-12T${start}:00`, endDate: `2026-06-12T${end}:00` },
];

export const idsOf = (records: readonly RecordStub[]): string[] => records.map(({ id }) => id);

/** An event that has not ended, with the agenda and favourite exhibitors switched on. */
export const runningEvent = (configuration: EventConfiguration = {}) => ({
  endDate: '2999-01-01T00:00:00',
  configuration: { companion: { useFavorites: true, useExhibitorFavorites: true }, ...configuration },
});

/** Item-template nodes. */
export const fieldNode = (name: string) => ({ type: 'p', className: name, fields: [{ name }] });
export const itemOf = (...blocs: object[]) => ({ type: 'div', blocs });
