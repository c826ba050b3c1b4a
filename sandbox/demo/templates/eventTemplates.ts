/*
 * Turns a subject and its dress into one flat list of templates. Page functions are drawn with the
 * subject here, while item templates, menus and content pages arrive as finished configs. Each set
 * then goes through the same helper, which pairs a content type with the keys of a record. Those
 * keys are the names by which pages link to each other, so they must match the link targets.
 */
import type { Template } from '../../model.ts';
import type { Dress } from '../dress.ts';
import { eventthemedetail, exhibitordetail, persondetail, sessiondetail } from './details.ts';
import { home } from './home.ts';
import { itemTemplates } from './items.ts';
import * as lists from './listPages.ts';
import { visualConfiguration } from './look.ts';
import { type Config, templatesOf } from './parts.ts';
import type { Subject } from './subject.ts';

/** By the names that the routes ask for. */
const pages: Record<string, (subject: Subject) => Config> = {
  home,
  allsessions: lists.allsessions,
  allspeakers: lists.allspeakers,
  allexhibitors: lists.allexhibitors,
  eventagenda: lists.eventagenda,
  agenda: lists.agenda,
  globalsearch: lists.globalsearch,
  alleventmessages: lists.alleventmessages,
  eventmessageswall: lists.eventmessageswall,
  allattendees: lists.allattendees,
  me: lists.me,
  contacts: lists.contacts,
  discussionthread: lists.discussionthread,
  userprofile: lists.userprofile,
  'partner-workspace': lists.partnerWorkspace,
  nouserlogged: lists.nouserlogged,
  sessiondetail,
  persondetail,
  exhibitordetail,
  eventthemedetail,
};

/**
 * Menus are required, but an event without practical or registration pages can leave those sets
 * out.
 */
interface Wardrobe extends Dress {
  menus: Record<string, Config>;
  contentPages?: Record<string, Config>;
  registrationPages?: Record<string, Config>;
}

export function eventTemplates(owner: string, subject: Subject, dress: Wardrobe): Template[] {
  // All templates of the list share this owner and the calendar value for day -30.
  const template = templatesOf(owner, subject.calendar.at(-30));
  // The default value makes an absent set add no templates; without it Object.entries would throw
  // on undefined. Each key becomes the `tinyUrl`.
  const all = (contentType: string, configs: Record<string, Config> = {}) =>
    Object.entries(configs).map(([tinyUrl, config]) => template('companion', contentType, tinyUrl, config));
  return [
    ...all('page', Object.fromEntries(Object.entries(pages).map(([name, draw]) => [name, draw(subject)]))),
    ...all('contentpage', dress.contentPages),
    ...all('registration', dress.registrationPages),
    ...all('template', itemTemplates),
    ...all('menu', dress.menus),
    ...all('config', {
      visualconfig: visualConfiguration(dress),
      trads: { labels: { en: {}, fr: {} } },
      webmaster: {
        share: {
          title: subject.title,
          description: subject.slogan,
          picture: subject.hero.url,
          type: 'website',
          useCurrentUrl: true,
        },
        metadata: {
          meta: {
            en: [{ name: 'author', content: 'Rive Neuve' }],
            fr: [{ name: 'author', content: 'Rive Neuve' }],
          },
        },
        microdata: { groups: [{ injectUrl: 'current', items: [{ target: 'name', field: 'event.title' }] }] },
      },
      'event-agenda': { days: [] },
    }),
  ];
}
