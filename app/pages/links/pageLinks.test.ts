/*
 * Checks the mapping between template page names and paths in both directions of use: from a link
 * to its page, from a page to the list that owns it, and from a page name to its public URL.
 */
import { expect, it } from 'vitest';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { companionPage, eventRootUrl, getFrontTargetPage, getOwnerPath } from './pageLinks.ts';

const theme: PageEntityContext = { entityKind: 'EventTheme', entityid: 't1', entity: { id: 't1' } };
/**
 * A bare object with parameters is accepted as well as a whole router value. It holds only the
 * exhibitor's id, so "speakerwrk:docs" falls back to the root "speaker-workspace".
 */
const workspace = { params: { exhibitorworkspaceid: 'x1' } };

// A detail takes precedence over the theme: "partners/x2" has no filter even on the theme's page.
// "toString" must come back unchanged, which holds because aliases are looked up among own
// properties only. An unknown kind such as "unknown:1" is also kept as it is.
it.each<[TemplateLink, string | undefined, PageEntityContext?]>([
  [{ target: 'home' }, ''],
  [{ target: 'sessiondetail', detail: ['s1'] }, 'session/s1'],
  [{ target: 'persondetail', detail: ['p1'] }, 'attendee/p1'],
  [{ target: 'exhibitordetail', detail: ['x2'] }, 'partners/x2'],
  [{ target: 'exhibitordetail', detail: ['x2'] }, 'partners/x2', theme],
  [{ target: 'allexhibitors' }, 'partners?eventThemes=t1', theme],
  [{ target: 'allsessions' }, 'sessions?eventThemes=t1', theme],
  [{ target: 'allsessions' }, 'sessions'],
  [{ target: 'speaker:p1' }, 'attendee/p1'],
  [{ target: 'contentpage:venue' }, 'content/venue'],
  [{ target: 'partnerwrk:docs' }, 'partner-workspace/x1/docs'],
  [{ target: 'speakerwrk:docs' }, 'speaker-workspace'],
  [{ target: 'unknown:1' }, 'unknown:1'],
  [{ target: 'toString' }, 'toString'],
  [{ content: 'venue' }, 'content/venue'],
  [{ registration: 'visitors' }, 'registration/visitors'],
  [{ application: 'partnerwrk', target: 'partnerdocs' }, 'partner-workspace/x1/docs'],
  [{ application: 'partnerwrk', target: 'partnerhome' }, 'partner-workspace/x1/'],
  [{ application: 'partnerwrk', target: 'meetingsof2' }, 'partner-workspace/x1/meetingsof2'],
  [{ url: 'https://elsewhere.example' }, undefined],
])('%j leads to %j', (link, path, context) => {
  expect(getFrontTargetPage(link, context, workspace)).toBe(path);
});

it('links to the workspace list when outside a workspace', () => {
  expect(getFrontTargetPage({ application: 'partnerwrk', target: 'partnerdocs' })).toBe('partner-workspace');
});

// Only the matched end of a path is replaced, so the prefix "/demo" survives. A workspace's own
// "sessions" tab matches none of the patterns and has no owner.
it.each([
  ['/session/s1', '/sessions'],
  ['/demo/partners/x1', '/demo/partners'],
  ['/exhibitor/x1', '/partners'],
  ['/me/agenda/meetings', '/me/agenda'],
  ['/partner-workspace/x1/sessions', undefined],
])('takes the page %s for a part of %s', (path, owner) => {
  expect(getOwnerPath(path)).toBe(owner);
});

it('builds the public URLs of pages', () => {
  const root = 'https://demo.example/';
  expect(companionPage(root, 'companion', 'page', 'sessiondetail', 'en', 's1')).toBe(`${root}en/session/s1`);
  expect(companionPage(root, 'companion', 'contentpage', 'venue')).toBe(`${root}content/venue`);
  // Passing options without the "url" format leaves the tiny URL out; passing no options at all
  // appends it.
  expect(eventRootUrl('demo.example', 'tiny', { acceptHttps: true })).toBe(root);
  expect(eventRootUrl('demo.example', 'tiny')).toBe('http://demo.example/tiny/');
});
