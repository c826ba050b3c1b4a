// @vitest-environment jsdom
import { act, useContext } from 'react';
import { expect, it, vi } from 'vitest';
import { VisualConfigurationContextProvider } from '#app/components/theme/VisualConfiguration.tsx';
import { content, openEvent, signIn } from '#app/testing/fakeEvent.ts';
import { renderInEvent, showPage, urlservice } from '#app/testing/fakePage.tsx';
import { advanceTimers, click, textsOf } from '#app/testing/interactions.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { BlocContent } from '#app/types/templates.ts';
import { registerItemTemplatePart } from '../items/itemTemplateParts.ts';
import { BlocMenuItems } from './BlocMenuItems.tsx';
import { EntityDetailContext } from './EntityDetailContext.ts';

/**
 * Every content built here gets the id c, which is why the selectors below look for the element
 * ct-c.
 */
const singleContent = (type: string, properties: OpenRecord, more: Partial<BlocContent> = {}) => [
  content('c', type, { properties, ...more }),
];

it('lists the links visible to the user, and closes the menu on a click', async () => {
  // The user is signed in but not registered, so rules for visitors and rules for registered users
  // both fail. The menu is opened beforehand, otherwise the closing check at the end would pass
  // without any click.
  const store = openEvent([]);
  signIn(store, { isRegistered: false });
  store.dispatch({ type: 'METADATA_MENU', payload: true });
  // Home and Met are the expected survivors. Visitors wants a signed-out user, Registered wants a
  // registration and Off is disabled. Web and Met share disabledOnApp, but Met also has a showIf
  // condition that the event meets, and it stays in the list.
  const items = [
    {
      label: { en: 'Home' },
      link: { target: 'home' },
      displayOptions: { isSecondary: true },
      className: 'big',
    },
    { label: { en: 'Visitors' }, requireConnexion: false },
    { label: { en: 'Registered' }, requireRegistration: true },
    { label: { en: 'Off' }, disabled: true },
    { label: { en: 'Web' }, disabledOnApp: true },
    { label: { en: 'Met' }, disabledOnApp: true, showIf: [{ name: 'event.tinyUrl', op: 'eq', val: 'demo' }] },
    { label: { en: 'Calendar' }, link: { action: 'addEventToCalendar' } },
  ];
  await showPage(singleContent('menuitems', { items, itemClassName: 'item' }), {}, store);
  expect(textsOf('.links-list > a')).toEqual(['Home', 'Met']);
  // One substring covers three sources in a fixed order: item comes from itemClassName, lightbtn
  // from isSecondary and big from the entry's own className.
  expect(document.querySelector('.links-list > a')?.className).toContain(
    'iconlink headline item lightbtn big',
  );
  // The last entry is Met, which has no link, so the menu has to close even when the click leads
  // nowhere.
  await click('.links-list > a:last-child');
  expect(store.getState().appMetaData.showMenu).toBe(false);
});

it('marks the entry of the current page in the accent instead of its own colour', async () => {
  const entry = (target: string) => ({ label: target, link: { target }, style: { color: 'red' } });
  // Both entries ask for red, so any difference in the result comes from being the current page.
  // The content is taken out of its list because the component is rendered directly, inside a
  // configuration provider.
  const [menu] = singleContent('menuitems', { items: ['allsessions', 'allspeakers'].map(entry) });
  // The path makes allsessions the current entry, while allspeakers stays an ordinary one.
  const frame = { path: '/demo/sessions', urlservice };
  const configuration = { appHeader: { activeColor: true } };
  await renderInEvent(
    openEvent([]),
    ({ event }) => (
      <VisualConfigurationContextProvider visualConfiguration={configuration}>
        <BlocMenuItems template={menu!} event={event} />
      </VisualConfigurationContextProvider>
    ),
    frame,
  );
  const links = [...document.querySelectorAll<HTMLElement>('.links-list > a')];
  // The empty string means that no inline colour was set on the selected link. If red remained
  // there, it would override the colour of the bloc-accent class.
  expect(links.map(({ className, style }) => [className, style.color])).toEqual([
    ['iconlink headline selected bloc-accent', ''],
    ['iconlink headline', 'red'],
  ]);
});

it('renders its data with its template and style sheet, and honours noHeader', async () => {
  const node = { type: 'h1', fields: [{ name: 'when' }] };
  // In the style sheet, ##contentid stands for the selector of this content, so for the id c the
  // rule becomes #ct-c h1 {}.
  const properties = {
    template: { template: node, customCSS: '##contentid h1 {}' },
    content: { type: 'p' },
    data: { when: 'Now' },
  };
  await showPage(
    singleContent('pictureteaser', { ...properties, noHeader: true }, { header: { title: 'No' } }),
  );
  // The style element lies inside the content, so its text comes before the rendered field. The
  // exact match also shows that the header title No was left out.
  expect(textsOf('#ct-c')).toEqual(['#ct-c h1 {}Now']);
});

it('follows the action of a banner, and hides the banner when its sign-in rule fails', async () => {
  const banner = (properties: OpenRecord) =>
    singleContent('teaserbanner', { text: { en: '<b>Hello</b>' }, ...properties });
  // The link is a plain string, which is resolved as the name of a target page: allsessions leads
  // to /demo/sessions.
  const { history } = await showPage(banner({ action: { title: { en: 'Go' }, link: 'allsessions' } }));
  expect(document.querySelector('h5.content')?.innerHTML).toBe('<b>Hello</b>');
  await click('.bloc-action button.clickable');
  expect(history.location.pathname).toBe('/demo/sessions');
  // Clears the first page from the document, otherwise its h5 would still be found by the last
  // check.
  document.body.replaceChildren();
  // Nobody signs in during this test, so requireConnexion cannot be met.
  await showPage(banner({ requireConnexion: true }));
  expect(document.querySelector('h5')).toBeNull();
});

it('links to the information pages, and passes edits to patchContent', async () => {
  const patchContent = vi.fn();
  // The four links cover a page, a disabled entry, an entry with both a URL and a page, and one
  // with no destination.
  const links = [
    { label: { en: 'Venue' }, page: 'venue' },
    { label: { en: 'Closed' }, page: 'closed', disabled: true },
    {
      label: { en: 'Plan' },
      description: { en: 'Old', fr: 'Ancien' },
      link: { url: 'https://demo.test' },
      page: 'plan',
    },
    { label: { en: 'Nowhere' } },
  ];
  await showPage(singleContent('teasereventinfos', { links }));
  const targets = [...document.querySelectorAll('.contentpagelink')].map((card) => card.getAttribute('href'));
  // Three cards remain of four links, as Closed is disabled. Plan has a URL as well as a page, and
  // the URL wins. Nowhere still gets a card, but without an href.
  expect(targets).toEqual(['/demo/content/venue', 'https://demo.test', null]);
  document.body.replaceChildren();

  await showPage(singleContent('eventinfos', { links }), { editable: true, patchContent });
  const description = document.querySelector<HTMLElement>('.desc');
  // The text is replaced between focus and blur, as a user's typing would do it, and the edit is
  // then expected in patchContent. Running this inside act lets React finish its updates before
  // the check.
  await act(async () => {
    description?.focus();
    if (description) description.innerHTML = 'New';
    description?.blur();
  });
  const [first, second, third, fourth] = links;
  const edited = { ...third, description: { en: 'New', fr: 'Ancien' } };
  // Just the English description changes and the French one is kept. The disabled entry, though
  // not shown as a card, must stay at its index, or saving an edit would delete it from the
  // content.
  expect(patchContent.mock.lastCall?.[0].properties.links).toEqual([first, second, edited, fourth]);
});

it('opens the event’s registration page', async () => {
  const store = openEvent([], {
    configuration: { registration: { defaultRegistrationPage: 'registration/visitor' } },
  });
  const { history } = await showPage(singleContent('teaserlogin', {}), {}, store);
  await click('.bloc-teaserlogin button');
  expect(history.location.pathname).toBe('/demo/registration/visitor');
});

/** Sets the buttons of the action bar, as a feature's item-template part would. */
function Actions() {
  // The context is optional, so outside an entity detail the buttons do nothing.
  const detail = useContext(EntityDetailContext);
  const callback = vi.fn();
  // Each call passes a complete list of actions. Called without keys it passes an empty list,
  // which withdraws the bar.
  const setActions = (...keys: string[]) =>
    detail?.addActions(keys.map((key) => ({ key, label: key, callback })));
  return (
    <>
      <button type="button" id="offer" onClick={() => setActions('chat', 'meet')} />
      <button type="button" id="withdraw" onClick={() => setActions()} />
    </>
  );
}

it('renders an entity with its templates and an action bar', async () => {
  // The timers must be faked before the page renders, so that the delay of the action bar can be
  // stepped through below.
  vi.useFakeTimers();
  // The part has to be registered before the page is shown, because the template refers to it by
  // the type testactions.
  registerItemTemplatePart('testactions', Actions);
  const properties = {
    footerTheme: 'dark',
    header: { type: 'h1', fields: [{ name: 'title' }] },
    template: {
      type: 'div',
      blocs: [{ type: 'p', fields: [{ name: 'room', useLink: true }] }, { type: 'testactions' }],
    },
  };
  const entity = { id: 's1', title: 'Opening', room: 'La Nef' };
  const { history } = await showPage(singleContent('entitydetail', properties), {
    entity,
    entityKind: 'Session',
    entityid: 's1',
  });
  expect(textsOf('.bloc-header h1')).toEqual(['Opening']);
  // The footer exists from the start but stays empty until a part offers actions.
  expect(document.querySelector('.dynamicpage-footer')?.childElementCount).toBe(0);

  await click('#offer');
  const bar = document.querySelector('.dynamic-bloc-entitydetail-footer.bloctheme-dark');
  // The bar appears first without its buttons, and they are there once the timers have advanced by
  // 160 ms.
  expect(bar?.querySelectorAll('button')).toHaveLength(0);
  await advanceTimers(160);
  expect(textsOf('.entityactions .label')).toEqual(['chat', 'meet']);
  await click('#withdraw');
  // No timers are advanced here: an empty list removes the actions at once.
  expect(document.querySelector('.entityactions')).toBeNull();

  await click('.fieldlink');
  // A field with useLink leads to the sessions filtered by its value, and the space in La Nef has
  // to be encoded as %20.
  expect(history.location.pathname + history.location.search).toBe('/demo/sessions?room=La%20Nef');
  vi.useRealTimers();
});

it('shows the "Powered by" credit as plain text if the configuration names no website', async () => {
  await showPage(singleContent('poweredby', {}));
  expect(textsOf('.bloc-poweredby')).toEqual(['Powered by velmar']);
  expect(document.querySelector('.bloc-poweredby a')).toBeNull();
});
