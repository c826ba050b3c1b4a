/*
 * Builds the website's route list in matching order: its own pages under each language code, the
 * same pages without a code, the events by key, and finally the not-found route. The page classes
 * are made once, when the module loads, and are shared by the routes of all languages.
 */
import { createElement } from 'react';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import type { RouteEntry } from '#app/shell/routes/AppPages.tsx';
import { notFound } from '#app/shell/routes/eventRoutes.tsx';
import type { WebsiteDetail } from '#app/types/records.ts';
import { EventOfWebsite } from './EventOfWebsite.tsx';

const application = 'rootwebsite';
const home = getPageClass('rootwebsitehome', 'rootwebsitehomepage', { application });
const contentPage = getPageClass(
  ({ match }) => match.params.contentpagetemplate ?? '',
  'rootwebsitecontentpage',
  { application, contenttype: 'contentpage' },
);

/**
 * `+` binds tighter than `||`, so only an empty result becomes "/": base "" gives "/" for the home
 * page, and base "/fr" gives "/fr".
 */
const ownPages = (base: string, lngcode?: string): RouteEntry[] =>
  Object.entries({ '/content/:contentpagetemplate': contentPage, '': home }).map(([path, page]) => ({
    path: base + path || '/',
    exact: true,
    ...(lngcode && { lngcode }),
    render: (props) => createElement(page, props),
  }));

/**
 * Returns a website's routes. Its own pages come first, so that a language code isn't matched as an event
 * key.
 */
export function computeWebsiteRoutes(
  basePath: string,
  website: WebsiteDetail | null | undefined,
): RouteEntry[] {
  // Without this, a base of "/" would give paths such as "//content/…".
  const base = basePath.replace(/\/$/, '');
  const languages = website?.configuration?.global?.supportedLanguages ?? [];
  // Two languages give four prefixed routes before the two plain ones; a single language gives
  // none.
  return [
    ...(languages.length > 1 ? languages.flatMap((code) => ownPages(`${base}/${code}`, code)) : []),
    ...ownPages(base),
    { path: `${base}/:eventtinyurl`, render: (props) => <EventOfWebsite {...props} /> },
    notFound,
  ];
}
