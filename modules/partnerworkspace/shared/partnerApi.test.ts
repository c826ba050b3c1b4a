/*
 * Checks the partner API against a stubbed fetch: the method, address and body of a request, and
 * the file that an export hands to saveFile. `serve` installs the stub and returns the array that
 * it fills, so a test reads the array after its call has settled.
 */
import { expect, it, vi } from 'vitest';
import { saveFile } from '#app/data/saveFile.ts';
import { requestsTo } from '#app/testing/fakeUser.ts';
import { partnerApi } from './partnerApi.ts';

vi.mock('#app/data/saveFile.ts');

const rm = requestsTo('http://p', 'E', 'token');

function serve(response: Response) {
  const requests: unknown[] = [];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    requests.push([
      `${init?.method} ${String(url).replace('http://p/api/event/E/', '')}`,
      init?.body ?? undefined,
    ]);
    return response;
  });
  return requests;
}

// An empty badge kind is left out of the body, and ids are encoded, so '../X' stays one segment of
// the address.
it.each<[string, string | undefined, () => Promise<unknown>]>([
  [
    'POST partneraccount/X/front',
    '{"person":"P","roles":[]}',
    () => partnerApi.addPartnerAccount(rm, 'X', 'P', [], ''),
  ],
  ['POST partneraccount/X/front/delete/A', undefined, () => partnerApi.removePartnerAccount(rm, 'X', 'A')],
  [
    'GET partneraccount/..%2FX/front/a%3Fb/badge',
    undefined,
    () => partnerApi.getPartnerAccountBadgeUrl(rm, '../X', 'a?b'),
  ],
])('requests %s', async (request, body, call) => {
  const requests = serve(Response.json({}));
  await call();
  expect(requests).toEqual([[request, body]]);
});

it("exports with the device's offset and the column labels, and saves the bytes as they came", async () => {
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-60);
  // The byte 0xff is not valid UTF-8, so an export that read the response as text would alter it
  // and fail here.
  const bytes = new Uint8Array([0x50, 0x4b, 0xff, 0]);
  const requests = serve(new Response(bytes));
  await partnerApi.exportLeads(rm, 'X', 'Leads', { ColumnLabels: { Old: 'Old' } }, { ScanDate: 'Date' });
  expect(requests).toEqual([
    ['POST partnerscans/X/front/export?offset=-60', '{"ColumnLabels":{"ScanDate":"Date"}}'],
  ]);
  const [file, name] = vi.mocked(saveFile).mock.lastCall ?? [];
  expect([new Uint8Array(await (file as Blob).arrayBuffer()), name]).toEqual([bytes, 'Leads.xlsx']);
});
