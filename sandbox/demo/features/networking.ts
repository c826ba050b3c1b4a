/** Attendees, contact requests, recommendations and notifications. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { contactRequests, notifications } from '../networking/contactRecords.ts';
import {
  attendeesEntry,
  exhibitorTeam,
  myEventEntry,
  myEventPage,
  networkingPages,
  olderEntries,
  peopleToMeet,
  preparationPage,
} from '../networking/networkingPages.ts';
import { contactitem, personitem, upcomingitem } from '../networking/personTemplates.ts';
import { generatePeople, noe } from '../people.ts';
import { type Node, node } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Supplies the networking side of both events: settings, person templates, attendee pages and the
 * records behind them. What the events share sits in one function, while the main and second
 * functions add pages, actions and generated people of their own. People are generated with a
 * count per event, and the second event reuses its generated guests as the basis of its contact
 * requests. The keys of this object serve as domain keys, and its labels are shown for them.
 */
const waysOfWorking = {
  funding: bag('Funding', 'Financements'),
  recruiting: bag('Recruiting', 'Recrutement'),
  research: bag('Research partnerships', 'Partenariats de recherche'),
  visits: bag('Study visits', 'Visites d’étude'),
};

/**
 * The French job titles double as the stored values of the Profession field, so renaming a key
 * also means changing the people who carry it. Each label gives English first, then French.
 */
const jobTitles = {
  Urbaniste: bag('Urban planner', 'Urbaniste'),
  Architecte: bag('Architect', 'Architecte'),
  Paysagiste: bag('Landscape architect', 'Paysagiste'),
  Géographe: bag('Geographer', 'Géographe'),
};

/**
 * A function rather than a constant because the events differ: the main event passes true and the
 * second passes false.
 */
const personActions = (showActionsInFooter: boolean): Node =>
  node('EntityActions', 'detail-actions', { properties: { showActionsInFooter } });

/**
 * The node depends on user.allowNetworking, the same flag that moreAttendees sets to false on
 * every tenth person.
 */
const interests = node('PersonPreferences', 'detail-actions', {
  showIf: ['user.allowNetworking'],
  title: bag('Interests', 'Centres d’intérêt'),
});

/** Every tenth of them has not consented, and is in no list. */
const moreAttendees = ({ media }: DemoEvent, count: number) =>
  generatePeople('attendee', count, media, 200).map((person, index) =>
    index % 10 === 9 ? { ...person, allowNetworking: false } : person,
  );

export const feature: DemoFeature = {
  // The category lists its domains with Object.keys and the domain list uses Object.entries on the
  // same object, so a new way of working appears in both without further edits.
  both: () => ({
    itemTemplates: { personitem, contactitem, upcomingitem },
    blocs: { exhibitordetail: [[5, exhibitorTeam]] },
    detailNodes: { persondetail: [[20, interests]] },
    menuEntries: { mainmenu: [[45, attendeesEntry]] },
    configuration: {
      networking: {
        hasNetworking: true,
        useOnboarding: true,
        allowedPersonKinds: ['attendee', 'speaker', 'exhibitor', 'organiser'],
        dontRequireContactRequest: false,
      },
      networkingDomains: {
        categories: [
          {
            key: 'working',
            labels: bag('Working together', 'Travailler ensemble'),
            domains: Object.keys(waysOfWorking),
          },
        ],
        domains: Object.entries(waysOfWorking).map(([key, labels]) => ({ key, labels })),
      },
    },
    fields: {
      Person: [defineField('function', 'selectlist', bag('Profession', 'Métier'), { values: jobTitles })],
    },
  }),
  // The 70 generated people are added as records, but the contact requests are drawn from
  // event.attendees, not from them. With one in ten withheld, indexes 9, 19 and so on up to 69,
  // seven of the 70 do not allow networking.
  main: (event) => ({
    pages: networkingPages('attendeeslist', 60),
    blocs: { home: [[45, peopleToMeet]] },
    detailNodes: { persondetail: [[10, personActions(true)]] },
    entities: {
      person: moreAttendees(event, 70),
      contactrequest: contactRequests(event, event.attendees),
      notification: notifications(event),
    },
  }),
  second: (event) => {
    // Kept in a constant because the person records and the contact requests must speak of the
    // same 30 people. Three of them, at indexes 9, 19 and 29, do not allow networking.
    const guests = moreAttendees(event, 30);
    return {
      pages: networkingPages('allattendees', 12),
      contentPages: { 'my-event': myEventPage, 'before-you-come': preparationPage },
      detailNodes: { persondetail: [[10, personActions(false)]] },
      menuEntries: {
        personal: [
          [10, myEventEntry],
          [60, ...olderEntries],
        ],
      },
      entities: {
        person: guests,
        // Six sections of interests are a list; the fair's seven are tags.
        eventtheme: event.themes.slice(5).map(({ id }) => ({ id, showInNetworking: false })),
        contactrequest: contactRequests(event, guests, [noe]),
      },
    };
  },
};
