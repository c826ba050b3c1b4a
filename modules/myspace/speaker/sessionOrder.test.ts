/*
 * Checks that inStartOrder sorts by the minute in which the first slot starts and puts sessions
 * without slots last.
 */
import { expect, test } from 'vitest';
import { inStartOrder } from './sessionOrder.ts';

test('orders by the minute of the first slot, with unscheduled sessions last', () => {
  const at = (id: string) => ({ id, timeslots: [{ startDate: `2026-05-05T${id}`, endDate: '' }] });
  // 10:00:30 comes before 10:00:00 on purpose: both fall into the minute 10:00 and compare as
  // equal, so the stable sort must keep their given order.
  const sessions = [{ id: 'none' }, at('10:00:30'), at('10:00:00'), at('09:30:00')];
  expect(inStartOrder(sessions).map(({ id }) => id)).toEqual(['09:30:00', '10:00:30', '10:00:00', 'none']);
});
