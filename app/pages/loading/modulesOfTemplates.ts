import type { ContentTemplate } from '#app/types/templates.ts';
import { getPartModuleName } from '../items/itemTemplateParts.ts';
import { isCalendarLink } from '../links/calendarLink.ts';
import { asyncBlocs } from './asyncBlocs.ts';
import { calendarExport, loadedLater, mySpaceSections, partnerScan } from './prefetchedFiles.ts';

function collectTypes(value: unknown, types: Set<string>): void {
  if (typeof value !== 'object' || !value) return;
  if ('type' in value && typeof value.type === 'string') types.add(value.type);
  if (isCalendarLink(value)) types.add('calendarlink');
  for (const child of Object.values(value)) collectTypes(child, types);
}

/** The names of the feature modules that register the templates' blocs and item-template parts. */
export function modulesOfTemplates(templates: readonly ContentTemplate[]): string[] {
  const types = new Set<string>();
  collectTypes(templates, types);
  const names = [...types]
    .flatMap((type) => [asyncBlocs[type], getPartModuleName(type)])
    .filter((name) => typeof name === 'string');
  if (types.has('calendarlink')) names.push(...calendarExport);
  if (types.has('myspace')) names.push(...mySpaceSections);
  if (types.has('partnerscan')) names.push(partnerScan);
  return [...new Set([...names, ...names.flatMap((name) => loadedLater[name] ?? [])])];
}
