// @vitest-environment jsdom
import { waitFor } from '@testing-library/react';
import { act, useContext } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { actions } from '#app/core/messages/userMessageService.ts';
import { blocsCatalog, registerBloc } from '#app/pages/blocRegistry.ts';
import { pageActions } from '#app/pages/pageService.ts';
import { bloc, content, openEvent, signIn, template } from '#app/testing/fakeEvent.ts';
import { renderInFrame } from '#app/testing/fakeFrame.tsx';
import { click, textsOf } from '#app/testing/interactions.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { Person } from '#app/types/records.ts';
import type { AppStore } from '#app/types/state.ts';
import { AppUserMessage } from '../messages/AppUserMessage.tsx';
import { findPerson } from './findPerson.ts';
import { PersonDetailContext } from './PersonDetailContext.ts';
import { PersonDetailModal } from './PersonDetailModal.tsx';
import { PersonDetailPage } from './PersonDetailPage.tsx';

/**
 * Replaced before each test, so inserted people and sign-ins do not carry over.
 */
let store: AppStore;

/** Shows the name of the page's person. In a modal, a click opens another person. */
function PersonName({ page }: BlocContentProps) {
  // Null on the plain page, where a click therefore does nothing.
  const detail = useContext(PersonDetailContext);
  return (
    <button type="button" className="who" onClick={() => detail?.openPerson('ben')}>
      {String(page.context.entity?.firstname)}
    </button>
  );
}

beforeEach(() => {
  // jsdom has no `ResizeObserver`. This stub accepts the calls but reports no size.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  // The catalogue is shared by the whole module, hence the removal after each test.
  registerBloc('text', { component: PersonName });
  const page = (name: string) => template(name, { blocs: [bloc(name, [content(name)])] });
  store = openEvent([page('home'), page('persondetail')]);
  const { data } = store.getState().event;
  // Ana and Ben are speakers, while Cleo is known only through an exhibitor account.
  // `findLocalPerson` reaches her last, and skips her when a `personProvider` is given.
  data?.speakers.insert({ id: 'ana', firstname: 'Ana' });
  data?.speakers.insert({ id: 'ben', firstname: 'Ben' });
  const person = { id: 'cleo', firstname: 'Cleo' };
  data?.exhibitoraccounts.insert({ id: 'a1', exhibitorId: 'x1', person });
});

afterEach(() => {
  delete blocsCatalog.text;
});

/**
 * Passes the route props by hand, without a router. Only `personid` varies, and the empty
 * `history` will do as long as nothing navigates.
 */
const openPage = (personid: string) =>
  renderInFrame(store, (inputs) => {
    const match = { params: { personid }, path: '', url: '', isExact: true };
    const location = { pathname: '/demo', search: '', hash: '' };
    return <PersonDetailPage {...inputs} match={match} location={location} history={{} as never} />;
  });

it('shows speakers to everyone, ignoring the case of the id', async () => {
  await openPage('ANA');
  expect(textsOf('.who')).toEqual(['Ana']);
});

it('shows other people to registered users only', async () => {
  // Cleo is found in the local data, but she is not a speaker, so the page is rendered with
  // `allowedOnly` and asks for a sign-in.
  await openPage('cleo');
  expect(textsOf('.requireconnexionpage')).toHaveLength(1);
  await act(async () => signIn(store, { isRegistered: true }));
  expect(textsOf('.who')).toEqual(['Cleo']);
});

it('shows a speaker added by a sync, and updates them on the next sync', async () => {
  // Dora is not stored yet, and without a sign-in no fetch is started, so the page has nobody to
  // show.
  await openPage('dora');
  expect(textsOf('.requireconnexionpage')).toHaveLength(1);
  const { data } = store.getState().event;
  for (const firstname of ['Dora', 'Theodora']) {
    // The collection is changed in place, and the dispatch is what makes the store's subscribers
    // look again. The second round, with Theodora, checks that the page follows the replaced
    // record instead of keeping the first one.
    await act(async () => {
      data?.speakers.replace({ id: 'dora', firstname });
      store.dispatch({ type: 'EVENT_DATACHANGED', payload: {} });
    });
    expect(textsOf('.who')).toEqual([firstname]);
  }
});

// `navigateToNextOnContact` makes `findLocalPerson` return nothing, even for Ana, who is stored.
// The person then has to be fetched, which is disabled for a visitor who has not signed in.
it('requires a sign-in when even a speaker must be fetched from the server', async () => {
  await renderInFrame(store, () => (
    <PersonDetailModal personid="ana" navigateToNextOnContact onCompleted={() => {}} />
  ));
  expect(textsOf('.requireconnexionpage')).toHaveLength(1);
});

it('shows "not found" for an unknown person, and clears the previous title', async () => {
  // Gives the current page a title first. Otherwise the empty title expected at the end would not
  // prove that anything was cleared.
  await act(() => store.dispatch(pageActions.initCurrentPage(null, 'demo', 'home')));
  store.dispatch(pageActions.setCurrentPageTitle('companion.page.home', 'Home'));
  signIn(store, { isRegistered: true });
  await openPage('nobody');
  await waitFor(() => expect(textsOf('.message')).toEqual(['persondetail.usernotfound']));
  await waitFor(() => expect(store.getState().pages.currentPage).toMatchObject({ title: '' }));
});

/**
 * Without a code, `JSON.stringify` drops the undefined property and the body is `{}`, which
 * matches no specific message.
 */
const forbidden = (code?: number) => new Response(JSON.stringify({ code }), { status: 403 });

// Each row holds the test's name, the id, the provider and the exact result. In the last two, Cleo
// is passed over at first because there is a provider. The provider then fails with a network
// error or a status of 500, and the second local lookup, made without the provider, finds her. Dan
// is not stored, so the same network error gives him `persondetail.error`.
it.each<[string, string, () => Promise<Person | null>, object]>([
  ['an unknown person through the provider', 'dan', async () => ({ id: 'dan' }), { person: { id: 'dan' } }],
  ['nobody', 'dan', async () => null, { message: 'persondetail.usernotfound' }],
  [
    'a person who disallows networking',
    'dan',
    () => Promise.reject(forbidden(101)),
    { message: 'persondetail.usernotallownetworking' },
  ],
  [
    'a request that requires registration',
    'dan',
    () => Promise.reject(forbidden(102)),
    { message: 'login.registrationrequired' },
  ],
  ['a failure', 'dan', () => Promise.reject(forbidden()), { message: 'persondetail.error' }],
  [
    'no network, with an unknown person',
    'dan',
    () => Promise.reject(new TypeError()),
    { message: 'persondetail.error' },
  ],
  [
    'no network, with a locally stored person',
    'cleo',
    () => Promise.reject(new TypeError()),
    { person: { id: 'cleo', firstname: 'Cleo' } },
  ],
  [
    'a server error, with a locally stored person',
    'cleo',
    () => Promise.reject(new Response(null, { status: 500 })),
    { person: { id: 'cleo', firstname: 'Cleo' } },
  ],
])('findPerson handles %s', async (_who, personid, personProvider, found) => {
  expect(await store.dispatch(findPerson({ personid, personProvider }))).toEqual(found);
});

it('asks for a person again after a failure', async () => {
  signIn(store, { isRegistered: true });
  // Only the first call rejects. Dan is not in the local data either, so the lookup ends in the
  // one message that comes with a retry button.
  const personProvider = vi.fn<() => Promise<Person>>().mockRejectedValueOnce(new TypeError('no network'));
  await renderInFrame(store, () => (
    <PersonDetailModal personid="dan" personProvider={personProvider} onCompleted={() => {}} />
  ));
  // Must be set before the click: with no value, the second call would return undefined and lead
  // to "not found".
  personProvider.mockResolvedValue({ id: 'dan', firstname: 'Dan' });
  await click('.errorstate button');
  await expect.poll(() => textsOf('.who')).toEqual(['Dan']);
});

it('opens people in the same modal, and restores the current page on close', async () => {
  await renderInFrame(store, ({ event }) => <AppUserMessage event={event} />);
  // A function, so that each check reads the store afresh.
  const current = () => store.getState().pages.currentPageId;
  // The home page must be current before the modal opens, since the modal notes the page to
  // restore when it mounts.
  await act(() => store.dispatch(pageActions.initCurrentPage(null, 'demo', 'home')));

  await act(async () => {
    const props = { personid: 'ana', navigateToNextOnContact: false };
    store.dispatch(actions.showModal(PersonDetailModal, 'contactrequest.networking', props));
  });
  expect([textsOf('.who'), current()]).toEqual([['Ana'], 'companion.page.persondetailmodal']);
  // The click calls `openPerson('ben')`, which changes the modal's state and, through the `key`,
  // remounts its content for Ben.
  await click('.who');
  await expect.poll(() => textsOf('.who')).toEqual(['Ben']);
  await click('.btnclose');
  await vi.waitFor(() => expect(current()).toBe('companion.page.home'));
});
