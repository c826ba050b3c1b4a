import type { EventDetail } from '#app/types/records.ts';
import type { IndoorMapPlugin } from './plugins.ts';
import { plugin } from './shell.ts';

declare global {
  /** Set by a web page that brings a map of its own, as the sandbox does. */
  var Mapwize: IndoorMapPlugin | undefined;
}

/** Shows the venue's map above the app. */
export function getIndoorMap(): IndoorMapPlugin | undefined {
  return plugin('indoorMap') ?? globalThis.Mapwize;
}

export type IndoorMapVenue = Record<'venueId' | 'venueAlias' | 'apiKey' | 'universeId', string>;

/** The event's venue, if all its settings are there. */
export function getMapVenue(event: EventDetail | null | undefined): IndoorMapVenue | undefined {
  const { venueId, venueAlias, apiKey, universeId } = (event?.thirdParties?.mapwize ??
    {}) as Partial<IndoorMapVenue>;
  return venueId && venueAlias && apiKey && universeId
    ? { venueId, venueAlias, apiKey, universeId }
    : undefined;
}
