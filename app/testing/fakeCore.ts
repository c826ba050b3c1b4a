import { vi } from 'vitest';
import { type CorePort, corePort } from '#app/core/corePort.ts';
import { dataFormat } from '#app/data/storage/databaseFormat.ts';
import { getEventRepository, getUserRepository } from '#app/data/storage/localRepositories.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { EventRepository, UserRepository } from '#app/types/database.ts';
import type { EventDetail, UserDetail } from '#app/types/records.ts';
import type { OidcHandle, OidcUser, RequestManagers } from '#app/types/requests.ts';

/** Fakes of the layers around the services, for their tests. */

/** The sign-in of an account, or of an anonymous visitor. */
export function fakeSignIn(subject?: string) {
  const scopes = subject ? ['openid'] : ['openid', 'anonymous-token'];
  const user = { profile: { sub: subject ?? 'anonymous' }, scopes } as OidcUser;
  return {
    tenant: 'T1' as string | undefined,
    initialize: vi.fn(async () => {}),
    getToken: vi.fn(async (): Promise<string | undefined> => 'token'),
    refreshToken: vi.fn(async () => user),
    signIn: vi.fn(async () => user),
    signOut: vi.fn(async () => {}),
    localUser: vi.fn(async (): Promise<OidcUser | null> => user),
  } satisfies OidcHandle;
}

/** Makes every event and tenant use this sign-in. */
export function stubSignIn(handle: OidcHandle) {
  return vi.spyOn(oidcmgr, 'for').mockImplementation(({ tenant }) => {
    return { ...handle, tenant: tenant ?? undefined } as ReturnType<typeof oidcmgr.for>;
  });
}

/** Request managers for tests that don't check API calls. */
export function fakeManagers(handle: OidcHandle): RequestManagers {
  const refuse = () => Promise.reject(new Error('not part of this test'));
  const api = { getEventJson: refuse, postEventJson: refuse, getJson: refuse } as never;
  return { oidcmgr: handle, apiv2: api, apiFront: api, oidcmgrInit: Promise.resolve() };
}

const Nothing = () => null;

export function fakePages() {
  const pages = {
    initCurrentPage: vi.fn((() => async () => ({})) as unknown as CorePort['initCurrentPage']),
    refreshCurrentPage: vi.fn(() => async () => {}),
    preloadHomePage: () => () => {},
    getShareData: () => undefined,
    AppLink: Nothing,
    RequireLogin: Nothing,
    RequireRegistration: Nothing,
    loadOnBoarding: () => async () => Nothing,
  };
  corePort.set(pages);
  return pages;
}

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

export interface Ages {
  /** Minutes since the last sync, and since the last full sync. */
  core?: number;
  full?: number;
}

/** What a sync of that event would leave in its database. */
export function fillEvent(repository: EventRepository, detail: EventDetail, { core, full }: Ages): void {
  repository.eventDetail.upsert(detail);
  repository.templates.upsert({
    id: 'home',
    application: 'companion',
    contentType: 'page',
    tinyUrl: 'home',
    config: {},
  });
  if (core !== undefined)
    repository.lastsyncs.upsert({ key: 'coresync', date: minutesAgo(core), format: dataFormat });
  if (full === undefined) return;
  repository.fieldtemplates.upsert({ entityName: 'Person', template: { fields: [] } });
  repository.lastsyncs.upsert({ key: 'fullsync', date: minutesAgo(full), format: dataFormat });
}

/** Leaves an event on the device, as an earlier start would have. */
export async function storeEvent(detail: EventDetail, ages: Ages): Promise<EventRepository> {
  const repository = await getEventRepository(detail.id).ready;
  fillEvent(repository, detail, ages);
  await repository.save();
  return repository;
}

export async function storePerson(eventId: string, person: UserDetail): Promise<UserRepository> {
  const repository = await getUserRepository(eventId, person.id).ready;
  repository.userDetail.upsert(person);
  await repository.save();
  return repository;
}
