import type { ContentTemplate } from '#app/types/templates.ts';
import { getPartModuleName } from '../items/itemTemplateParts.ts';
import { isCalendarLink } from '../links/calendarLink.ts';
import { asyncBlocs } from './asyncBlocs.ts';
import { calendarExport, loadedLater, mySpaceSections, partnerScan } from './prefetchedFiles.ts';

/** The types of all contents and nodes in a template or a part of one. */
function typesIn(value: unknown, types = new Set<string>()): Set<string> {
  if (typeof value !== 'object' || !value) return types;
  if ('type' in value && typeof value.type === 'string') types.add(value.type);
  if (isCalendarLink(value)) types.add('calendarlink');
  for (const child of Object.values(value)) typesIn(child, types);
  return types;
}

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
