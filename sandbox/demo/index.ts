/** The demo content: an event that runs today, a private one, and the website that lists both. */
import type { DemoOptions, Entity, EventData, Platform } from '../model.ts';
import { Calendar } from './calendar.ts';
import { customerId, eventDetail, tenantId } from './eventDetail.ts';
import { type Exhibitor, exhibitors as makeExhibitors } from './exhibitors.ts';
import { fieldTemplates } from './fields.ts';
import { life } from './life.ts';
import { Media } from './media.ts';
import { accounts, guestsOf, speakers as makeSpeakers, type Person, strangers } from './people.ts';
import { eventThemes, programme, themePictures } from './programme.ts';
import { guid } from './random.ts';
import { day, sign, themePicture, town } from './scenery.ts';
import { surveys } from './surveys.ts';
import { itemTemplates } from './templates/items.ts';
import { visualConfiguration } from './templates/look.ts';
import { menus } from './templates/menus.ts';
import { eventPages } from './templates/pages.ts';
import { templatesOf } from './templates/parts.ts';
import { bag, same } from './text.ts';

const ATTENDEES = 60;

/** Each stand has one person; two of the stands also know Noé, who can sign in. */
function staffAccounts(exhibitors: Exhibitor[], staff: Person[], noe: Person): Entity[] {
  const account = (key: string, person: Person, exhibitor: Exhibitor, roles: string[]) => ({
    id: guid(`account:${key}:${exhibitor.name}`),
    exhibitorId: exhibitor.id,
    personId: person.id,
    roles,
  });
  const of = (name: string, roles: string[]) =>
    exhibitors
      .filter((exhibitor) => exhibitor.name === name)
      .map((exhibitor) => account('noe', noe, exhibitor, roles));
  return [
    ...of('Seconde Poutre', ['ADMIN', 'ALLOWSCAN']),
    ...of('Acier d’Avant', ['READER']),
    ...exhibitors.map((exhibitor, index) =>
      account('staff', staff[index]!, exhibitor, ['ADMIN', 'ALLOWSCAN']),
    ),
  ];
}

function mainEvent(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  const speakers = makeSpeakers(options.speakers ?? 40, media);
  const exhibitors = makeExhibitors(options.exhibitors ?? 30, media);
  const pictures = themePictures(media, themePicture);
  const sessions = programme(options.sessions ?? 60, speakers, exhibitors, calendar, pictures);
  const themes = eventThemes(sessions, exhibitors, pictures);
  const guests = guestsOf(media);
  const attendees = strangers('attendee', ATTENDEES, media);
  const staff = strangers('exhibitor', exhibitors.length, media, ATTENDEES);
  const hero = media.add('town.svg', () => town(day));
  const title = same('Rive Neuve');
  const slogan = bag(
    'Three days for cities that live with water, heat and each other.',
    'Trois jours pour les villes qui vivent avec l’eau, la chaleur et leurs voisins.',
  );

  const template = templatesOf('rive-neuve', calendar.at(-30));
  const companion = (contentType: string) => template('companion', contentType);
  const subject = {
    title,
    slogan,
    place: same('Nantes'),
    days: 3,
    calendar,
    hero,
    sessions,
    speakers,
    exhibitors,
    themes,
  };
  return {
    detail: eventDetail(
      {
        tinyUrl: 'rive-neuve',
        title,
        description: slogan,
        city: 'Nantes',
        picture: hero.url,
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
      'exhibitor/account': staffAccounts(exhibitors, staff, guests[1]!),
      person: [...guests, ...speakers, ...attendees, ...staff],
      survey: surveys,
      ...life({ calendar, attendees, sessions, exhibitors }),
    },
    fieldTemplates,
    templates: [
      ...eventPages(subject, companion('page')),
      ...Object.entries(itemTemplates).map(([name, config]) => companion('template')(name, config)),
      ...Object.entries(menus).map(([name, config]) => companion('menu')(name, config)),
      companion('config')(
        'visualconfig',
        visualConfiguration(
          media.add('sign.svg', () => sign('#17181c', '#2440d0')),
          media.add('sign-white.svg', () => sign('#ffffff', '#f6c25b')),
        ),
      ),
      companion('config')('event-agenda', { days: [] }),
    ],
  };
}

export function createDemoPlatform(options: DemoOptions): Platform {
  const calendar = new Calendar(options.today ?? new Date());
  const media = new Media(options.baseUrl);
  return {
    customerId,
    tenants: [tenantId],
    events: [mainEvent(options, calendar, media)],
    websites: [],
    accounts,
    media: media.files,
  };
}
