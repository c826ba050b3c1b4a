// @vitest-environment jsdom
import { fireEvent, screen, within } from '@testing-library/react';
import { act } from 'react';
import { expect, it } from 'vitest';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import { renderWorkspace, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';
import { menuTitle } from './menuTitle.ts';

/**
 * A page with a single bloc that shows the given HTML. As a 'contentpage' it is reached below
 * '/content/', by its `tinyUrl`.
 */
const textPage = (tinyUrl: string, html: string, contentType = 'page') =>
  template(
    tinyUrl,
    { blocs: [bloc('b', [content('c', 'htmlcontent', { properties: { html: { en: html } } })])] },
    contentType,
  );
/**
 * Rewords the refusal, so its text tells whether it was rendered inside the workspace's own texts
 * or outside them.
 */
const trads = {
  ...template('trads', {}, 'config'),
  config: { labels: { en: { 'partnerwrk.notallowed': 'Ask your manager' } } },
};
/**
 * A target holds the path within the workspace: 'partnerwrk:' is its home page and
 * 'partnerwrk:content/rules' its page '/content/rules'.
 */
const items = [
  { label: { en: 'Home' }, link: { target: 'partnerwrk:' } },
  { label: { en: 'Tasks' }, link: { target: 'partnerwrk:tasks' } },
  { label: { en: 'Rules' }, link: { target: 'partnerwrk:content/rules' } },
];
const menuBlocs = [bloc('m', [content('links', 'menuitems', { properties: { items } })])];

// Without an account at the exhibitor, the refusal comes before any request and in the default
// words. With one, two requests are made first, and the event's own wording applies.
it.each<[string, WorkspaceOptions, string, number, string?]>([
  ['a visitor', { user: null }, 'You are not allowed to access this page', 0, 'Log in'],
  [
    'a member of another team',
    { path: '/demo/partner-workspace/x2' },
    'You are not allowed to access this page',
    0,
  ],
  ['a member without the role', { roles: ['ALLOWSCAN', 'WITHBADGE'] }, 'Ask your manager', 2],
  [
    'everyone where it is switched off',
    { event: { configuration: { exhibitors: { useExhibitorCockpit: false } } } },
    'Ask your manager',
    2,
  ],
])('refuses %s', async (_who, options, text, requestCount, wayOut = 'Go to the home page') => {
  // The home page exists in each case, so a refusal is not due to a missing page.
  const { requests } = await renderWorkspace({
    ...options,
    templates: [trads, textPage('partnerhome', 'Welcome')],
  });
  const refusal = document.querySelector<HTMLElement>('.partnerworkspace.notallowed')!;
  within(refusal).getByText(text);
  within(refusal).getByRole('button', { name: wayOut });
  expect(requests).toHaveLength(requestCount);
});

it("opens for a reader with the account's exhibitor when the exhibitor cannot be loaded", async () => {
  await renderWorkspace({
    roles: ['READER'],
    templates: [textPage('partnerhome', 'Welcome')],
    // The exhibitor's request fails, so the name 'Acme' has to come from the signed-in user's
    // account.
    api: () => new Response(null, { status: 500 }),
  });
  await screen.findByText('Welcome');
  screen.getByText('Acme');
});

// The path is below the workspace's address but matches no entry of the route table, so the last
// route answers.
it('says so where it has no such page', async () => {
  await renderWorkspace({ path: '/demo/partner-workspace/x1/nowhere' });
  await screen.findByText('Page not found');
});

it('follows its menu, closes it, and reloads its templates in place', async () => {
  const templates: ContentTemplate[] = [
    textPage('rules', 'No dogs', 'contentpage'),
    template('mainmenu', { blocs: menuBlocs }, 'menu'),
  ];
  await renderWorkspace({ templates });
  // Found once, by the title of the first page, and used to the end of the test: the button has to
  // survive the navigation, although its text changes.
  const title = screen.getByRole('button', { name: /Home/ });
  act(() => title.click());
  // Escape is pressed on a link, so this also checks that the focus moves back to the button.
  fireEvent.keyDown(screen.getByRole('link', { name: 'Rules' }), { key: 'Escape' });
  expect([title.ariaExpanded, document.activeElement]).toEqual(['false', title]);
  act(() => title.click());
  expect(title.ariaExpanded).toBe('true');
  // The click navigates, and the asynchronous `act` lets the updates that follow settle before the
  // page is looked for.
  await act(async () => screen.getByRole('link', { name: 'Rules' }).click());
  await screen.findByText('No dogs');
  expect(title.ariaExpanded).toBe('false');

  // The workspace was given this same array, so the next load of the templates finds the new text.
  templates[0] = textPage('rules', 'Dogs welcome', 'contentpage');
  // `void` drops the boolean that `dispatchEvent` returns, since `act` expects its callback to
  // return nothing or a promise.
  act(() => void document.body.dispatchEvent(new Event('velmar.livereload')));
  await screen.findByText('Dogs welcome');
});

// `menuTitle` needs no rendering: it takes the blocs and a path, and the part after the
// exhibitor's id selects the link.
it.each([
  ['/e/partner-workspace/x1', 'Home'],
  ['/e/partner-workspace/x1/tasks', 'Tasks'],
  ['/e/partner-workspace/x1/content/rules', 'Rules'],
])('names the page %s in the menu', (path, en) => {
  expect(menuTitle(menuBlocs, path)).toEqual({ en });
});
