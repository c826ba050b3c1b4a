import type { ContentTemplate } from '#app/types/templates.ts';
import { getPartModuleName } from '../items/itemTemplateParts.ts';
import { asyncBlocs } from './asyncBlocs.ts';
import { calendarExport, loadedLater, mySpaceSections, partnerScan } from './prefetchedFiles.ts';
import { typesIn } from './typesIn.ts';

/** The names of the feature modules that register the templates' blocs and item-template parts. */
export function modulesOfTemplates(templates: readonly ContentTemplate[]): string[] {
  const types = typesIn(templates);
  const names = [...types]
    .flatMap((type) => [asyncBlocs[type], getPartModuleName(type)])
    .filter((name) => typeof name === 'string');
  if (types.has('calendarlink')) names.push(...calendarExport);
  if (types.has('myspace')) names.push(...mySpaceSections);
  if (types.has('partnerscan')) names.push(partnerScan);
  return [...new Set([...names, ...names.flatMap((name) => loadedLater[name] ?? [])])];
}
