/*
 * Tests how a file is cut into requests and how an upload copes with refusals, pauses and stops.
 * `putBlob` is mocked and the file manager is a fake, so each test decides how storage and the
 * server answer. `startUpload` begins an upload at once and collects its state changes in
 * `states`, where the initial 'pending' is missing because only changes are reported. The work
 * goes on in promises, so the tests await `finished` or poll.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { blobRequests, blobUrl } from './blobRequests.ts';
import { FileUpload, type UploadState } from './FileUpload.ts';
import { fakeFileManager } from './fakeFileManager.ts';
import { putBlob } from './putBlob.ts';

vi.mock('./putBlob.ts');
const put = vi.mocked(putBlob);
beforeEach(() => void put.mockReset().mockResolvedValue());

const fileOf = (size: number) => new File([new Uint8Array(size)], 'plan.pdf', { type: 'application/pdf' });
const refusal = new Error('403');
const never = new Promise<never>(() => {});
/**
 * The token is the query of each URL, so this lists the token of every attempt in order.
 */
const tokensSent = () => put.mock.calls.map(([url]) => new URL(url).search);

function startUpload(manager = fakeFileManager(), size = 10) {
  const states: UploadState[] = [];
  const target = { field: 'cv', entity: 'Person' };
  return { upload: new FileUpload(fileOf(size), target, manager, (state) => states.push(state)), states };
}

// A file that fits into one block takes a single request, even when it is empty. Otherwise there
// is one more request than there are blocks: 33,554,432 / 524,288 = 64 blocks make 65 requests.
// One byte more switches to the larger blocks, of which 9 are needed, so 10 requests.
it.each([
  [0, 0, 1],
  [524_288, 524_288, 1],
  [33_554_432, 524_288, 65],
  [33_554_433, 4_194_304, 10],
])('sends %i bytes in bodies of %i with %i requests', (size, blockSize, count) => {
  const requests = blobRequests(fileOf(size));
  expect([requests[0]?.fileBytes, requests.length]).toEqual([blockSize, count]);
});

// The slash stays, since it separates the parts of the path.
it('encodes what a URL would take for a query or a fragment in the name of a blob', () => {
  const slot = { url: 'https://storage.example/', container: 'files', blobName: 'cv/100% #1?.pdf' };
  expect(blobUrl(slot)).toBe('https://storage.example/files/cv/100%25%20%231%3F.pdf');
});

// The first refusal brings no new token, so '?first' is sent again. The second brings '?second',
// with which the third attempt succeeds. The result must carry the token that worked last.
it('repeats a failed request, with the new token once there is one', async () => {
  const manager = fakeFileManager();
  manager.tryRenewTmpAccessFile.mockResolvedValueOnce(null).mockResolvedValueOnce({ sas: '?second' });
  put.mockRejectedValueOnce(refusal).mockRejectedValueOnce(refusal);
  const { access } = await startUpload(manager).upload.finished;
  expect(tokensSent()).toEqual(['?first', '?first', '?second']);
  expect(access.sas).toBe('?second');
});

// An unchanged token allows three failures in a row. A new token resets that count, so only the
// limit of ten attempts ends the fourth-to-last kind of loop, while a missing token or a failed
// renewal pauses after the first attempt.
it.each([
  ['the token is said to be valid', async () => null, 3],
  ['the same token comes back', async () => ({ sas: '?first' }), 3],
  ['every renewal brings another token', async () => ({ sas: `?${Math.random()}` }), 10],
  ['no token comes back', async () => ({}), 1],
  ['the renewal fails', () => Promise.reject(new Error('offline')), 1],
])('pauses when storage keeps refusing and %s', async (_name, renew, attempts) => {
  const manager = fakeFileManager();
  manager.tryRenewTmpAccessFile.mockImplementation(renew);
  put.mockRejectedValue(refusal);
  const { upload, states } = startUpload(manager);
  await expect.poll(() => states).toEqual(['pause.error']);
  expect(put).toHaveBeenCalledTimes(attempts);

  put.mockResolvedValue();
  upload.resume();
  await upload.finished;
  expect(states).toEqual(['pause.error', 'pending', 'done']);
});

it('sends no further block while paused', async () => {
  const { upload } = startUpload(fakeFileManager(), 2 * 524_288);
  // This is early enough although the upload has begun, because it awaits its slot before it sends
  // anything. The pause falls into the first request, which still completes and counts: one block
  // of two is 50%.
  put.mockImplementationOnce(async () => upload.pause());
  await expect.poll(() => upload.percentage).toBe(50);
  expect(put).toHaveBeenCalledOnce();
  upload.resume();
  await upload.finished;
  // Two blocks and the closing request.
  expect(put).toHaveBeenCalledTimes(3);
});

it('ends at once when stopped, even while the server does not respond', async () => {
  const manager = fakeFileManager();
  // The upload waits here for good, so only `stop` itself can settle `finished`.
  manager.createTmpFile.mockReturnValue(never);
  const { upload, states } = startUpload(manager);
  upload.stop();
  await expect(upload.finished).rejects.toBeUndefined();
  expect(states).toEqual(['stopped']);
});

it('fails when it gets no slot', async () => {
  const manager = fakeFileManager();
  manager.createTmpFile.mockRejectedValue(refusal);
  const { upload, states } = startUpload(manager);
  // Without a slot there is nothing to repeat or resume, so the upload ends with the server's own
  // error instead of pausing.
  await expect(upload.finished).rejects.toBe(refusal);
  expect(states).toEqual(['error']);
});
