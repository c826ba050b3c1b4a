// @vitest-environment jsdom
import { screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderWorkspaceBloc } from '../testing/renderWorkspace.tsx';

/**
 * `day` must be a single digit, because the template puts one zero before it: 3 gives
 * 2024-03-03T10:00:00. An entry without `readDate` counts as unread.
 */
const entry = (id: string, day: number, readDate?: string) => ({
  document: { id, title: id, document: { type: 'application/pdf' } },
  startDate: `2024-03-0${day}T10:00:00`,
  readDate,
});

async function renderDocuments(url: string) {
  const viewer = { location: { assign: vi.fn() }, close: vi.fn() };
  vi.spyOn(window, 'open').mockReturnValue(viewer as unknown as Window);
  const entries = [
    entry('late', 3),
    entry('twin', 1),
    entry('early', 1),
    entry('old', 2, '2024-03-05T10:00:00'),
  ];
  const { requests } = await renderWorkspaceBloc('partnerdocs', {
    api: ({ path }) => {
      if (path.includes('/partnerdocuments/x1/front/query')) return entries;
      // Only the file of "late" gets an address. Other paths, the read mark included, are answered
      // with undefined.
      return path.endsWith('/file/Document/late/document') ? { url, sas: '?key' } : undefined;
    },
  });
  await screen.findByText('New documents');
  return { viewer, readMarks: () => requests.filter(({ path }) => path.endsWith('/late/setread')) };
}

const titles = () => textsOf('.workspacerows :is(h3, .wrk-row-title)');
/**
 * "early" and "twin" share March 1 and appear in the reverse of their order in the response;
 * "late", of March 3, follows them.
 */
const atFirst = ['New documents', 'early', 'twin', 'late', 'Documents', 'old'];

it('opens the private file and moves it to the read ones, even if the read mark fails', async () => {
  const { viewer, readMarks } = await renderDocuments('https://files.test/late');
  expect(titles()).toEqual(atFirst);
  await click(screen.getByText('late'));
  // "late" lands behind "old" because the read group is sorted by start date as well, March 2
  // before March 3, and not by the moment of reading.
  await waitFor(() =>
    expect(titles()).toEqual(['New documents', 'early', 'twin', 'Documents', 'old', 'late']),
  );
  expect(viewer.location.assign).toHaveBeenCalledWith('https://files.test/late?key');
  await waitFor(() => expect(readMarks()).toHaveLength(1));
});

it('does not mark a file that cannot be opened', async () => {
  // The closing `//` would turn the appended `?key` into a script comment, so the whole address
  // would still be a valid script.
  const { viewer, readMarks } = await renderDocuments('javascript:alert(1)//');
  await click(screen.getByText('late'));
  await screen.findByText('Cannot load data. Please check your internet connection.');
  expect(viewer.close).toHaveBeenCalled();
  expect(titles()).toEqual(atFirst);
  expect(readMarks()).toEqual([]);
});
