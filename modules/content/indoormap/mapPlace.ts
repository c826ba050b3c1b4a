import type { PageEntityContext } from '#app/types/pages.ts';
import type { EventTheme, Exhibitor, Session } from '#app/types/records.ts';
import type { IMapWizeActionData } from './openMapWize.ts';

type MapPlace = Pick<IMapWizeActionData, 'placeId' | 'placeListId'>;

const place = (placeId: string | undefined) => (placeId ? { placeId } : undefined);

/** What the map selects for a page: nothing without an entity, and undefined if the entity is not on the map. */
export function getMapPlace({ entityKind, entity }: PageEntityContext = {}): MapPlace | undefined {
  switch (entityKind) {
    case 'Exhibitor':
      return place((entity as Exhibitor | null)?.mapwizeid);
    case 'Session': {
      // A session with several time slots may be in several rooms.
      const slots = (entity as Session | null)?.timeslots;
      return slots?.length === 1 ? place(slots[0]?.room?.mapwizeid) : undefined;
    }
    case 'EventTheme': {
      const placeListId = (entity as EventTheme | null)?.mapwizeid;
      return placeListId ? { placeListId } : undefined;
    }
    default:
      return entityKind ? undefined : {};
  }
}
