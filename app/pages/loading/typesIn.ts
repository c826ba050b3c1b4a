import { isCalendarLink } from '../links/calendarLink.ts';

/** The types of all contents and nodes in a template or a part of one. */
export function typesIn(value: unknown, types = new Set<string>()): Set<string> {
  if (typeof value !== 'object' || !value) return types;
  if ('type' in value && typeof value.type === 'string') types.add(value.type);
  if (isCalendarLink(value)) types.add('calendarlink');
  for (const child of Object.values(value)) typesIn(child, types);
  return types;
}
