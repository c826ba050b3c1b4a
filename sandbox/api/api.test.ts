/*
 * Starts a fresh sandbox server for each test, sends it HTTP requests, in one case also a socket
 * connection, and asserts on the status codes and JSON bodies. The helper `as` gets a token for a
 * person, or for nobody, and returns a function that turns a row such as "GET person/front/me"
 * into a request. Some tests also write to or read from the platform's store directly, to plant
 * records or to look at what a request left behind. Steps within a test build on each other, so
 * their order matters, while the ids that a test receives from the server are only used in that
 * test.
 */
import { io } from 'socket.io-client';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { Entity } from '../model.ts';
import { type Sandbox, startSandbox } from '../server.ts';
import { ids, tenants, testPlatform } from '../testPlatform.ts';

/**
 * Callers made by `as` read this variable at the time of a request, so a caller kept beyond its
 * test would address the next server with an old token.
 */
let sandbox: Sandbox;

// Exact totals and list lengths are asserted below, so records left over from another test would
// break them.
beforeEach(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
});
afterEach(() => sandbox.close());

interface ApiResponse {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: responses of any shape, read only by assertions
  body: any;
}

/** Calls the APIs as one person, or anonymously. */
async function as(personId?: string, tenant?: string) {
  // The token is requested once per caller, so requests made through one caller share it, while
  // two calls of `as` ask for separate tokens even for the same person.
  const token = await sandbox.issueToken(personId, tenant);
  return async (row: string, body?: unknown): Promise<ApiResponse> => {
    // Only the first two pieces count, so a path with a space in it would be cut short.
    const [method = '', path = ''] = row.split(' ');
    // "GET person/front/me" goes to /api/event/<ids.event>/person/front/me, while "GET
    // front:event/other" goes to /api/front/event/other. The prefix is the way to reach another
    // event or a route outside events.
    const base = path.startsWith('front:') ? '/api/front/' : `/api/event/${ids.event}/`;
    // A string body is sent untouched, which lets a test send broken JSON, the literal null or an
    // empty body; other values are serialised. Leaving the body out matters for GET, where fetch
    // refuses one.
    const response = await fetch(sandbox.url + base + path.replace('front:', ''), {
      method,
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      ...(body !== undefined && { body: typeof body === 'string' ? body : JSON.stringify(body) }),
    });
    // Error responses are parsed too, so a route that answers without JSON makes the call reject
    // before its status can be asserted.
    return { status: response.status, body: await response.json() };
  };
}

describe('error responses', () => {
  // The columns are the title, the status, a pattern for the message, the row and an optional
  // body. Patterns cover only the telling part of a message, so the wording around it may change.
  it.each<[string, number, RegExp, string, unknown?]>([
    ['an unknown event', 404, /no event "nowhere"/, 'GET front:event/nowhere'],
    ['an unknown entity', 404, /no entity "secret"/, 'POST secret/front/query', {}],
    ['an unknown path', 404, /no route for GET/, 'GET nothing/here'],
    ['a body that is no JSON', 400, /not valid JSON/, 'POST session/front/query', '{"page":'],
    ['a page that is none', 400, /whole numbers/, 'POST session/front/query', { page: { size: -1 } }],
    [
      'an unknown operator',
      400,
      /"near"/,
      'POST session/front/query',
      { expression: { name: 'a', op: 'near' } },
    ],
    ['an anonymous user’s profile', 403, /signed-in person/, 'GET person/front/me'],
  ])('give a reason for %s', async (_name, status, message, row, body) => {
    const call = await as();
    expect(await call(row, body)).toMatchObject({
      status,
      body: { message: expect.stringMatching(message) },
    });
  });

  // A row without the prefix addresses ids.event, where Ada's token for the other tenant gets 401.
  // The same token gets 200 for the event "other".
  it('keep a tenant’s token out of another tenant’s events', async () => {
    const call = await as(ids.ada, tenants.other);
    expect((await call('GET person/front/me')).status).toBe(401);
    expect((await call('GET front:event/other')).status).toBe(200);
  });
});

describe('an event’s content', () => {
  it('comes in counted pages, with its changes and removals since a date', async () => {
    const call = await as();
    const event = sandbox.platform.event('demo')!;
    // Makes S0 to S4. The total of 5 asserted below also requires that the test platform has no
    // speakers of its own.
    for (let number = 0; number < 5; number++) event.put('speaker', { lastname: `S${number}` });
    const size = 2;
    // Size 0 asks for the count alone. With returnTotalCount the body is an object with page and
    // totalCount; without it, as in the next query, the body is the bare list.
    const count = await call('POST speaker/front/query?', {
      page: { index: 0, size: 0, returnTotalCount: true },
    });
    expect(count.body).toEqual({ page: [], totalCount: 5 });
    // Descending order in pages of two gives S4 and S3, then S2 and S1, then S0 on index 2.
    // Insertion order would leave S4 there, so the result also shows that "Lastname" sorts by the
    // field lastname.
    const last = await call('POST speaker/front/query?', {
      page: { index: 2, size },
      order: [{ by: 'Lastname', desc: true }],
    });
    expect(last.body.map(({ lastname }: Entity) => lastname)).toEqual(['S0']);

    const since = '2025-01-01T00:00:00';
    const changed = (kind: string) =>
      call(`POST ${kind}/front/query?`, {
        expression: { and: [{ name: 'validFrom', op: 'gt', val: since }] },
      });
    // Writing under a known id changes that session and adds none, hence the count of two. The
    // query must run before the removal below, which takes one of them away.
    event.put('session', { id: ids.workshop, title: { en: 'New name' } });
    expect((await changed('session')).body).toHaveLength(2);
    event.remove('session', ids.talk);
    expect((await call(`GET session/front/removed?since=${since}`)).body).toEqual([{ id: ids.talk }]);
  });

  it('expands the requested relations', async () => {
    const call = await as();
    // The body is the JSON literal null, a query without any criteria, and not a missing body.
    const { body } = await call('POST session/front/query?expand=eventThemes', 'null');
    expect(body[0].eventThemes).toEqual([expect.objectContaining({ id: ids.theme, title: { en: 'Theme' } })]);
    // Expansion goes one level deep: the theme does not lead back to its sessions.
    expect(body[0].eventThemes[0]).not.toHaveProperty('sessions');
  });
});

describe('a user’s action', () => {
  it('reaches the other side: a contact request, its acceptance, a message, a meeting', async () => {
    const [ada, bo] = [await as(ids.ada), await as(ids.bo)];
    // Limits the client to websocket, without the long polling that it would otherwise start with.
    const socket = io(`${sandbox.url}/companion`, { transports: ['websocket'] });
    let news = 0;
    socket.on('usernotification', () => news++);
    // The client buffers what is emitted before the connection stands, so the login goes out once
    // it does. The poll below then holds back the contact request until Bo's socket is connected.
    socket.emit('login', { eventid: ids.event, userid: ids.bo });
    await expect.poll(() => socket.connected).toBe(true);

    await ada('POST contactrequest/front/create', { targetPersonId: ids.bo, text: 'Hello' });
    const received = await bo('GET contactrequest/front/received');
    expect(received.body).toMatchObject([{ status: 'Requested', person: { firstname: 'Ada' } }]);
    // The notification travels separately from the HTTP response and may arrive after it, so the
    // counter is polled.
    await expect.poll(() => news).toBe(1);
    socket.close();

    // A request is accepted by the id of the person who sent it, not by an id of its own. The
    // discussion thread that Ada reads next is there after this step.
    await bo(`POST contactrequest/front/accept/${ids.ada}`);
    expect((await ada('GET contactrequest/front/sended')).body).toMatchObject([{ status: 'Accepted' }]);
    const [thread] = (await ada('GET discussionthread/front/me')).body;

    // The extended fields are a JSON string inside the JSON body, so they are serialised here and
    // parsed again when read.
    const extendedFields = JSON.stringify({ type: 'meetingrequest', payload: { location: 'Bar' } });
    await ada(`POST discussionthread/front/send/${thread.id}`, { text: 'Coffee?', extendedFields });
    const [message] = (await bo('GET discussionthread/front/messages')).body;
    // The payload that Ada sent had no meeting id; the server added it, and Bo needs it to accept.
    const { requestedMeetingId } = JSON.parse(message.extendedFields).payload;
    const slot = { startDate: '2030-05-01T12:00:00', endDate: '2030-05-01T12:30:00' };
    await bo('POST timeslot/front/acceptrequestmeeting', {
      threadId: thread.id,
      requestedMeetingId,
      ...slot,
      text: 'Yes',
    });
    // The location comes from Ada's request and the dates from Bo's acceptance, so the meeting has
    // to combine both.
    expect((await ada('GET meeting/me')).body).toMatchObject([
      { status: 'Accepted', location: 'Bar', ...slot },
    ]);

    const outsider = await as(ids.cy);
    // Cy takes no part in the thread and gets the same 404 that an unknown record would give.
    expect((await outsider(`POST discussionthread/front/send/${thread.id}`, { text: 'Hi' })).status).toBe(
      404,
    );
  });

  it('books a meeting room once, and leaves the request that comes too late open', async () => {
    const [ada, bo] = [await as(ids.ada), await as(ids.bo)];
    await ada('POST contactrequest/front/create', { targetPersonId: ids.bo, text: 'Hello' });
    await bo(`POST contactrequest/front/accept/${ids.ada}`);
    const [{ id: threadId }] = (await ada('GET discussionthread/front/me')).body;
    const slot = { startDate: '2030-05-01T15:00:00', endDate: '2030-05-01T15:30:00' };
    const payload = { meetingKind: 'Timeslot', capacity: 6, timeslots: [slot] };
    const extendedFields = JSON.stringify({ type: 'meetingrequest', payload });
    // Takes the last match as Bo sees it, so a test that accepts everything yields the newest
    // message.
    const find = async (path: string, test: (record: Record<string, unknown>) => boolean) =>
      (await bo(`GET ${path}`)).body.findLast(test);

    // Both rounds ask for the same slot. The first books it; the second finds it taken, so its
    // meeting stays "Requested" and its request gets no selection.
    for (const [title, status, answer, selection] of [
      ['first', 'Accepted', 'Yes', slot],
      ['second', 'Requested', 'Taken', undefined],
    ] as const) {
      const { body: threadMessageId } = await ada(`POST discussionthread/front/send/${threadId}`, {
        text: title,
        extendedFields,
      });
      // A function, because the meeting is fetched twice: before the answer for its id, and
      // afterwards for its new state.
      const meeting = () => find('meeting/me', ({ fromMessageId }) => fromMessageId === threadMessageId);
      const requestedMeetingId = (await meeting()).id;
      // Bo sends both texts each time and the server picks one: "Yes" when the booking succeeds,
      // "Taken" when it doesn't.
      const texts = { text: 'Yes', timeSlotNotAvailableText: 'Taken' };
      await bo('POST timeslot/front/acceptrequestmeeting', {
        threadId,
        threadMessageId,
        requestedMeetingId,
        ...slot,
        ...texts,
      });
      expect(await meeting()).toMatchObject({ title, status, meetingPersons: [{ status }, { status }] });
      const request = await find('discussionthread/front/messages', ({ id }) => id === threadMessageId);
      // For the second round this expects undefined, meaning that the parsed payload has no
      // selection.
      expect(JSON.parse(request.extendedFields).payload.selection).toEqual(selection);
      expect(await find('discussionthread/front/messages', () => true)).toMatchObject({ text: answer });
    }
  });

  it('fills a session up to its quota', async () => {
    const [ada, bo] = [await as(ids.ada), await as(ids.bo)];
    const register = `POST session/front/${ids.workshop}/register`;
    expect((await ada(register, '')).body).toEqual({});
    // Registering again succeeds without using up another place. Bo is then refused with code 101
    // in the body, and gets in once Ada's place is free.
    expect((await ada(register, '')).body).toEqual({});
    expect((await bo(register, '')).body).toEqual({ code: 101 });
    await ada(`POST session/front/${ids.workshop}/unregister`, '');
    expect((await bo(register, '')).body).toEqual({});
    expect((await bo('GET session/front/mine')).body).toMatchObject([
      { sessionId: ids.workshop, status: 'Active' },
    ]);
  });

  it('creates one lead per badge, visible only to the exhibitor’s staff', async () => {
    const [ada, bo] = [await as(ids.ada), await as(ids.bo)];
    const scan = `POST partnerscans/${ids.exhibitor}/front`;
    await ada(scan, { badgeId: 'BO-1', note: 'first' });
    // A second scan of the same badge updates the lead, so the list holds one entry with the later
    // note.
    await ada(scan, { badgeId: 'BO-1', note: 'again' });
    const leads = await ada(`POST partnerscans/${ids.exhibitor}/front/myleads?expand=person`, {});
    expect(leads.body).toMatchObject([{ note: 'again', person: { firstname: 'Bo' } }]);
    expect(leads.body[0].person).not.toHaveProperty('badgeId');
    // Bo has no staff account at this exhibitor here; the test of colleagues' leads below gives
    // him one first.
    expect((await bo(scan, { badgeId: 'BO-1' })).status).toBe(403);
  });

  it('tells others nothing that a person has not chosen to show, nor what ends their registration', async () => {
    const fields = { mail: 'bo@example.com', meals: 'vegetarian', badgeId: 'BO-1' };
    const event = sandbox.platform.event('demo')!;
    event.put('person', { id: ids.bo, ...fields });
    const ada = await as(ids.ada);
    // The order counts at the end of the list: the contact request must exist before the sent
    // requests can mention Bo.
    for (const row of [
      `GET person/front/user/${ids.bo}`,
      'GET person/front/search',
      'POST person/front/query',
      'GET person/front/contactrecommandations',
      'POST contactrequest/front/create',
      'GET contactrequest/front/sended',
    ]) {
      const { body } = await ada(row, row.startsWith('POST') ? { targetPersonId: ids.bo } : undefined);
      // Bo's id must be present, or the absence of his details would prove nothing. Pairing the
      // body with its row makes a failure name the route.
      expect([row, JSON.stringify(body)]).toEqual([row, expect.stringContaining(ids.bo)]);
      for (const value of Object.values(fields)) expect(JSON.stringify(body)).not.toContain(value);
    }
    // Passes Bo's person id, which others can see, in place of his badge id. He must stay
    // registered, whatever the response says.
    await ada(`POST registered/front/unregisterbybadgeid/${ids.bo}`);
    expect(event.get('person', ids.bo)?.isRegistered).toBe(true);
  });

  it('keeps the leads of a colleague out of one’s own', async () => {
    // With this account Bo may ask for leads at all, so his count of 0 means an empty list and not
    // a refusal.
    const account = { exhibitorId: ids.exhibitor, personId: ids.bo, roles: ['ALLOWSCAN'] };
    sandbox.platform.event('demo')!.put('exhibitor/account', account);
    const [ada, bo] = [await as(ids.ada), await as(ids.bo)];
    await ada(`POST partnerscans/${ids.exhibitor}/front`, { badgeId: 'BO-1' });
    const countFor = async (call: typeof ada, verb: string) =>
      (await call(`POST partnerscans/${ids.exhibitor}/front/${verb}`, {})).body.length;
    expect([await countFor(ada, 'myleads'), await countFor(bo, 'myleads')]).toEqual([1, 0]);
  });

  it('takes corrections of a visitor’s registration in another session, and a captcha only once', async () => {
    // Two anonymous callers with a token each stand for two sessions of a visitor.
    const [visitor, later, bo] = [await as(), await as(), await as(ids.bo)];
    const eve = { firstname: 'Eve', mail: 'eve@x.test', captcha: 'token' };
    const { id } = (await visitor('POST registered/front', eve)).body;
    // Repeats the captcha and gets 400. The next request has a fresh captcha and so gets as far as
    // the known mail address.
    expect((await visitor('POST registered/front', eve)).status).toBe(400);
    const known = await later('POST registered/front', { ...eve, captcha: 'another' });
    expect(known.body).toEqual({ error: 'alreadyexists' });
    expect((await later(`POST registered/${id}`, { company: 'Looms' })).body).toEqual({ id });
    expect((await bo(`POST registered/${id}`, { jobTitle: 'Weaver' })).body).toEqual({ id });
    expect((await later(`POST registered/${ids.ada}`, { company: 'Looms' })).status).toBe(403);
    const stored = sandbox.platform.event(ids.event)?.get('person', id);
    // The first name survives both updates, so each of them merges its fields into the record.
    expect(stored).toMatchObject({ firstname: 'Eve', company: 'Looms', jobTitle: 'Weaver' });
  });

  it('updates the user’s record, except the fields that the organiser controls', async () => {
    const bo = await as(ids.bo);
    // The company is an ordinary field and gets through. The kinds and the id are ignored, so the
    // record stays Bo's and he stays an attendee.
    await bo('POST person/front/me/details', { company: 'New', kinds: ['organiser'], id: ids.ada });
    expect((await bo('GET person/front/me?expand=')).body).toMatchObject({
      id: ids.bo,
      company: 'New',
      kinds: ['attendee'],
      exhibitorAccounts: [],
    });
    const visitor = await as(ids.cy);
    expect((await visitor('GET person/front/me')).body).toMatchObject({ id: ids.cy, isRegistered: false });
  });
});

it('lists a root website’s events that match the query', async () => {
  const call = await as();
  // The key "none" belongs to no listed event, so one row is expected. In the selection, title:
  // false takes a field out again that $all had included.
  const { body } = await call(`POST front:${ids.customer}/${ids.website}/websiteevent/query`, {
    selects: { id: true, event: { $all: true, tenant: { id: true }, title: false } },
    filters: { event: { eventKey: { $in: ['demo', 'none'] } } },
    orders: [{ value: { event: { startDate: {} } } }],
    page: { index: 0, size: 300 },
  });
  expect(body.data).toMatchObject([
    { id: ids.event, event: { eventKey: 'demo', tenant: { id: tenants.event } } },
  ]);
  expect(body.data[0].event).not.toHaveProperty('title');
});

describe('consent to networking', () => {
  // Returns three lists of ids: from the query, the search and the recommendations. The query
  // includes the caller, the other two don't.
  const namesFor = async (call: Awaited<ReturnType<typeof as>>) => {
    const { body: queried } = await call('POST person/front/query', {});
    const { body: found } = await call('GET person/front/search?search=test');
    const { body: recommended } = await call('GET person/front/contactrecommandations');
    return [queried, found, recommended.recommandedContacts].map((people) =>
      people.map(({ id }: Entity) => id),
    );
  };

  it('hides a person who withdraws it from everybody, and everybody from them', async () => {
    const [ada, bo] = await Promise.all([as(ids.ada), as(ids.bo)]);
    expect(await namesFor(ada)).toEqual([[ids.ada, ids.bo], [ids.bo], [ids.bo]]);
    await bo('POST person/front/me/allownetworking', { allowNetworking: false });
    // Checks both directions, since Bo's withdrawal also takes Ada out of his sight. Each still
    // finds their own record in the query.
    for (const [call, ownId, otherId] of [
      [ada, ids.ada, ids.bo],
      [bo, ids.bo, ids.ada],
    ] as const) {
      expect(await namesFor(call)).toEqual([[ownId], [], []]);
      expect((await call(`GET person/front/user/${otherId}`)).status).toBe(400);
      expect((await call('POST contactrequest/front/create', { targetPersonId: otherId })).status).toBe(400);
    }
  });

  it('records an ignored recommendation as a request that only its author sees', async () => {
    const [ada, bo] = await Promise.all([as(ids.ada), as(ids.bo)]);
    await ada('POST person/front/me/networking-exclude', { personId: ids.bo });
    expect((await ada('GET contactrequest/front/sended')).body).toMatchObject([{ status: 'Exclude' }]);
    expect((await namesFor(ada))[2]).toEqual([]);
    // Bo learns nothing of the exclusion: he has no request to see or accept, and Ada is still
    // recommended to him.
    expect((await bo('GET contactrequest/front/received')).body).toEqual([]);
    expect((await bo(`POST contactrequest/front/accept/${ids.ada}`)).status).toBe(404);
    expect((await namesFor(bo))[2]).toEqual([ids.ada]);
  });
});
