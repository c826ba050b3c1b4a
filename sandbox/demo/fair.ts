/** The main event: three days that begin today. */
import type { DemoOptions, Entity, EventData } from '../model.ts';
import type { Calendar } from './calendar.ts';
import { dressed, riverBlue } from './dress.ts';
import { eventDetail } from './eventDetail.ts';
import { type Exhibitor, exhibitors as makeExhibitors } from './exhibitors.ts';
import { fieldTemplates } from './fields.ts';
import { life } from './life.ts';
import type { Media } from './media.ts';
import { guestsOf, speakers as makeSpeakers, type Person, personId, strangers } from './people.ts';
import { plan as drawPlan } from './pictures/plan.ts';
import { themePicture } from './pictures/themePictures.ts';
import { day, town } from './pictures/town.ts';
import { eventThemes, hold, plan, rooms, themePictures } from './programme.ts';
import { guid } from './random.ts';
import { surveys } from './surveys.ts';
import { contentPages, registrationPages } from './templates/contentPages.ts';
import { eventTemplates } from './templates/eventTemplates.ts';
import { fairMenus } from './templates/menus.ts';
import { bag, same } from './text.ts';
import { themes as themeTable } from './themes.ts';

const ATTENDEES = 60;

/** Each stand has one person of its own; Noé, who can sign in, works for two. */
function staffAccounts(exhibitors: Exhibitor[], staff: Person[]): Entity[] {
  const account = (key: string, person: string, exhibitor: Exhibitor, roles: string[]) => ({
    id: guid(`account:${key}:${exhibitor.name}`),
    exhibitorId: exhibitor.id,
    personId: person,
    roles,
  });
  const noe = (name: string, roles: string[]) =>
    exhibitors
      .filter((exhibitor) => exhibitor.name === name)
      .map((exhibitor) => account('noe', personId('noe'), exhibitor, roles));
  return [
    ...noe('Seconde Poutre', ['ADMIN', 'ALLOWSCAN']),
    ...noe('Acier d’Avant', ['READER']),
    ...exhibitors.map((exhibitor, index) =>
      account('staff', staff[index]!.id, exhibitor, ['ADMIN', 'ALLOWSCAN']),
    ),
  ];
}

/** The wall's messages with their authors, for pages that carry the messages themselves. */
const signed = (messages: Entity[], people: Person[]): Entity[] => {
  const authors = new Map(people.map((person) => [person.id, person]));
  return messages.flatMap((message) => {
    const author = authors.get(String(message.personId));
    if (!author) return [];
    const { firstname, lastname, photo } = author;
    return [{ ...message, person: { firstname, lastname, photo } }];
  });
};

export function fair(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  const speakers = makeSpeakers(options.speakers ?? 40, media);
  const exhibitors = makeExhibitors(options.exhibitors ?? 30, media);
  const pictures = themePictures(media, themePicture);
  const sessions = hold(plan(options.sessions ?? 60, speakers), exhibitors, calendar, pictures);
  const themes = eventThemes(sessions, exhibitors, pictures);
  const attendees = strangers('attendee', ATTENDEES, media);
  const staff = strangers('exhibitor', exhibitors.length, media, ATTENDEES);
  const lived = life({ calendar, attendees, sessions, exhibitors });
  const colourOf = new Map(themeTable.map(({ key, colour }) => [guid(`eventtheme:${key}`), colour]));
  const stands = exhibitors.map(({ stand, eventThemes: [theme] }) => ({
    stand,
    colour: colourOf.get(theme!.id)!,
  }));
  const planPicture = media.add('plan.svg', () => drawPlan(stands, rooms));
  const subject = {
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
    messages: signed(lived.eventmessage ?? [], attendees),
  };
  const dress = dressed(riverBlue, media);
  return {
    detail: eventDetail(
      {
        tinyUrl: 'rive-neuve',
        title: subject.title,
        description: subject.slogan,
        city: 'Nantes',
        picture: subject.hero,
        start: [0, '09:00'],
        end: [2, '19:00'],
        isPrivate: false,
        hasExhibitors: true,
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
      survey: surveys,
      ...lived,
    },
    fieldTemplates,
    templates: eventTemplates('rive-neuve', subject, {
      ...dress,
      menus: fairMenus(dress.whiteSign),
      contentPages: contentPages({ town: subject.hero, plan: planPicture }),
      registrationPages,
    }),
  };
}
