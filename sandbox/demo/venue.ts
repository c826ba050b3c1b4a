/** The hall as the indoor map knows it: its stages and stands as places, its themes as place lists. */
import type { DemoContent, DemoEvent } from './feature.ts';
import type { Picture } from './media.ts';
import { type Box, floorPlan, planSize, stages, standBox, standsOnPlan } from './pictures/plan.ts';
import { rooms, stagePlaceId } from './programme.ts';
import { guid } from './random.ts';
import { same } from './text.ts';

const venueId = guid('venue:halle');
/**
 * Must give the same id for the same record on each call: the places, the place lists and the
 * entities below compute it separately and match only by being equal.
 */
const placeOf = ({ id }: { id: string }) => guid(`place:${id}`);

/**
 * A stand takes the colour of its exhibitor's first theme. Each exhibitor therefore needs at least
 * one theme, and that theme must be among the event's themes.
 */
export function floorPlanPicture({ exhibitors, themes, media }: DemoEvent): Picture {
  const colourOf = new Map(themes.map(({ id, colour }) => [id, colour]));
  const stands = exhibitors.map(({ stand, eventThemes: [theme] }) => ({
    stand,
    colour: colourOf.get(theme!.id)!,
  }));
  return media.add('plan.svg', () => floorPlan(stands, rooms));
}

/**
 * Even positions are divided by the plan's width and odd ones by its height. On a plan of 200 by
 * 100, the box 50, 50, 100, 25 would become 25, 50, 50, 25.
 */
const inPercent = (box: Box) => box.map((value, index) => (100 * value) / planSize[index % 2]!);

/** Publishes the venue for the sandbox's map, and returns the settings and ids that tie the event to it. */
export function indoorMap(event: DemoEvent): Pick<DemoContent, 'thirdParties' | 'entities'> {
  // Exhibitors beyond the stands on the plan get neither a place nor an entity entry. The order
  // must stay that of the event, as the index alone picks the stand's box.
  const exhibitors = event.exhibitors.slice(0, standsOnPlan);
  const venue = {
    name: 'Halle des Gabares',
    plan: floorPlanPicture(event).url,
    ratio: planSize[0] / planSize[1],
    places: [
      ...stages.map((box, index) => ({
        id: stagePlaceId(rooms[index]!),
        name: same(rooms[index]!),
        box: inPercent(box),
      })),
      ...exhibitors.map((exhibitor, index) => ({
        id: placeOf(exhibitor),
        name: same(`${exhibitor.stand} · ${exhibitor.name}`),
        box: inPercent(standBox(index)),
      })),
    ],
    placeLists: event.themes.map((theme) => ({
      id: placeOf(theme),
      name: theme.title,
      placeIds: theme.exhibitors.map(placeOf),
    })),
  };
  event.media.addFile(`venues/${venueId}.json`, 'application/json', () => JSON.stringify(venue));
  const mapped = (record: { id: string }) => ({ id: record.id, mapwizeid: placeOf(record) });
  return {
    thirdParties: {
      mapwize: { venueId, venueAlias: 'halle-des-gabares', apiKey: 'sandbox', universeId: guid('universe') },
    },
    entities: { exhibitor: exhibitors.map(mapped), eventtheme: event.themes.map(mapped) },
  };
}
