import { resolve } from 'node:path';
import { normalizePath, type Rolldown } from 'vite';

/** The modules of the blocs that home pages are made of. Loading one registers the blocs of all. */
const teasers = [
  'modules/content/teasers/module.commonteasers.ts',
  'modules/content/themes/module.eventthemes.ts',
  'modules/eventmessages/module.eventmessages.teaser.ts',
  'modules/livesession/module.livesessionteaser.ts',
  'modules/search/module.searchteaser.ts',
];

/** What the list pages of both generations share: twenty tiny files, whose links took half of a tap on a slow phone. */
const lists = [
  'app/lists/blocs/createListBloc.tsx',
  'app/lists/blocs/createOlderListBloc.tsx',
  'modules/content/lists/exhibitorsList.ts',
  'modules/content/lists/sessionsList.ts',
  'modules/content/lists/speakersList.ts',
];

/** A chunk of the files and all that they import statically, at any depth, except what an earlier group has taken. */
function chunkOf(name: string, files: string[]): Rolldown.CodeSplittingGroup {
  const ids = new Set(files.map((path) => normalizePath(resolve(path))));
  return { name, test: (id) => ids.has(id) };
}

/**
 * The chunks of the first page and of the lists. Left to the bundler they are some seventy tiny files, and on a phone
 * their number costs more than their size. React has its own, which stays cached from one release to the next.
 */
export const chunkGroups = (): Rolldown.CodeSplittingGroup[] => [
  { name: 'entry', tags: ['$initial'], test: (id) => !id.endsWith('/showinstore.ts') },
  { name: 'react', test: /node_modules[\\/](react|react-dom|scheduler)[\\/]/ },
  chunkOf('app', ['app/startApp.ts']),
  chunkOf('sync', ['app/data/sync/eventSync.ts']),
  chunkOf('teasers', teasers),
  chunkOf('lists', lists),
];
