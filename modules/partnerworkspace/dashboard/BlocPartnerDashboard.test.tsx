// @vitest-environment jsdom
import { within } from '@testing-library/react';
import { expect, it } from 'vitest';
import { textsOf } from '#app/testing/interactions.ts';
import { renderWorkspaceBloc } from '../testing/renderWorkspace.tsx';

// 36 hours are one and a half days and count as 1. 20 hours count as 0, and the countdown is then
// left out altogether.
it.each([
  [36, ['1']],
  [20, []],
])('counts whole days to an event that starts in %i hours', async (hours, days) => {
  const startDate = new Date(Date.now() + hours * 3_600_000).toISOString();
  await renderWorkspaceBloc('partnerdashboard', { event: { startDate }, api: () => 0 });
  // The label and the count run together in the text. Tasks is the sole card here because the
  // event switches on no other feature.
  await expect.poll(() => textsOf('.card-nav.clickable')).toEqual(['Active tasks0']);
  expect(textsOf('.nbdays')).toEqual(days);
});

it("asks only for the counts of the event's features, and keeps the link of one that fails", async () => {
  const { requests } = await renderWorkspaceBloc('partnerdashboard', {
    event: {
      configuration: { exhibitors: { allowExhibitorStaff: true }, networking: { hasMeetings: true } },
    },
    // Accounts answer 7 and meetings 3. The tasks request gets no answer, which makes its card
    // fail.
    api: ({ path }) =>
      path.includes('partneraccount') ? { totalCount: 7 } : path.includes('meeting') ? 3 : undefined,
  });
  await expect.poll(() => textsOf('.dashboard-number')).toEqual(['7', '3']);
  const failed = document.querySelector<HTMLElement>('.card-nav.failed')!;
  expect(within(failed).getByRole('link').getAttribute('href')).toBe('/demo/partner-workspace/x1/tasks');
  within(failed).getByRole('button', { name: 'Retry' });
  // The first two requests are skipped as they are not counts. The rest follow the order of the
  // cards, with none for sessions, whose setting is off.
  expect(requests.slice(2).map(({ body }) => JSON.parse(String(body)))).toEqual([
    { filters: { answerDate: { $eq: null } } },
    { page: { index: 0, size: 0, returnTotalCount: true } },
    { filters: { status: { $eq: 'Requested' } } },
  ]);
});
