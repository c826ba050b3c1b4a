import type { ContentTemplate } from '#app/types/templates.ts';
import { getPartModuleName } from '../items/itemTemplateParts.ts';
import { asyncBlocs } from './asyncBlocs.ts';

/** The modules that a module loads on demand. */
const loadedLater: Record<string, string[] | undefined> = {
  'module.commonteasers': ['module.calendarexport', 'module.surveys'],
  'module.agenda': ['module.calendarexport'],
  'module.user': ['module.surveys'],
  'module.networking': ['module.discussions'],
  'module.networking.old': ['module.networking', 'module.discussions'],
  'module.networkingteasers': ['module.networking', 'module.discussions'],
};

/** The "myspace" bloc's module is loaded by its route, and loads each section on demand. */
const mySpaceSections = [
  'MySpaceProfile',
  'MySpaceNetworking',
  'MySpaceAgenda',
  'messagesSection',
  'module.discussions',
];

function collectTypes(value: unknown, types: Set<string>): void {
  if (typeof value !== 'object' || !value) return;
  if ('type' in value && typeof value.type === 'string') types.add(value.type);
  for (const child of Object.values(value)) collectTypes(child, types);
}

/** The names of the feature modules that register the templates' blocs and item-template parts. */
export function modulesOfTemplates(templates: readonly ContentTemplate[]): string[] {
  const types = new Set<string>();
  collectTypes(templates, types);
  const names = [...types]
    .flatMap((type) => [asyncBlocs[type], getPartModuleName(type)])
    .filter((name) => typeof name === 'string');
  if (types.has('myspace')) names.push(...mySpaceSections);
  if (types.has('partnerscan')) names.push('module.partnerscan');
  return [...new Set([...names, ...names.flatMap((name) => loadedLater[name] ?? [])])];
}
