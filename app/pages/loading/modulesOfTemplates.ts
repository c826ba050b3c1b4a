import type { ContentTemplate } from '#app/types/templates.ts';
import { getPartModuleName } from '../items/itemTemplateParts.ts';
import { isCalendarLink } from '../links/calendarLink.ts';
import { asyncBlocs } from './asyncBlocs.ts';

/** The module, and the folder of the scripts that write calendar files. */
const calendarExport = ['module.calendarexport', 'icsgeneration'];
const formEditors = ['DateFieldEditors', 'FileFieldEditor'];
const meetingModals = ['MeetingRequest', 'MeetingDetail', 'MeetingFeedback', ...formEditors];

/** The modules that a module loads on demand. */
const loadedLater: Record<string, string[] | undefined> = {
  'module.commonteasers': [...calendarExport, 'module.surveys', ...formEditors],
  'module.agenda': [...calendarExport, 'excelWriter', 'module.networkingteasers', 'MeetingDetail'],
  'module.user': ['module.surveys', 'module.networkingteasers', ...meetingModals],
  'module.networking': ['module.discussions', ...meetingModals],
  'module.networking.old': ['module.networking', 'module.discussions', ...meetingModals],
  'module.networkingteasers': ['module.networking', 'module.discussions', ...meetingModals],
  'module.livesessionteaser': ['module.livesession'],
  'module.partnerscan': formEditors,
  'module.search': ['globalsearch.worker'],
  'module.surveys': formEditors,
  'module.surveys.teaser': formEditors,
};

/** The "myspace" bloc's module is loaded by its route, and loads each section on demand. */
const mySpaceSections = [
  'MySpaceProfile',
  'MySpaceNetworking',
  'MySpaceAgenda',
  'messagesSection',
  'module.discussions',
  'excelWriter',
  ...calendarExport,
];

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
  if (types.has('partnerscan')) names.push('module.partnerscan');
  return [...new Set([...names, ...names.flatMap((name) => loadedLater[name] ?? [])])];
}
