// @vitest-environment jsdom
import { act, cleanup } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, test } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { MySpaceModuleProps, MySpaceSectionProps, MySpaceTab } from '../mySpaceTypes.ts';
import { Html } from './contentModules.tsx';
import { MySpaceProfileTabView } from './MySpaceProfileTabView.tsx';

// The tests query the whole document, so what one rendered must be gone before the next.
afterEach(cleanup);

/**
 * Prints its own settings, so the `output` elements tell which tab's modules are on the page.
 */
const Named = ({ module }: MySpaceModuleProps<{ name: string }>) => <output>{module.name}</output>;

const tab = (name: string, more?: Partial<MySpaceTab>): MySpaceTab => ({
  id: name,
  link: name,
  label: { en: name },
  modules: [{ component: Named, arg: { name } }],
  ...more,
});

const texts = (selector: string) => [...document.querySelectorAll(selector)].map((node) => node.textContent);

/**
 * `getTabs` is called at each render of the route, so a test can hand the view newly built tabs
 * every time.
 */
const open = (path: string, getTabs: () => MySpaceTab[]) =>
  renderInApp(
    <Route
      path="/me"
      render={(route) => (
        <MySpaceProfileTabView {...(route as unknown as MySpaceSectionProps)} tabs={getTabs()} />
      )}
    />,
    { path },
  );

/**
 * With "hidden" filtered out, "a" comes first and takes the section's own path.
 */
const tabs = [
  tab('hidden', { compiledShowIf: () => false }),
  tab('a', { getBadge: () => 0 }),
  tab('b', { getBadge: () => 12 }),
  tab('unlisted', { label: undefined }),
];

// The columns are the path, the active header entry and the modules shown. "b12" is the label with
// its badge, while a badge of 0 adds nothing. `/me/a` matches no route because the first tab has
// no suffix.
test.each([
  ['/me', ['a'], ['a']],
  ['/me/b', ['b12'], ['b']],
  ['/me/unlisted', [], ['unlisted']],
  ['/me/a', [], []],
])('%s', async (path, active, shown) => {
  await open(path, () => tabs);
  expect([texts('header a'), texts('header .active'), texts('output')]).toEqual([
    ['a', 'b12'],
    active,
    shown,
  ]);
});

test('a single visible tab has no header and shows at any path', async () => {
  await open('/me/anything', () => tabs.slice(0, 2));
  expect([texts('header'), texts('output')]).toEqual([[], ['a']]);
});

// The new query renders the route again with new tab objects. The same DOM node must survive,
// which shows that nothing was mounted anew.
test('a module stays mounted when the tabs are rebuilt', async () => {
  const { history } = await open('/me', () => [tab('a'), tab('b')]);
  const before = document.querySelector('output');
  act(() => history.push({ pathname: '/me', search: '?page=2' }));
  expect(before?.isConnected).toBe(true);
});

// The user's only kind is "press", so one match in the list is enough and no list admits everyone.
test.each([
  [undefined, ['Welcome']],
  [['speaker', 'press'], ['Welcome']],
  [['speaker'], []],
])('a text for the kinds %j shows a journalist %j', async (allowedKinds, shown) => {
  await renderInApp(
    (inputs) => (
      <Html
        {...({ ...inputs, module: { html: 'Welcome', allowedKinds } } as unknown as ComponentProps<
          typeof Html
        >)}
      />
    ),
    { user: { kinds: ['press'] } },
  );
  expect(texts('.htmlmodule')).toEqual(shown);
});
