// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerBuiltInBlocs } from '#app/pages/blocs/builtInBlocs.ts';
import { bloc, content, openEvent, signIn, template } from '#app/testing/fakeEvent.ts';
import { renderInFrame } from '#app/testing/fakeFrame.tsx';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { textsOf } from '#app/testing/interactions.ts';
import type { EventConfiguration, ExhibitorAccountRole, UserDetail } from '#app/types/records.ts';
import type { Bloc } from '#app/types/templates.ts';
import { BurgerButton } from '../header/BurgerButton.tsx';
import { isSwipeAway } from '../notifications/useSwipeAway.ts';
import { AppMenu } from './AppMenu.tsx';

/**
 * The label makes the menu render its credit at the bottom, even though there are no blocs.
 */
const menu = template('mainmenu', { blocs: [], labels: { velmar: { en: 'Us' } } }, 'menu');
const all = { enabled: true };
/**
 * Switches on all four personal links, so what is missing in a test is due to the person or the
 * event. The second bloc has no content, which the search for these links has to survive.
 */
const me = template('me', {
  blocs: [
    bloc('b', [
      content('c', 'myspace', { properties: { profile: all, networking: all, messages: all, agenda: all } }),
    ]),
    { id: 'without-content' } as Bloc,
  ],
});

/**
 * The name doubles as id and link text, so the expected lists can name the accounts.
 */
const account = (name: string, ...roles: ExhibitorAccountRole[]) => ({
  id: name,
  exhibitorId: name,
  exhibitor: { id: name, name },
  roles,
});

/**
 * Shared by the tests, so a test that counts calls has to clear it first. It doesn't change the
 * store, so the menu stays open after a call.
 */
const onHide = vi.fn();

/**
 * Renders the burger button beside the menu, because closing the menu gives focus back to it. A
 * null person stays signed out.
 */
async function open(
  person: Partial<UserDetail> | null,
  configuration: EventConfiguration,
  hasMePage = true,
  menuTemplate = menu,
) {
  const store = openEvent(hasMePage ? [menuTemplate, me] : [menuTemplate], { configuration });
  // Signing in before rendering lets the first render already see the user.
  if (person) signIn(store, person);
  const history = await renderInFrame(store, (inputs) => (
    <>
      <BurgerButton visualConfiguration={null} />
      <AppMenu {...inputs} menuTemplate={menuTemplate} onHide={onHide} />
    </>
  ));
  return { store, history };
}

const ada = { firstname: 'Ada', isRegistered: true, allowNetworking: true, kinds: ['attendee'] };
const networking = { hasNetworking: true };
/**
 * The expected texts are label keys: own('profile') gives ['networking.menu.profile'].
 */
const own = (...names: string[]) => names.map((name) => `networking.menu.${name}`);

// In the second case the event allows networking for speakers only. Ada is an attendee, so
// networking and messages disappear, while the profile and the agenda remain.
it.each([
  ['everything', ada, { networking }, own('profile', 'networking', 'messages', 'agenda')],
  [
    'no networking for other kinds',
    ada,
    { networking: { ...networking, allowedPersonKinds: ['speaker'] }, companion: { useFavorites: true } },
    own('profile', 'agenda'),
  ],
  ['only the profile before registration', { ...ada, isRegistered: false }, { networking }, own('profile')],
])('offers the user %s', async (_what, person, configuration, links) => {
  await open(person, configuration);
  expect(textsOf('.appmenu-user-profile a')).toEqual(links);
});

it('shows no personal links when the event has no "me" page', async () => {
  await open(ada, { networking }, false);
  expect(textsOf('.appmenu-user-profile a')).toEqual([]);
});

it('offers the languages alone where the log-in is hidden', async () => {
  // This setting replaces the user's part of the menu with the languages, so no sign-in button may
  // turn up among the buttons.
  const withoutLogin = template('mainmenu', { blocs: [], disableConnexionBloc: true }, 'menu');
  const { store } = await open(null, {}, false, withoutLogin);
  const payload = { defaultlng: 'en', supported: ['en', 'fr'] };
  // The languages arrive after the first render, so this also checks that the open menu follows
  // the store.
  await act(async () => store.dispatch({ type: 'I18N_INIT', payload }));
  expect(textsOf('.appmenu button')).toEqual(['en', 'fr']);
});

it('fills the blocs that only signed-in users see once somebody signs in', async () => {
  // The text is written by datainit alone, so finding it proves that the bloc was initialised and
  // not merely rendered.
  registerBloc('named', {
    component: ({ blocState }) => <p>{String(blocState?.name)}</p>,
    datainit: (_page, blocState, { id }) => void Object.assign(blocState, { name: id }),
  });
  const blocs = [
    bloc('b1', [content('Ours', 'named')]),
    bloc('b2', [content('Mine', 'named')], { requireConnexion: true }),
  ];
  const { store } = await open(null, {}, false, template('mainmenu', { blocs }, 'menu'));
  await screen.findByText('Ours');
  // The user's id changes here, which makes the menu initialise its blocs again in a new page
  // record.
  await act(async () => signIn(store, ada));
  // Waits for the text, because the initialisation is asynchronous, and fails if it never appears.
  await screen.findByText('Mine');
});

// Each account has a role for one card only: READER for the workspace, ALLOWSCAN for scanning. The
// scan card needs the phone shell, so a browser shows just the first.
it.each([
  ['a browser', false, ['Reader']],
  ['a phone', true, ['Reader', 'Scanner']],
])('links staff to their exhibitors, on %s', async (_where, isPhone, links) => {
  // Has to come before rendering, when the menu asks whether it runs in the shell.
  if (isPhone) fakeShell('ios');
  const exhibitorAccounts = [account('Reader', 'READER'), account('Scanner', 'ALLOWSCAN')];
  const exhibitors = { useExhibitorCockpit: true, allowExhibitorScan: true };
  await open({ ...ada, exhibitorAccounts }, { exhibitors });
  expect(textsOf('.menulinks .card a')).toEqual(links);
});

it('moves focus from the burger button to the first link and back', async () => {
  // Gives the credit its link. With nobody signed in and no blocs it is the only link, hence the
  // first to get focus and also the last, from which Tab leaves the menu.
  vi.stubGlobal('velmar', { config: { poweredByUrl: 'https://maker.example' } });
  const { store } = await open(null, {});
  const focused = () => document.activeElement?.className;
  await act(async () => store.dispatch({ type: 'METADATA_MENU', payload: true }));
  expect(focused()).toBe('poweredby');
  for (const key of ['Escape', 'Tab']) {
    // Cleared for each key, so that Escape and Tab must each close the menu once.
    onHide.mockClear();
    // React listens at the root, so the event has to bubble to reach the menu's handler.
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    expect(onHide).toHaveBeenCalledOnce();
  }
  // The mocked onHide leaves the menu open, so the test closes it through the store.
  await act(async () => store.dispatch({ type: 'METADATA_MENU', payload: false }));
  expect(document.activeElement?.id).toBe('burger-menu');
});

// The swipe starts at 200, 200. The second case ends at 100, 240 and counts, but 60 px down is too
// steep, -100 goes right, and 5 px is too short.
it.each([
  [100, 0, true],
  [100, 40, true],
  [100, 60, false],
  [-100, 0, false],
  [5, 0, false],
])('treats %i px left and %i px down as a swipe: %s', (left, down, isSwipe) => {
  expect(isSwipeAway({ x: 200, y: 200 }, { x: 200 - left, y: 200 + down })).toBe(isSwipe);
});

// The second case passes a string where a list belongs. The error must stay within the template's
// blocs, because the sign-in button is rendered outside their boundary.
it.each([
  ['skips a null link', [null, { label: { en: 'Home' }, link: { target: 'home' } }], ['Home']],
  ['keeps the sign-in button when its links cannot be rendered', 'not a list', []],
])('%s', async (_what, items, links) => {
  // Keeps the expected rendering error out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  registerBuiltInBlocs();
  const blocs = [bloc('b', [content('c', 'menuitems', { properties: { items } })])];
  const broken = template('mainmenu', { blocs }, 'menu');
  await renderInFrame(openEvent([broken]), (inputs) => (
    <AppMenu {...inputs} menuTemplate={broken} onHide={onHide} />
  ));
  expect(textsOf('.links-list .label')).toEqual(links);
  expect(textsOf('button.appmenu-user-detail')).toHaveLength(1);
});

it.each([
  ['a browser', false, ['Web']],
  ['a phone', true, ['App']],
])('shows the links that are meant for %s', async (_where, isPhone, links) => {
  if (isPhone) fakeShell('ios');
  registerBuiltInBlocs();
  // The rule is spread onto the content itself, beside its properties and not inside them.
  const link = (label: string, rule: object) => ({
    ...content(label, 'menuitems', { properties: { items: [{ label: { en: label } }] } }),
    ...rule,
  });
  // The phone's link comes first, so a result of "Web" can't be explained by taking the first
  // content.
  const contents = [link('App', { showOnlyOnApp: true }), link('Web', { disabledOnApp: true })];
  const menuTemplate = template('mainmenu', { blocs: [bloc('b', contents)] }, 'menu');
  await renderInFrame(openEvent([menuTemplate]), (inputs) => (
    <AppMenu {...inputs} menuTemplate={menuTemplate} onHide={onHide} />
  ));
  expect(textsOf('.blocs .label')).toEqual(links);
});
