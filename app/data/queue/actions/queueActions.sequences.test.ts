import 'fake-indexeddb/auto';
import { setTimeout as sleep } from 'node:timers/promises';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { clearExceptUnsent } from '#app/helpers/storage/keyValueStorage.ts';
import { FakeBrowser, FakeTab } from '#app/testing/fakeBrowser.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import type { Fault } from '#sandbox/faults.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';

vi.mock('#app/components/overlays/renderToast.ts');

/**
 * Randomized test of the real actions against the sandbox, with two tabs, kills, sign-outs, a full storage, a clock
 * that jumps, and responses that are late, lost, cut, failures or refusals. No action is lost, none is sent again once
 * confirmed, and the last choice wins. The seed fixes the steps, but not the timing of the requests between them.
 */
const seeds = [
  ...Array.from({ length: 12 }, (_none, index) => index + 1),
  // The storage is full when a newer choice replaces a refused one.
  190,
];

const realFetch = fetch;
const requestTimeout = 200;

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ strict: true, pages: 'none', platform: testPlatform });
});
beforeEach(() => {
  // Where the app reads the server's time.
  vi.stubGlobal('window', { velmar: { config: { authority: `${sandbox.url}/identity` } } });
});
afterAll(() => sandbox.close());
afterEach(() => vi.unstubAllGlobals());

const event = () => sandbox.platform.event('demo')!;
const findRecord = (kind: string, field: string, value: string) =>
  event()
    .all(kind)
    .find((record) => record[field] === value);

/** Adds an attendee with a contact request, a meeting request and a discussion, all of which have their id. */
function addAttendee(): string {
  const { id } = event().put('person', { isRegistered: true, allowNetworking: true });
  event().put('contactrequest', { id, personId: ids.bo, targetPersonId: id, status: 'Requested' });
  event().put('meeting', {
    id,
    status: 'Requested',
    meetingPersons: [{ personId: id, status: 'Requested' }],
  });
  event().put('discussionthread', { id, participants: [{ id }] });
  return id;
}

/** Starts a fresh instance of the data layer. */
async function startApp(userId: string, token: string) {
  vi.resetModules();
  const { requestsTo, signInPerson } = await import('#app/testing/fakeUser.ts');
  const modules = {
    ...(await import('../actionQueueService.ts')),
    ...(await import('../unsentActions.ts')),
    ...(await import('./contactRequestActionsQueue.ts')),
    ...(await import('./discussionThreadActions.ts')),
    ...(await import('./eventMessageActions.ts')),
    ...(await import('./meetingActions.ts')),
    ...(await import('./sessionRegistrationQueue.ts')),
    ...(await import('#app/data/requests/requestManagers.ts')),
    ...(await import('#app/data/storage/browserDatabaseAdapter.ts')),
    ...(await import('#app/data/storage/discussionMessagesDb.ts')),
    ...(await import('#app/data/sync/queueRuns.ts')),
    ...(await import('#app/data/sync/restoreUnsent.ts')),
    ...(await import('#app/data/sync/syncUserMeeting.ts')),
    ...(await import('#app/data/sync/syncUserRecentMessages.ts')),
    ...(await import('#app/data/sync/userCollectionSyncs.ts')),
  };
  modules.setDefaultTimeout(requestTimeout);
  // What waits for twice as long counts as late.
  modules.actionQueue.messageRetryDelay = 100;
  const rm = requestsTo(sandbox.url, ids.event, token);
  const user = await signInPerson({ ...event().get('person', userId) } as UserDetail, rm);
  if (!user.data.receivedContactRequests.findOne({ personId: ids.bo }))
    user.data.receivedContactRequests.insert({ personId: ids.bo, status: 'Requested' });
  await modules.actionQueue.loadQueue(userId);
  await modules.restoreUnsent(user.dispatch, user.getState);
  user.data.discussionThreads.upsert({ id: userId });
  return { ...user, ...modules, rm, userId };
}

type App = Awaited<ReturnType<typeof startApp>>;

interface Choice {
  /** The start of its messages' correlation id. */
  key: string;
  make(app: App, isOn: boolean): AppThunk<Promise<unknown>>;
  onServer(userId: string): boolean;
  /** As the app shows it after a forced sync. */
  local?(app: App): boolean;
}

const slot = ['2030-05-01T14:00:00', '2030-05-01T14:30:00'] as const;

const choices: Record<string, Choice> = {
  networking: {
    key: 'allownetworking',
    make: ({ actions }, isOn) => actions.allowNetworking(isOn),
    onServer: (userId) => event().get('person', userId)?.allowNetworking === true,
  },
  // Its message reads the person's record before it is sent.
  mails: {
    key: 'notificationspreferences',
    make: ({ actions }, isOn) => {
      const shown = { ...notificationPreferencesOf(null), allowMailAlerts: !isOn };
      return actions.notificationsPreferences(isOn, true, true, true, true, true, shown);
    },
    onServer: (userId) =>
      notificationPreferencesOf(event().get('person', userId) as UserDetail).allowMailAlerts,
  },
  session: {
    key: 'sessionregistration',
    make: ({ sessionActions }, isOn) => sessionActions[isOn ? 'register' : 'unregister'](ids.talk),
    onServer: (userId) => findRecord('sessionperson', 'personId', userId)?.status === 'Active',
    local: ({ data }) => data.registeredSessions.data[0]?.status === 'Active',
  },
  contact: {
    key: 'contactrequest',
    make: ({ contactRequestActions }, isOn) =>
      contactRequestActions[isOn ? 'acceptContactRequest' : 'declineContactRequest'](ids.bo),
    onServer: (userId) => event().get('contactrequest', userId)?.status === 'Accepted',
    local: ({ data }) => data.receivedContactRequests.data[0]?.status === 'Accepted',
  },
  meeting: {
    key: 'meeting',
    make: ({ meetingActions, discussionThreadActions, userId }, isOn) =>
      isOn
        ? meetingActions.acceptMeetingRequest('', '', userId, null, null, ...slot)
        : discussionThreadActions.declineMeetingRequest('', '', userId),
    onServer: (userId) => event().get('meeting', userId)?.status === 'Accepted',
    local: ({ data }) => data.meetings.data[0]?.status === 'Accepted',
  },
};

const faults: Omit<Fault, 'path'>[] = [
  { status: 503 },
  { status: 503, times: 3 },
  { status: 409 },
  { status: 404 },
  { connection: 'cut' },
  { connection: 'silent' },
  { connection: 'cutBody' },
  { delay: requestTimeout / 2 },
];

/** Some messages read what they change first. */
const methods = ['POST', 'POST', 'GET'];

/** In milliseconds. */
const clockOffsets = [0, 3000, 60_000, -3_600_000, 86_400_000];

interface Tab {
  tab: FakeTab;
  app: App;
}

class Simulation {
  readonly problems: string[] = [];
  /** By user and choice. */
  readonly lastChoices = new Map<string, boolean>();
  /** By text: the author of each message whose action resolved, and null for one that rejected. */
  readonly authors = new Map<string, string | null>();
  readonly random;
  readonly #choices;
  readonly browser = new FakeBrowser((tab, url, init) => this.#send(tab, url, init));
  tabs: Tab[] = [];
  #user = { id: '', token: '' };
  readonly #confirmed = new Set<string>();
  readonly #lastConfirmed = new Map<FakeTab, string>();
  /** Writes that the sandbox may still process. */
  #lastWrite: Promise<unknown> = Promise.resolve();

  constructor(seed: number) {
    this.random = randomFor(`queue actions ${seed}`);
    // The platform hides the contact requests of a user who has left networking, so no sequence has both.
    const leftOut = seed % 2 ? 'networking' : 'contact';
    this.#choices = Object.entries(choices).filter(([name]) => name !== leftOut);
  }

  async #send(tab: FakeTab, url: string, init: RequestInit): Promise<Response> {
    if (init.method !== 'POST') return realFetch(url, init);
    const [text = ''] = /message-[\w-]+/.exec(String(init.body)) ?? [];
    if (this.#confirmed.has(text)) this.problems.push(`${text} is sent again`);
    // The request of a killed tab arrives before the next one, as it would on a real network.
    const sending = this.#lastWrite.then(() => realFetch(url, init));
    this.#lastWrite = sending.catch(() => {});
    const response = await sending;
    if (text && response.ok && tab.isOpen) this.#confirmed.add(text);
    this.#lastConfirmed.set(tab, text);
    return response;
  }

  async #openTab(): Promise<Tab> {
    const tab = new FakeTab(this.browser);
    const app = await tab.run(() => startApp(this.#user.id, this.#user.token));
    return { tab, app };
  }

  kill({ tab }: Tab): void {
    tab.kill();
    // The tab may have died between a response and noting it.
    this.#confirmed.delete(this.#lastConfirmed.get(tab) ?? '');
    this.browser.propagateWrites();
  }

  /** Signs out, which reloads every tab, and signs in again. */
  async signIn(user: { id: string; token: string }): Promise<void> {
    this.tabs[0]?.tab.run(clearExceptUnsent);
    for (const tab of this.tabs) this.kill(tab);
    this.#user = user;
    this.tabs = [await this.#openTab(), await this.#openTab()];
  }

  /** Resolves with whether the action is reported as done. */
  #act({ tab, app }: Tab, action: AppThunk<Promise<unknown>>): Promise<boolean> {
    return tab.run(() =>
      app.dispatch(action).then(
        () => true,
        (error) => (error instanceof app.StorageFullError ? false : Promise.reject(error)),
      ),
    );
  }

  async #choose(tab: Tab): Promise<void> {
    // Nobody changes tabs faster than local storage propagates, or within a few milliseconds.
    await sleep(5);
    this.browser.propagateWrites();
    const [name, { make }] = this.random.pick(this.#choices);
    const isOn = this.random.chance(1 / 2);
    if (await this.#act(tab, make(tab.app, isOn))) this.lastChoices.set(`${this.#user.id} ${name}`, isOn);
    for (const other of this.tabs) {
      if (other === tab) continue;
      this.browser.propagateWrites();
      await other.tab.run(async () => {
        await other.app.actionQueue.loadQueue(other.app.userId);
        await other.app.restoreUnsent(other.app.dispatch, other.app.getState);
      });
    }
  }

  async #write(tab: Tab): Promise<void> {
    const text = `message-${crypto.randomUUID()}`;
    const action = this.random.chance(1 / 2)
      ? tab.app.eventMessageActions.sendEventMessage(text)
      : tab.app.discussionThreadActions.sendMessage(this.#user.id, text);
    this.authors.set(text, (await this.#act(tab, action)) ? this.#user.id : null);
  }

  runQueue({ tab, app }: Tab): Promise<void> {
    return tab.run(() => app.actionQueue.processQueue(app.dispatch, app.getState)).catch(() => {});
  }

  /** A refused choice is made again. A refused text waits for its author, and an earlier try may have arrived. */
  async repeatRefused(tab: Tab): Promise<void> {
    const { app } = tab;
    const refused = JSON.stringify(app.getRefused());
    for (const text of this.authors.keys()) if (refused.includes(text)) this.authors.delete(text);
    for (const [name, { key, make }] of this.#choices) {
      const isOn = this.lastChoices.get(`${app.userId} ${name}`);
      if (isOn !== undefined && refused.includes(`"correlationid":"${key}-`))
        await this.#act(tab, make(app, isOn));
    }
  }

  /** A forced sync must not undo a choice, unless it was refused. Resolves with false if it failed. */
  async sync({ tab, app }: Tab, isRepeated = false): Promise<boolean> {
    const syncs = [
      app.syncUserSessions,
      app.syncUserReceivedContactRequests,
      app.syncUserMeeting,
      app.syncUserRecentMessages,
    ];
    /** The other tab may find something refused, or accepted after all, during the sync. */
    const hasRefused = async () => {
      this.browser.propagateWrites();
      await tab.run(() => app.actionQueue.loadQueue(app.userId));
      return !isRepeated && app.getRefused().length > 0;
    };
    const hadRefused = await hasRefused();
    const results = await tab.run(() =>
      Promise.allSettled(
        syncs.map((sync) => sync(app.rm, getLogger('Data').context({}), {}, app.data, true)),
      ),
    );
    if (results.some(({ status }) => status === 'rejected')) return false;
    if ((await hasRefused()) || hadRefused) return true;
    for (const [name, { local }] of Object.entries(choices)) {
      const chosen = this.lastChoices.get(`${app.userId} ${name}`);
      if (local && chosen !== undefined && local(app) !== chosen) this.problems.push(`a sync undid ${name}`);
    }
    return true;
  }

  async step(users: { id: string; token: string }[]): Promise<void> {
    const { random, browser } = this;
    const tab = random.pick(this.tabs);
    const steps: [weight: number, step: () => unknown][] = [
      [12, () => this.#choose(tab)],
      [5, () => Promise.all(this.tabs.map((each) => this.#write(each)))],
      [4, () => void this.runQueue(tab)],
      [3, () => this.tabs.map((each) => this.runQueue(each))],
      [6, () => sandbox.faults.push({ path: '/api/', method: random.pick(methods), ...random.pick(faults) })],
      [4, () => sandbox.faults.push({ path: '/person/front/me', method: 'GET', connection: 'cutBody' })],
      [3, () => this.sync(tab)],
      [1, () => browser.fillStorage()],
      [2, () => (browser.quota = Number.POSITIVE_INFINITY)],
      [2, () => (browser.clockOffset = random.pick(clockOffsets))],
      [1, () => this.#reopen(tab)],
      [1, () => this.signIn(random.pick(users))],
    ];
    await random.pick(steps.flatMap(([weight, step]) => Array.from({ length: weight }, () => step)))();
    await sleep(random.pick([0, 0, 2, 15]));
  }

  async #reopen(tab: Tab): Promise<void> {
    this.kill(tab);
    this.tabs[this.tabs.indexOf(tab)] = await this.#openTab();
  }
}

test.each(seeds)(
  'the sandbox ends up with what the users did, seed %i',
  async (seed) => {
    const users = await Promise.all(
      [addAttendee(), addAttendee()].map(async (id) => ({ id, token: await sandbox.issueToken(id) })),
    );
    const simulation = new Simulation(seed);
    await simulation.signIn(users[0]!);
    for (let step = 0; step < 80; step += 1) await simulation.step(users);

    sandbox.faults.length = 0;
    simulation.browser.quota = Number.POSITIVE_INFINITY;
    const isSignedIn = ({ id }: { id: string }) => id === simulation.tabs[0]?.app.userId;
    for (const user of [...users.filter(isSignedIn), ...users.filter((other) => !isSignedIn(other))]) {
      if (!isSignedIn(user)) await simulation.signIn(user);
      // The tab that stays sends what the other one leaves.
      const [staying, leaving] = simulation.tabs as [Tab, Tab];
      simulation.kill(leaving);
      const { tab, app } = staying;
      // A run in progress has not seen the other tab's latest messages.
      await app.actionQueue.queueProcessing?.catch(() => {});
      const sendAll = () =>
        vi.waitUntil(async () => {
          await simulation.runQueue(staying);
          return !app.actionQueue.hasItems();
        }, 20_000);
      await sendAll();
      await simulation.repeatRefused(staying);
      await sendAll();
      await vi.waitUntil(() => simulation.sync(staying, true), 20_000);
      const { messages } = await tab.run(() => app.getDiscussionMessages(user.id, ids.event, user.id));
      const refused = JSON.stringify(app.getRefused());
      expect(
        messages.data.filter(({ id, $transient }) => $transient && !refused.includes(id)),
        'shown as sending',
      ).toEqual([]);
    }
    for (const tab of simulation.tabs) simulation.kill(tab);

    expect(simulation.problems).toEqual([]);
    const authorOf = (text: string) =>
      (findRecord('eventmessage', 'text', text) ?? findRecord('discussionmessage', 'text', text))?.personId ??
      null;
    expect(new Map([...simulation.authors.keys()].map((text) => [text, authorOf(text)]))).toEqual(
      simulation.authors,
    );
    for (const [key, isOn] of simulation.lastChoices) {
      const [userId = '', name = ''] = key.split(' ');
      expect(choices[name]?.onServer(userId), name).toBe(isOn);
    }
  },
  60_000,
);
