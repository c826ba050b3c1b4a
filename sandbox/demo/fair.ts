/** The main event: three days that begin today. */
import type { DemoOptions, Entity, EventData } from '../model.ts';
import { assembleEvent } from './assembleEvent.ts';
import { createBranding, riverBlue } from './branding.ts';
import type { Calendar } from './calendar.ts';
import { eventDetail } from './eventDetail.ts';
import { type Exhibitor, exhibitors as makeExhibitors } from './exhibitors.ts';
import type { DemoEvent } from './feature.ts';
import type { Media } from './media.ts';
import { generatePeople, guestsOf, speakers as makeSpeakers, type Person, personId } from './people.ts';
import { themePicture } from './pictures/themePictures.ts';
import { day, town } from './pictures/town.ts';
import { createSessions, eventThemes, plan, themePictures } from './programme.ts';
import { guid } from './random.ts';
import { bag, same } from './text.ts';

const ATTENDEES = 60;

/** Each exhibitor has one staff member; Noé, who can sign in, works for two. */
function staffAccounts(exhibitors: Exhibitor[], staff: Person[]): Entity[] {
  // Ids are built from key and exhibitor name, so Noé and the staff member of the same stand get
  // separate accounts.
  const account = (key: string, person: string, exhibitor: Exhibitor, roles: string[]) => ({
    id: guid(`account:${key}:${exhibitor.name}`),
    exhibitorId: exhibitor.id,
    personId: person,
    roles,
  });
  // Finds the exhibitor by its exact name and yields nothing when a smaller `options.exhibitors`
  // has left it out, so the spreads below need no check.
  const noe = (name: string, roles: string[]) =>
    exhibitors
      .filter((exhibitor) => exhibitor.name === name)
      .map((exhibitor) => account('noe', personId('noe'), exhibitor, roles));
  // Relies on `staff` having one person for each exhibitor, in the same order; `fair` generates
  // them from `exhibitors.length`.
  return [
    ...noe('Seconde Poutre', ['ADMIN', 'ALLOWSCAN']),
    ...noe('Acier d’Avant', ['READER', 'ALLOWSCAN']),
    ...exhibitors.map((exhibitor, index) =>
      account('staff', staff[index]!.id, exhibitor, ['ADMIN', 'ALLOWSCAN']),
    ),
  ];
}

/**
 * Generates people and exhibitors first, since the sessions are built from them, then themes from
 * the sessions and exhibitors. The result is gathered in one `DemoEvent`, and `assembleEvent`
 * turns that, with the basic records, into the event's data.
 */
export function fair(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  const speakers = makeSpeakers(options.speakers ?? 40, media);
  const exhibitors = makeExhibitors(options.exhibitors ?? 30, media);
  const pictures = themePictures(media, themePicture);
  // `plan` needs the speakers, and `createSessions` the exhibitors, calendar and pictures, so this
  // line cannot move above them. A missing option means 60 sessions; an explicit 0 stays 0.
  const sessions = createSessions(plan(options.sessions ?? 60, speakers), exhibitors, calendar, pictures);
  const themes = eventThemes(sessions, exhibitors, pictures);
  const attendees = generatePeople('attendee', ATTENDEES, media);
  const staff = generatePeople('exhibitor', exhibitors.length, media, ATTENDEES);
  // The one object that features build their content from. It carries `media` so that they can
  // register files of their own, and `attendees` holds only generated people: the guests join them
  // in the `person` records below. `firstDay` 0 and `days` 3 must agree with the start on day 0
  // and the end on day 2.
  const event: DemoEvent = {
    tinyUrl: 'rive-neuve',
    title: same('Rive Neuve'),
    slogan: bag(
      'Three days for cities that live with water, heat and each other.',
      'Trois jours pour les villes qui vivent avec l’eau, la chaleur et leurs voisins.',
    ),
    place: same('Nantes'),
    calendar,
    firstDay: 0,
    days: 3,
    hero: media.add('town.svg', () => town(day)),
    sessions,
    speakers,
    exhibitors,
    themes,
    attendees,
    branding: createBranding(riverBlue, media),
    media,
  };
  // Title, slogan, hero and tiny URL are read back from `event`, so the detail record cannot drift
  // from what the features see.
  return assembleEvent('main', event, {
    detail: eventDetail(
      {
        tinyUrl: event.tinyUrl,
        title: event.title,
        description: event.slogan,
        city: 'Nantes',
        picture: event.hero,
        start: [0, '09:00'],
        end: [2, '19:00'],
        isPrivate: false,
      },
      options.baseUrl,
      calendar,
    ),
    entities: {
      eventtheme: themes,
      speaker: speakers,
      session: sessions,
      exhibitor: exhibitors,
      'exhibitor/account': staffAccounts(exhibitors, staff),
      person: [...guestsOf(media), ...speakers, ...attendees, ...staff],
    },
  });
}
