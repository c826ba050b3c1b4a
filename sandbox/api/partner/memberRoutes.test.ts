/*
 * Checks over HTTP whom the exhibitor workspace lets in, which task answers it refuses and when it
 * stops inviting. One sandbox is started for all the tests, and each request carries a token
 * issued for the person who sends it. What one test writes is still there for the next, so the
 * order of the tests and of their requests can matter.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { camille, noe } from '../../demo/people.ts';
import { guid } from '../../demo/random.ts';
import { type Sandbox, startSandbox } from '../../server.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none' });
});
afterAll(() => sandbox.close());

/** Noé administers the first and may only read the second. */
const [administered, read] = ['Seconde Poutre', 'Acier d’Avant'].map((name) => guid(`exhibitor:${name}`));

/**
 * The event's id goes in at the first slash, so "front/partner/x" is sent as "front/<event
 * id>/partner/x". A body makes the request a POST, and its absence a GET, which is why the
 * discount codes row passes undefined.
 */
const send = async (personId: string, path: string, body?: object) =>
  fetch(`${sandbox.url}/api/${path.replace('/', `/${guid('event:rive-neuve')}/`)}`, {
    method: body ? 'POST' : 'GET',
    headers: { authorization: `Bearer ${await sandbox.issueToken(personId)}` },
    body: body ? JSON.stringify(body) : null,
  });

it.each([
  ['front/partner/:x/taskanswer/query', {}, 200],
  ['event/partnerdocuments/:x/front/query', {}, 200],
  ['event/partnersessions/:x/front/query', {}, 200],
  ['event/partner/:x/front/discountcodes', undefined, 200],
  ['event/partnerinvitation/:x/front/query', {}, 200],
  ['event/partnerinvitation/:x/front/invitations/status', { email: 'a@b.example' }, 403],
  ['event/partnerinvitation/:x/front/invite', { mail: 'a@b.example' }, 403],
  ['event/partnerinvitation/:x/front/notificationconfig', {}, 403],
])('%s refuses an outsider, and knows a reader from an administrator', async (path, body, readerStatus) => {
  // Only the reader's status differs between rows; the outsider's 403 and the administrator's 200
  // are expected of all of them.
  const status = async (personId: string, exhibitorId = '') =>
    (await send(personId, path.replace(':x', exhibitorId), body)).status;
  expect([
    await status(camille, administered),
    await status(noe, read),
    await status(noe, administered),
  ]).toEqual([403, readerStatus, 200]);
});

it('refuses an answer to a closed task, or to another exhibitor’s', async () => {
  const status = async (exhibitorId: unknown, key: string) => {
    // Task and answer share a key, so the two ids in the path belong together and a refusal cannot
    // come from a mismatched pair.
    const task = `task/${guid(`partnertask:${key}`)}/answer/${guid(`exhibitortask:${key}`)}`;
    return (await send(noe, `front/partner/${exhibitorId}/${task}/edit`, { entity: {} })).status;
  };
  // The exhibitor's own closed tasks give a 403, while a task under the wrong exhibitor is not
  // found at all. The last line shows that the same request succeeds for an open task.
  expect(await status(administered, 'furniture')).toBe(403);
  expect(await status(administered, 'safety')).toBe(403);
  expect(await status(read, 'delivery')).toBe(404);
  expect(await status(administered, 'delivery')).toBe(200);
});

it('stops inviting at the quota', async () => {
  const invite = async (name: string) =>
    (
      await send(noe, `event/partnerinvitation/${administered}/front/invite`, { mail: `${name}@b.example` })
    ).json();
  // The invitations are awaited one by one, so each is counted before the next is sent. The
  // refusal is read from the response's body, not from its status.
  for (const name of ['b', 'c', 'd']) await invite(name);
  expect(await invite('e')).toEqual({ hasErrors: true, errors: [{ code: 103 }] });
});
