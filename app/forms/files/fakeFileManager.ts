/*
 * Supplies tests with a file service of Vitest mocks, new for each call, so that a test can
 * replace single answers.
 */
import { vi } from 'vitest';
import type { IFileInputManager } from './fileInputTypes.ts';

export const slot = { url: 'https://storage.test/', sas: '?first', container: 'tmp', blobName: 'blob1' };

/** Grants `slot`, and finds its token still valid. */
export const fakeFileManager = () => ({
  createTmpFile: vi.fn<IFileInputManager['createTmpFile']>(async () => slot),
  renewTmpAccessFile: vi.fn<IFileInputManager['renewTmpAccessFile']>(async () => slot),
  tryRenewTmpAccessFile: vi.fn<IFileInputManager['tryRenewTmpAccessFile']>(async () => null),
  getFileAccess: vi.fn<IFileInputManager['getFileAccess']>(async () => ({
    url: 'https://storage.test/private/cv',
    sas: '?read',
  })),
});
