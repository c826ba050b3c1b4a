// @vitest-environment jsdom
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { fill, textsOf } from '#app/testing/interactions.ts';
import { clickAll, renderEditor } from '../fakeHost.tsx';
import { AssetsPicker } from '../shared/AssetsPicker.tsx';
import type { AssetsDatasource } from '../shared/editorProps.ts';
import { refusalOf } from './assetRules.ts';

// The limit is inclusive: 5,000,000 bytes pass and one byte more is refused. The name is compared
// in lower case, and a bare "png" fails because the rule looks for ".png" with its dot.
it.each([
  ['logo.PNG', 5_000_000, 'touch', undefined],
  ['logo.png', 5_000_001, 'image', 'eventassets.toast.size'],
  ['logo.svg', 1, 'image', 'eventassets.toast.format'],
  ['logo.svg', 1, 'font', undefined],
  ['png', 1, 'image', 'eventassets.toast.format'],
] as const)('checks %s of %i bytes as %s', (name, size, type, refusal) => {
  expect(refusalOf({ name, size }, type)).toBe(refusal);
});

/** A store in memory, in which the path of a folder ends with "/". */
function memoryStore(paths: Set<string>): AssetsDatasource {
  // A folder keeps its slash in the name: "2024/logos/" gives "logos/" and "2024/stage.png" gives
  // "stage.png". The comparison in `list` relies on this.
  const entryAt = (path: string) => ({
    uri: `https://files.test/${path}`,
    fileName: /[^/]+\/?$/.exec(path)?.[0] ?? '',
    isDirectory: path.endsWith('/'),
    blobFilePath: path,
  });
  return {
    type: 'image',
    name: 'images',
    // Keeps direct children only: "2024/logos/" equals "2024/" + "logos/", but at the root "" +
    // "logos/" is a different path.
    list: async (folder) =>
      [...paths].map(entryAt).filter((entry) => entry.blobFilePath === folder + entry.fileName),
    // `Set.add` returns the set, which is truthy, so the call resolves with the URL. The explicit
    // port is there for the hook to strip.
    send: async (path) => paths.add(path) && `https://files.test:443/${path}`,
    delete: async (path) => paths.delete(path),
    // The path arrives without a final slash; adding it is what makes `entryAt` see a folder.
    createdirectory: async (path) => paths.add(`${path}/`),
    deletedirectory: async (path) => paths.delete(path),
  };
}

async function openCatalog(stored: string[], initial = '') {
  // The store works on this very set, so a test can read the outcome of its operations from the
  // returned `paths`.
  const paths = new Set(stored);
  const picker = { datasource: memoryStore(paths), notifyError: vi.fn() };
  const host = await renderEditor(initial, (value, onChange) => (
    <AssetsPicker {...picker} value={value} onChange={onChange} />
  ));
  await clickAll('Choose a picture');
  return { ...picker, host, paths };
}

const drop = (name: string) =>
  fireEvent.drop(screen.getByText('drop it here'), { dataTransfer: { files: [new File(['x'], name)] } });

it('pages by eight, filters by name, and chooses a file', async () => {
  // Seventeen entries fill pages of 8, 8 and 1, so two steps forward leave a single item. The
  // names are URL-encoded, and the filter below is typed with a plain space.
  const { host } = await openCatalog(Array.from({ length: 17 }, (_, index) => `hall%20${index + 1}.png`));
  await clickAll('Next page', 'Next page');
  expect(textsOf('.assetitem')).toHaveLength(1);
  await clickAll('Search');
  await fill(screen.getByRole('searchbox'), 'HALL 2');
  expect(textsOf('.assetscatalog-pages')).toEqual([]);
  await clickAll('hall%202', 'Save');
  await expect.poll(() => host.value).toBe('https://files.test/hall%202.png');
});

it('creates and deletes a folder inside a folder, not its namesake at the root', async () => {
  // Two folders share the name "logos", so deleting by name instead of by full path would show in
  // the final set.
  const { paths } = await openCatalog(['logos/', '2024/', '2024/logos/']);
  await clickAll('2024');
  await screen.findByRole('button', { name: 'logos' });
  await clickAll('Delete', 'Yes');
  await screen.findByText('No files');
  await clickAll('+ New folder');
  // The typed name is stored as the slug "ete-photos", which the catalog then labels "ete photos".
  await fill(screen.getByRole('textbox', { name: 'New folder' }), 'Été photos{Enter}');
  await screen.findByRole('button', { name: 'ete photos' });
  expect([...paths]).toEqual(['logos/', '2024/', '2024/ete-photos/']);
});

it('uploads a dropped file and selects it; a refused or failed one changes nothing', async () => {
  const { host, datasource, notifyError } = await openCatalog(['2024/']);
  await clickAll('2024');
  await screen.findByText('No files');
  // Only one call fails. "notes.txt" is refused before it reaches `send`, so the rejection is left
  // for "lost.png", and "stage.png" is stored normally.
  vi.spyOn(datasource, 'send').mockRejectedValueOnce(new Error('offline'));
  drop('notes.txt');
  drop('lost.png');
  // The order is fixed: a refusal is reported at once, a failure only after the promise has
  // rejected.
  await waitFor(() =>
    expect(notifyError.mock.calls.flat()).toEqual(['eventassets.toast.format', 'eventassets.toast.error']),
  );
  drop('stage.png');
  await screen.findByRole('button', { name: 'stage', pressed: true });
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
  await clickAll('Save');
  await expect.poll(() => host.value).toBe('https://files.test/2024/stage.png');
});

it('previews a file in a new window', async () => {
  // jsdom opens no windows, so the call is replaced and its arguments are checked instead.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await openCatalog(['stage.png']);
  await clickAll('Preview');
  expect(open.mock.calls.map(([url]) => url)).toEqual(['https://files.test/stage.png']);
});

it('shows an outside URL in the link field, and keeps it on Cancel', async () => {
  const { host } = await openCatalog([], 'https://elsewhere.test/a.png');
  await screen.findByDisplayValue('https://elsewhere.test/a.png');
  await clickAll('Cancel');
  expect(host.reports).toBe(0);
});
