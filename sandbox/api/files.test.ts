/*
 * Follows one file through the sandbox with the app's own upload code: reserve a slot, let its
 * token expire, renew it, upload, attach the file to a profile and read it back. The steps build
 * on each other, since the blob name and URL of the first slot are used to the end.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { postRecord } from '#app/data/endpoints/endpoints.ts';
import { blobRequests, blobUrl } from '#app/forms/files/blobRequests.ts';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { requestsTo } from '#app/testing/fakeUser.ts';
import { blobStorageOf } from '../blobStorage.ts';
import { type Sandbox, startSandbox } from '../server.ts';
import { ids, testPlatform } from '../testPlatform.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
});
afterAll(() => sandbox.close());

const requestsOf = async (personId: string) =>
  requestsTo(sandbox.url, ids.event, await sandbox.issueToken(personId));

it('stores a file behind a renewable token, and gives it back to its owner only', async () => {
  const ada = await requestsOf(ids.ada);
  const files = eventFileInputManager(ada);
  // The accented name checks that it survives the trip through the upload, as storedFile decodes
  // it.
  const request = { field: 'cv', entity: 'Person', type: 'text/plain', name: 'é.txt' };
  const slot = await files.createTmpFile(request);
  const { headers, body } = blobRequests(new File(['hello'], request.name, request))[0]!;
  const put = async (sas = '') => (await fetch(blobUrl(slot) + sas, { method: 'PUT', headers, body })).status;

  // While the token is valid the server answers 204 without a body, which arrives here as null.
  expect(await files.tryRenewTmpAccessFile({ ...request, ...slot })).toBeNull();
  blobStorageOf(sandbox.platform).expireTokens();
  const renewal = await files.tryRenewTmpAccessFile({ ...request, ...slot });
  // The old token is refused with 403, and the renewed one stores the file with 201.
  expect([await put(slot.sas), await put(renewal?.sas)]).toEqual([403, 201]);

  // The field is sent as a blob name and comes back as a file record.
  const saved = await postRecord(ada, 'person/front/me/details', { cv: slot.blobName });
  expect(saved).toMatchObject({ cv: { name: 'é.txt', type: 'text/plain', url: blobUrl(slot) } });
  const { url, sas } = await files.getFileAccess('Person', 'cv', ids.ada);
  expect([(await fetch(url)).status, await (await fetch(url + sas)).text()]).toEqual([403, 'hello']);
  const others = eventFileInputManager(await requestsOf(ids.bo));
  await expect(others.getFileAccess('Person', 'cv', ids.ada)).rejects.toMatchObject({ status: 403 });

  // No speakertask record has this id, so readAccess falls back to the speakertaskanswer kind. The
  // URL is that of ada's own upload, so she may read it.
  sandbox.platform.events[0]?.put('speakertaskanswer', { id: 'answer', slides: { url } });
  expect(await files.getFileAccess('SpeakerTask', 'slides', 'answer')).toMatchObject({ url });
});
