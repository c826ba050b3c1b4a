/*
 * Selects speakers from the event's data, by stubs, by session, by theme or by filter. The stub
 * lookups keep the stubs' order and skip unknown ids, while the theme and filter selections sort
 * by last name.
 */
import type { EventRepository } from '#app/types/database.ts';
import type { RecordStub, Session, Speaker } from '#app/types/records.ts';
import { entityFilter } from './entityFilter.ts';
import { refersTo, resolveStubs, type Stubs } from './relations.ts';
import { byText } from './textOrder.ts';

const byLastName = byText<Speaker>(({ lastname }) => lastname);

/**
 * A copy, so that a caller may sort it without reordering the collection.
 */
export const getHomeSpeakers = (data: EventRepository): Speaker[] => [...data.speakers.data];

export const getSpeakersByIds = (stubs: Stubs, data: EventRepository): Speaker[] =>
  resolveStubs(stubs, data.speakers);

export const getSessionSpeakers = (session: Session, data: EventRepository): Speaker[] =>
  getSpeakersByIds(session.speakers, data);

/** Everyone who speaks in a session of the theme, once each, by last name. */
export function getEventThemeSpeakers(
  theme: RecordStub | null | undefined,
  data: EventRepository,
): Speaker[] {
  if (!theme) return [];
  const speakers = data.sessions.data
    .filter(({ eventThemes }) => refersTo(eventThemes, theme.id))
    .flatMap((session) => getSessionSpeakers(session, data));
  // The set compares objects, not ids, so one speaker of two sessions merges only if both lookups
  // yield the same object.
  return [...new Set(speakers)].sort(byLastName);
}

export const filterSpeakers = entityFilter(
  (data) => data.speakers.data,
  (matches) => matches.sort(byLastName),
);
