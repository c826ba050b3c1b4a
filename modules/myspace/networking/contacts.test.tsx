// @vitest-environment jsdom
import { cleanup, screen, waitFor } from '@testing-library/react';
import readExcelFile from 'read-excel-file/universal';
import { afterEach, expect, test, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { saveFile } from '#app/data/saveFile.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { fill, textsOf } from '#app/testing/interactions.ts';
import { openApp, renderInApp } from '#app/testing/renderInApp.tsx';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { exportNetwork } from './exportNetwork.ts';
import { RecommandedContacts } from './RecommandedContacts.tsx';

// With saveFile mocked, nothing is written, and the first test reads the workbook and its name
// from the recorded call.
vi.mock('#app/data/saveFile.ts');
vi.mock('#app/components/overlays/renderToast.ts');
// Unmounts what a test rendered, so that later queries on the document do not find it.
afterEach(cleanup);

test('the export lists each accepted contact once, with every field that one of them has', async () => {
  const bo = { id: 'bo', lastname: 'Lind' };
  const cy = { id: 'cy', lastname: 'Roy', company: 'Mill', topics: ['a', 'b'] };
  // The first two entries are the same person, reached once as sender and once as target, and must
  // give one row. The third has no status and counts as accepted. The last two are dropped, and as
  // they alone have a mail, the mail column must be missing too.
  const data = [
    { targetPersonId: 'p1', person: bo, status: 'Accepted' },
    { targetPersonId: 'bo', targetPerson: bo, status: 'Accepted' },
    { targetPersonId: 'cy', targetPerson: cy },
    { targetPersonId: 'x', targetPerson: { id: 'x', mail: 'ignored' }, status: 'Exclude' },
    { targetPersonId: 'p1', person: { id: 'y', mail: 'declined' }, status: 'Declined' },
  ];
  const valuesList = ['a', 'b'].map((key) => ({ key, labels: { en: key.toUpperCase() } }));
  // Only lastname has labels for its header; company and topics must fall back to their keys.
  const fields = [
    { key: 'lastname', labels: { en: 'Name' } },
    { key: 'mail' },
    { key: 'company' },
    { key: 'topics', type: 'multiselectlist', valuesList },
  ];
  const state = (await openApp({ api: () => ({ data }) })).store.getState();
  await exportNetwork(state.event.requestManagers!, 'p1', fields, getI18nResource(state));

  const [blob, name] = vi.mocked(saveFile).mock.calls[0]!;
  const [sheet] = await readExcelFile(await (blob as Blob).arrayBuffer());
  // Bo has neither company nor topics, so those cells read back as null, while Cy's two topics are
  // joined by their labels.
  expect([name, sheet?.data]).toEqual([
    'my-network.xlsx',
    [
      ['Name', 'company', 'topics'],
      ['Lind', null, null],
      ['Roy', 'Mill', 'A, B'],
    ],
  ]);
});

// Without contacts, exportNetwork shows the toast and returns before it builds a workbook.
test('an export without any contact says so', async () => {
  const state = (await openApp({ api: () => ({ data: [] }) })).store.getState();
  await exportNetwork(state.event.requestManagers!, 'p1', [], getI18nResource(state));
  expect(renderToast).toHaveBeenCalledWith("You don't have any contact in your network yet.");
});

test('search results outlast a slow and a failed search, and leave with the text', async () => {
  // Holds back the answer to the second search, so that the loading state can be observed before
  // the failure.
  const slow = withResolvers<undefined>();
  const content = { template: { id: 'c' }, bloctemplate: { id: 'b' } };
  await renderInApp(
    (inputs) => <RecommandedContacts {...({ ...inputs, ...content } as MySpaceModuleProps)} />,
    {
      user: { id: 'searches' },
      userData: { contactRecommandations: [{ id: 'bo', person: { id: 'bo', lastname: 'Lind' } }] },
      // Only the search for "roy" gets people. Other requests wait for the slow promise, which
      // later resolves to undefined, and the search treats that as a failure.
      api: ({ path }) => (path.endsWith('search=roy') ? [{ id: 'cy', lastname: 'Roy' }] : slow.promise),
    },
  );
  // Compares headings, names and the error message in document order, retrying until they match.
  const shows = (texts: unknown[]) =>
    waitFor(() => expect(textsOf('.separator, .name, [role=alert] .emptystate-message')).toEqual(texts));
  await fill(screen.getByRole('searchbox'), 'roy');
  await shows(['Search result', 'Roy', 'Your suggestions', 'Lind']);
  await fill(screen.getByRole('searchbox'), 'fails');
  // The loader inside the results header shows that the old results are still there while the new
  // search runs.
  await waitFor(() => expect(document.querySelector('.resultsheader .loader')).not.toBeNull());
  slow.resolve(undefined);
  // The error message comes first, above the results kept from "roy".
  await shows([expect.stringMatching(/^Search failed/), 'Search result', 'Roy', 'Your suggestions', 'Lind']);
  // Shortening the text to "ro" returns the search to idle, the one state in which useLastResults
  // drops its list. Both headings go with it, which leaves the suggested person alone.
  await fill(screen.getByRole('searchbox'), 'ro');
  await shows(['Lind']);
});
