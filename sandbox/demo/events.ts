/** Puts the two events and the website together. */
import type { DemoOptions, Entity, EventData, WebsiteData } from '../model.ts';
import type { Calendar } from './calendar.ts';
import { customerId, eventDetail, tenantId } from './eventDetail.ts';
import { type Exhibitor, exhibitors as makeExhibitors } from './exhibitors.ts';
import { fieldTemplates } from './fields.ts';
import { life } from './life.ts';
import type { Media } from './media.ts';
import { councillors, FIRST_DAY, planCouncil } from './nightCouncil.ts';
import { guestsOf, speakers as makeSpeakers, type Person, personId, strangers } from './people.ts';
import { eventThemes, hold, plan as planSessions, rooms, themePictures } from './programme.ts';
import { guid } from './random.ts';
import { day, plan as drawPlan, evening, sign, themePicture, town } from './scenery.ts';
import { surveys } from './surveys.ts';
import { contentPages, registrationPages } from './templates/contentPages.ts';
import { eventTemplates } from './templates/eventTemplates.ts';
import type { Colours } from './templates/look.ts';
import { councilMenus, fairMenus, websiteMenus } from './templates/menus.ts';
import { websiteTemplates } from './templates/website.ts';
import { bag, same } from './text.ts';
import { themes as themeTable } from './themes.ts';

const ATTENDEES = 60;

/**
 * Main and deep colours come from the same palette as the picture of the town by day, so the pages
 * match it; only the pale tone is set by hand.
 */
const riverBlue: Colours = { main: day.sky, deep: day.water, pale: '#e6eafc' };
const duskPurple: Colours = { main: evening.sky, deep: evening.water, pale: '#f0e6f4' };

/**
 * The fair, the council and the website each call this, so the two file names are registered again
 * with the same drawings.
 */
const signs = (media: Media) => ({
  sign: media.add('sign.svg', () => sign('#17181c', '#2440d0')),
  splashSign: media.add('sign-white.svg', () => sign('#ffffff', '#f6c25b')),
});

/** Each stand has one person of its own; Noé, who can sign in, works for two. */
function staffAccounts(exhibitors: Exhibitor[], staff: Person[]): Entity[] {
  // The key is part of the id because one stand can have two accounts: "account:noe:Seconde
  // Poutre" and "account:staff:Seconde Poutre" must differ.
  const account = (key: string, person: string, exhibitor: Exhibitor, roles: string[]) => ({
    id: guid(`account:${key}:${exhibitor.name}`),
    exhibitorId: exhibitor.id,
    personId: person,
    roles,
  });
  // An exhibitor that was not generated gives an empty list rather than an error. With ten
  // exhibitors "Acier d’Avant", the 27th row of the table, is absent, and Noé keeps one account.
  // The name must match the table to the letter, curly apostrophe included.
  const noe = (name: string, roles: string[]) =>
    exhibitors
      .filter((exhibitor) => exhibitor.name === name)
      .map((exhibitor) => account('noe', personId('noe'), exhibitor, roles));
  // Staff are matched to exhibitors by position, so `staff` must be at least as long as
  // `exhibitors`; a shorter list throws at `staff[index]!.id`.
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
    // A message whose author is not among `people`, or that has no `personId`, is dropped, since
    // there would be no name to show with it.
    if (!author) return [];
    const { firstname, lastname, photo } = author;
    // Copies the message rather than changing it, and takes only the names and photo from the
    // author's record.
    return [{ ...message, person: { firstname, lastname, photo } }];
  });
};

/**
 * Builds the public fair in order of dependence: speakers before the session plan, exhibitors
 * before the sessions are held, and sessions and attendees before `life`, which takes both. The
 * lists then go into the entities and, through `subject`, into the templates, so records and pages
 * show the same data.
 */
export function fair(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  // `??` falls back only when the option is missing, so an explicit 0 is kept.
  const speakers = makeSpeakers(options.speakers ?? 40, media);
  const exhibitors = makeExhibitors(options.exhibitors ?? 30, media);
  const pictures = themePictures(media, themePicture);
  const sessions = hold(planSessions(options.sessions ?? 60, speakers), exhibitors, calendar, pictures);
  const themes = eventThemes(sessions, exhibitors, pictures);
  const attendees = strangers('attendee', ATTENDEES, media);
  const staff = strangers('exhibitor', exhibitors.length, media, ATTENDEES);
  // Returns lists of records by kind. They are spread last into `entities`, so a kind that is also
  // listed there by hand would be replaced, not joined. The messages among them are used for the
  // pages as well.
  const lived = life({ calendar, attendees, sessions, exhibitors });
  // Keyed by the id that `exhibitors` writes into `eventThemes`. Both sides must build it from the
  // same "eventtheme:" text, or the stands on the plan find no colour.
  const colourOf = new Map(themeTable.map(({ key, colour }) => [guid(`eventtheme:${key}`), colour]));
  // A stand takes the colour of its exhibitor's first theme, so each exhibitor needs at least one,
  // and its key must be in the theme table.
  const stands = exhibitors.map(({ stand, eventThemes: [theme] }) => ({
    stand,
    colour: colourOf.get(theme!.id)!,
  }));
  const planPicture = media.add('plan.svg', () => drawPlan(stands, [...rooms]));
  // What the templates draw on. Title, slogan and hero are read from here for the detail record
  // too, so both stay in step. `days: 3` from day 0 has to agree with the end on day 2 below.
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
  const { sign: blackSign, splashSign } = signs(media);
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
      colours: riverBlue,
      sign: blackSign,
      splashSign,
      menus: fairMenus(splashSign),
      contentPages: contentPages({ town: subject.hero, plan: planPicture }),
      registrationPages,
    }),
  };
}

/**
 * Builds the small private event along the same path as the fair, but with no exhibitors,
 * attendees or messages. Its dates count from `FIRST_DAY`, so moving that constant moves the
 * subject and the detail record together.
 */
export function council(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  // Starts from 40 speakers whatever `options.speakers` says, so a small fair does not thin out
  // the council. The match is on first name alone: each speaker who bears a listed name is kept.
  const speakers = makeSpeakers(40, media).filter(({ firstname }) => councillors.includes(firstname));
  const pictures = themePictures(media, themePicture);
  const sessions = hold(planCouncil(speakers), [], calendar, pictures);
  const themes = eventThemes(sessions, [], pictures);
  const subject = {
    title: bag('Night Council', 'Conseil de nuit'),
    slogan: bag(
      'One evening and one morning on what cities do after dark.',
      'Un soir et un matin sur ce que font les villes une fois la nuit tombée.',
    ),
    place: same('Nantes'),
    calendar,
    firstDay: FIRST_DAY,
    days: 2,
    hero: media.add('town-at-dusk.svg', () => town(evening)),
    sessions,
    speakers,
    exhibitors: [],
    themes,
    messages: [],
  };
  const { sign: blackSign, splashSign } = signs(media);
  // The guests who belong to this event. The others that `guestsOf` returns are left out of its
  // `person` records.
  const invited = new Set(['camille', 'judith'].map(personId));
  return {
    detail: eventDetail(
      {
        tinyUrl: 'night-council',
        title: subject.title,
        description: subject.slogan,
        city: 'Nantes',
        picture: subject.hero,
        start: [FIRST_DAY, '17:30'],
        end: [FIRST_DAY + 1, '12:30'],
        isPrivate: true,
        hasExhibitors: false,
      },
      options.baseUrl,
      calendar,
    ),
    entities: {
      eventtheme: themes,
      speaker: speakers,
      session: sessions,
      person: [...guestsOf(media).filter(({ id }) => invited.has(id)), ...speakers],
      survey: surveys,
    },
    fieldTemplates,
    templates: eventTemplates('night-council', subject, {
      colours: duskPurple,
      sign: blackSign,
      splashSign,
      menus: councilMenus(splashSign),
    }),
  };
}

/**
 * Needs the finished events, because it takes their ids from the detail records. The customer and
 * tenant are the constants that `eventDetail` uses, which ties the website and its events to one
 * owner.
 */
export function website(events: EventData[], calendar: Calendar, media: Media): WebsiteData {
  const title = same('Rive Neuve');
  const { sign: blackSign, splashSign } = signs(media);
  return {
    record: {
      id: guid('website'),
      customerId,
      authTenantId: tenantId,
      title,
      configuration: {
        global: { defaultLanguage: 'en', supportedLanguages: ['en', 'fr'] },
        cookiesWarning: { enabled: false },
        companion: { cookiesWarning: { enabled: false } },
      },
    },
    eventIds: events.map(({ detail }) => detail.id),
    templates: websiteTemplates(calendar.at(-30), {
      title,
      picture: media.add('town.svg', () => town(day)),
      colours: riverBlue,
      sign: blackSign,
      splashSign,
      menus: websiteMenus(splashSign),
    }),
  };
}
