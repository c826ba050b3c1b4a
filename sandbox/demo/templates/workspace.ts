/** Builders for the exhibitors' workspace. */

import type { DemoEvent, WorkspaceTemplate } from '../feature.ts';
import { guid } from '../random.ts';
import type { Bag } from '../text.ts';
import { bloc, type Content, menuEntry, page } from './parts.ts';

/** The pages in the order of the menu, each with its sub-path and its icon. */
const pages = {
  partnerhome: ['', 'layout-grid'],
  partnerprofile: ['profile', 'store'],
  partnercontacts: ['contacts', 'users'],
  partnertasks: ['tasks', 'list-checks'],
  partnerdocs: ['docs', 'folder-open'],
  partnerscans: ['scans', 'scan-line'],
  partnermeetings: ['meetings', 'calendar-check'],
  partnerbusinessmeetings: ['partnerbusinessmeetings', 'handshake'],
  partnersessions: ['sessions', 'presentation'],
  partnerinvitations: ['invitations', 'mail'],
  partnerdiscountcodes: ['discountcodes', 'badge-percent'],
} as const;

/** A page of the workspace with its menu entry. Each content gets a bloc of its own. */
export function workspacePage(
  tinyUrl: keyof typeof pages,
  title: Bag,
  contents: Content[],
): WorkspaceTemplate {
  const [path, icon] = pages[tinyUrl];
  const blocs = contents.map((content) => bloc(`${content.id}-bloc`, [content]));
  return {
    contentType: 'page',
    tinyUrl,
    config: page(title, blocs),
    menuEntry: [
      Object.keys(pages).indexOf(tinyUrl),
      menuEntry(title, icon, { target: `partnerwrk:${path}` }),
    ],
  };
}

/** The exhibitor whose workspace is filled. Noé is its administrator. */
export const showcaseExhibitorId = guid('exhibitor:Seconde Poutre');

export const showcaseExhibitor = ({ exhibitors }: Pick<DemoEvent, 'exhibitors'>) =>
  exhibitors.find(({ id }) => id === showcaseExhibitorId);
