/*
 * Checks how files are opened, saved or refused, and which URL an unsaved upload gets. The stubs
 * for the window, the phone's browser and `saveFile` write to one shared log, `happened`, so an
 * expected list fixes both the actions and their order. The log and the globals are set up anew
 * for each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fakeFileManager, slot } from './fakeFileManager.ts';
import { fileDownload, uploadedFileUrl } from './fileDownload.ts';
import type { FileFieldValue } from './fileInputTypes.ts';

let happened: string[];
// Vitest hoists this call above the imports. That works because `happened` is read only when
// `saveFile` is called, after `beforeEach` has assigned it.
vi.mock('#app/data/saveFile.ts', () => ({
  saveFile: (url: string, name: string) => happened.push(`save ${url} ${name}`),
}));

beforeEach(() => {
  happened = [];
  const viewer = {
    location: { assign: (url: string) => happened.push(`view ${url}`) },
    close: () => happened.push('close'),
  };
  // `push` returns the new length, which is at least 1, so the expression yields `viewer`.
  vi.stubGlobal('window', { open: (url: string) => happened.push(`open ${url || 'blank'}`) && viewer });
  vi.stubGlobal('location', { href: 'https://app.test/' });
});
afterEach(() => vi.unstubAllGlobals());

const url = 'https://storage.test/public';
const signed = 'https://storage.test/private/cv?read';
const download = (file: FileFieldValue, isPublic: boolean, manager = fakeFileManager()) =>
  fileDownload(manager, 'Person', 'cv', 'p1', file, isPublic);

// Only a private file of a viewable type opens a blank window first, since its URL is not known
// yet. A missing type counts as not viewable.
it.each([
  [{ url, type: 'image/png' }, true, [`open ${url}`]],
  [{ url, type: 'application/zip', name: 'a.zip' }, true, [`save ${url} a.zip`]],
  [{ url, name: 'a' }, true, [`save ${url} a`]],
  [{ type: 'application/pdf' }, false, ['open blank', `view ${signed}`]],
  [{ type: 'application/zip', name: 'a.zip' }, false, [`save ${signed} a.zip`]],
  [{ type: 'image/svg+xml', name: 'a.svg' }, false, [`save ${signed} a.svg`]],
  [{}, false, [`save ${signed} `]],
])('opens %o (public: %s)', async (file, isPublic, expected) => {
  await download(file, isPublic);
  expect(happened).toEqual(expected);
});

it.each([
  [{ url, type: 'text/html', name: 'a.html' }, true, [`device ${url}`]],
  [{ type: 'application/pdf' }, false, [`device ${signed}`]],
  [{ type: 'application/zip', name: 'a.zip' }, false, [`device ${signed}`]],
])('hands %o to the browser of a phone (public: %s)', async (file, isPublic, expected) => {
  const systemBrowser = { open: (opened: string) => happened.push(`device ${opened}`) };
  // With the shell present even a PDF gets no waiting window, hence the single entry in each
  // expected list.
  vi.stubGlobal('phoneShell', { plugins: { systemBrowser } });
  await download(file, isPublic);
  expect(happened).toEqual(expected);
});

it('opens no URL but http and https, and closes the waiting window', async () => {
  const manager = fakeFileManager();
  manager.getFileAccess.mockResolvedValue({ url: 'javascript:alert(1)', sas: '' });
  // URL parsing drops the leading space and the tab, so the protocol found is `javascript:`.
  await expect(download({ url: ' java\tscript:alert(1)' }, true)).rejects.toThrow('http');
  const opening = download({ type: 'application/pdf' }, false, manager);
  // Checked before awaiting, which proves that the window opens during the call itself and not
  // after the response.
  expect(happened).toEqual(['open blank']);
  await expect(opening).rejects.toThrow('http');
  expect(happened).toEqual(['open blank', 'close']);
});

// Null keeps the first token. A URL ending with a slash is completed with the blob's path, while
// any other is taken as the file itself, here without a token.
it.each([
  [null, 'https://storage.test/tmp/blob1?first'],
  [{ ...slot, sas: '?second' }, 'https://storage.test/tmp/blob1?second'],
  [{ url: 'https://cdn.test/file' }, 'https://cdn.test/file'],
])('finds an unsaved upload after the renewal %o', async (renewal, expected) => {
  const manager = fakeFileManager();
  manager.tryRenewTmpAccessFile.mockResolvedValue(renewal);
  const request = { field: 'cv', entity: 'Person', type: '', name: 'cv' };
  expect(await uploadedFileUrl(manager, { request, access: slot })).toBe(expected);
});
