/*
 * Starts one sandbox server and calls the exhibitor routes over HTTP, each time with a token
 * issued for the chosen caller, to see who is refused with a 403. The routes under test are
 * collected from the route tables, so a new one that fits the pattern is covered without a change
 * here. The tests share the server, and what one of them writes stays there for those that follow.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { camille, noe, personId } from '../../demo/people.ts';
import { guid } from '../../demo/random.ts';
import { importFolder } from '../../importFolder.ts';
import type { FeatureRoutes } from '../../routes.ts';
import { type Sandbox, startSandbox } from '../../server.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none' });
});
afterAll(() => sandbox.close());

const eventId = guid('event:rive-neuve');
const own = guid('exhibitor:Seconde Poutre');
const readOnly = guid('exhibitor:Acier d’Avant');

/** `route` is a key of a route table, such as "POST partner/:exhibitorId/front". */
async function call(caller: string, api: string, route: string, exhibitorId: string, body: object = {}) {
  const [method, pattern = ''] = route.split(' ');
  // Routes of the event API lack the event's id in their key, so it is put in front; those of the
  // front API already name it. Other placeholders, such as :scanId, are sent as they stand.
  const path = (api === 'event' ? `:eventId/${pattern}` : pattern)
    .replace(':eventId', eventId)
    .replace(':exhibitorId', exhibitorId);
  return fetch(`${sandbox.url}/api/${api}/${path}`, {
    method,
    headers: { authorization: `Bearer ${await sandbox.issueToken(caller)}` },
    body: method === 'POST' ? JSON.stringify(body) : undefined,
  });
}

/**
 * Loaded while the module is evaluated, before beforeAll starts the server. The filter keeps
 * routes such as "partnerscans/:exhibitorId" and passes over "exhibitor/:eventId/:exhibitorId",
 * where no "partner" precedes the id.
 */
const exhibitorRoutes = (await importFolder<FeatureRoutes>('api', 'routes'))
  .flatMap((tables) =>
    (['event', 'front'] as const).flatMap((api) =>
      Object.keys(tables[api] ?? {}).map((route) => ({ api, route })),
    ),
  )
  .filter(({ route }) => /partner\w*\/:exhibitorId/.test(route));

/**
 * Any status but 403 counts as open. A 400 or 404 for the empty body still means that the caller
 * got past the guard.
 */
async function routesOpenTo(caller: string): Promise<string[]> {
  const open: string[] = [];
  for (const { api, route } of exhibitorRoutes) {
    if ((await call(caller, api, route, own)).status !== 403) open.push(route);
  }
  return open.sort();
}

it('refuses every route of an exhibitor to a person outside its team', async () => {
  // Without this, an empty route list would let the next expectation pass with nothing tested.
  expect(exhibitorRoutes.length).toBeGreaterThan(30);
  expect(await routesOpenTo(camille)).toEqual([]);
});

it('leaves only the routes of the scanner to a member who may only scan', async () => {
  expect(await routesOpenTo(personId('maelle'))).toEqual([
    'GET partnerscans/:exhibitorId/front/myrank',
    'POST partnerscans/:exhibitorId/front',
    'POST partnerscans/:exhibitorId/front/exportmyleads',
    'POST partnerscans/:exhibitorId/front/update/:scanId',
  ]);
});

it.each([
  'POST partner/:exhibitorId/front',
  'POST partneraccount/:exhibitorId/front',
  'POST partneraccount/:exhibitorId/front/createperson',
  'POST partneraccount/:exhibitorId/front/updateperson/a1',
  'POST partneraccount/:exhibitorId/front/delete/a1',
])('refuses %s to a reader', async (route) => {
  expect((await call(noe, 'event', route, readOnly)).status).toBe(403);
});

it('refuses a badge beyond the quota of its kind', async () => {
  const add = (badgeKind: string) =>
    call(noe, 'event', 'POST partneraccount/:exhibitorId/front', own, {
      person: personId('tristan'),
      roles: ['WITHBADGE'],
      badgeKind,
    });
  // The two requests differ in badgeKind alone, so the refusal comes from that kind's quota and
  // not from the caller or the person.
  expect(await (await add('fitter')).text()).toContain('badge quota exceeded');
  expect(await (await add('exhibitor')).json()).toMatchObject({ badgeProductId: guid('badgequota:extra') });
});
