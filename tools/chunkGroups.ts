import { resolve } from 'node:path';
import { normalizePath, type Rolldown } from 'vite';

/** The modules of the blocs that home pages are made of. */
const teasers = [
  'modules/content/teasers/module.commonteasers.ts',
  'modules/content/themes/module.eventthemes.ts',
  'modules/eventmessages/module.eventmessages.teaser.ts',
  'modules/livesession/module.livesessionteaser.ts',
  'modules/search/module.searchteaser.ts',
].map((path) => normalizePath(resolve(path)));

/** Everything that the files import statically, at any depth. */
function importsOf(files: string[], context: Rolldown.ChunkingContext): Set<string> {
  const importedBy = (id: string) => context.getModuleInfo(id)?.importedIds ?? [];
  const ids = new Set(files.flatMap(importedBy));
  for (const id of ids) for (const imported of importedBy(id)) ids.add(imported);
  return ids;
}

/**
 * One chunk for the app's entry, and one for all that the teasers import, much of it shared with other features.
 * Left to the bundler it makes some forty tiny files, and on a phone their number costs more than their size.
 */
export function chunkGroups(): Rolldown.CodeSplittingGroup[] {
  let teaserCode: Set<string> | undefined;
  return [
    { name: 'app', tags: ['$initial'], test: (id) => !id.endsWith('/showinstore.ts') },
    {
      name(id, context) {
        teaserCode ??= importsOf(teasers, context);
        return teaserCode.has(id) ? 'teasers' : null;
      },
    },
  ];
}
