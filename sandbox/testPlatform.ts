/*
 * Builds a small, fixed data set in memory, linked by ids, that a test can start from without a
 * database. The exported ids and tenant names let a test refer to the same records that the data
 * set holds. Accounts, persons, sessions, the theme and the exhibitor refer to each other only
 * through these ids, so a changed id has to change wherever it is used. Two small factories fill
 * in the fields that accounts or persons share, and the exported function puts everything together
 * anew on each call.
 */
import type { Platform } from './model.ts';

/** The smallest content on which the servers can be tested: two tenants with an event each, and three people. */

const id = (number: number): string => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;

/**
 * Each number is padded to the twelve digits of the last group, so id(10) ends in 000000000010 and
 * keeps the shape of a UUID. The numbers are grouped by kind with gaps between the groups. 21 is
 * taken too, by the exhibitor account below, so a new entry must not use it.
 */
export const ids = {
  customer: id(1),
  event: id(2),
  otherEvent: id(3),
  website: id(4),
  ada: id(10),
  bo: id(11),
  cy: id(12),
  exhibitor: id(20),
  talk: id(30),
  workshop: id(31),
  theme: id(40),
};

/**
 * The keys follow the two events. The first tenant is also the one that the website names as its
 * authTenantId, although that website lists the events of both tenants.
 */
export const tenants = { event: 'tenant-one', other: 'tenant-two' };

/**
 * `more` is spread last, so it can add a field, as Bo's badgeId does, or replace one of the
 * defaults.
 */
const person = (personId: string, firstname: string, more = {}) => ({
  id: personId,
  firstname,
  lastname: 'Test',
  company: 'Acme',
  kinds: ['attendee'],
  isRegistered: true,
  allowNetworking: true,
  ...more,
});

/**
 * The login is built from the lower-cased first name, so two accounts with the same name would get
 * the same login. `personId` ties the account to a person record where an event has one.
 */
const account = (personId: string, name: string) => ({
  personId,
  login: `${name.toLowerCase()}@example.com`,
  password: 'secret',
  name: `${name} Test`,
  role: 'Attendee',
});

/**
 * Every call creates new objects, so a test may change what it gets without affecting the next
 * call. Cy has an account but no person record in either event, which gives a login that is no
 * participant. The second event has no entities, title or dates, so code that reads it meets
 * absent fields.
 */
export function testPlatform(): Platform {
  // Both sessions hold this same object, so they run at the same time, and changing the slot
  // through one of them changes it for the other. It lies within the first event, which runs from
  // 09:00 that day to 18:00 on the next.
  const slot = { startDate: '2030-05-01T10:00:00', endDate: '2030-05-01T11:00:00' };
  // Spread into the details of both events. The copy is shallow, so the two events share one
  // `configuration` object within a call.
  const common = { customerId: ids.customer, configuration: {}, validFrom: '2020-01-01T00:00:00' };
  return {
    customerId: ids.customer,
    tenants: [tenants.event, tenants.other],
    accounts: [account(ids.ada, 'Ada'), account(ids.bo, 'Bo'), account(ids.cy, 'Cy')],
    media: new Map([
      ['logo.svg', { type: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg"/>' }],
    ]),
    websites: [
      {
        record: { id: ids.website, customerId: ids.customer, authTenantId: tenants.event },
        templates: [],
        eventIds: [ids.event, ids.otherEvent],
      },
    ],
    events: [
      {
        detail: {
          ...common,
          id: ids.event,
          tinyUrl: 'demo',
          tenantId: tenants.event,
          title: { en: 'Test event' },
          startDate: '2030-05-01T09:00:00',
          endDate: '2030-05-02T18:00:00',
        },
        entities: {
          session: [
            { id: ids.talk, title: { en: 'Talk' }, timeslots: [slot], eventThemes: [{ id: ids.theme }] },
            { id: ids.workshop, title: { en: 'Workshop' }, timeslots: [slot], quota: 1, registered: 0 },
          ],
          eventtheme: [{ id: ids.theme, title: { en: 'Theme' }, sessions: [{ id: ids.talk }] }],
          person: [person(ids.ada, 'Ada'), person(ids.bo, 'Bo', { badgeId: 'BO-1' })],
          exhibitor: [{ id: ids.exhibitor, name: 'Stand' }],
          'exhibitor/account': [
            { id: id(21), exhibitorId: ids.exhibitor, personId: ids.ada, roles: ['ADMIN'] },
          ],
        },
        templates: [],
        fieldTemplates: { Person: { fields: [{ key: 'firstname' }] } },
      },
      {
        detail: { ...common, id: ids.otherEvent, tinyUrl: 'other', tenantId: tenants.other },
        entities: {},
        templates: [],
        fieldTemplates: {},
      },
    ],
  };
}
