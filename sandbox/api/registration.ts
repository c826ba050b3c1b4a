/** Registrations to the event itself. */
import { randomUUID } from 'node:crypto';
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../routes.ts';
import type { EventStore } from '../store.ts';
import { withStoredFiles } from './files.ts';
import { spendToken } from './recaptcha.ts';
import { cancelRegistrations, setRegistration } from './sessions.ts';
import { isSameMail, nameOf, ownId, personWithMail } from './views.ts';

/** Stored instead of an account id for people who are not signed in, because each session gets a new account. */
const visitor = 'visitor';

/** Stores the fields of a registration form, except those that only the platform may set, and books its sessions. */
function savePerson(call: ApiCall, person: Entity): Entity {
  const {
    id,
    kinds,
    isRegistered,
    badgeId,
    exhibitorAccounts,
    sessions,
    sessionsToRegister,
    captcha,
    ...changes
  } = call.fields;
  const { event } = call;
  const me = event.put('person', { ...person, ...withStoredFiles(call, changes, person) });
  for (const sessionId of Array.isArray(sessionsToRegister) ? sessionsToRegister : []) {
    const session = event.get('session', String(sessionId));
    if (session) setRegistration({ event, me }, 'Active', session);
  }
  return me;
}

/** The real platform invites a new person by e-mail. Here they appear first on the login page. */
function openAccount({ platform }: ApiCall, person: Entity): void {
  const { id, mail } = person;
  if (platform.accounts.some(({ personId }) => personId === id)) return;
  platform.accounts.unshift({
    personId: id,
    login: String(mail),
    password: randomUUID(),
    name: nameOf(person) || String(mail),
    role: 'Just registered',
  });
}

function register(call: ApiCall) {
  const { event, platform, fields } = call;
  const { mail, kinds } = fields;
  if (typeof mail !== 'string' || !mail) throw new ApiError(400, 'A registration needs an e-mail address.');
  spendToken(call);
  const known = personWithMail(event, mail);
  if (known?.isRegistered) return { error: 'alreadyexists' };
  const id =
    known?.id ?? platform.accounts.find(({ login }) => isSameMail(login, mail))?.personId ?? randomUUID();
  const person = savePerson(call, {
    allowNetworking: null,
    ...known,
    id,
    badgeId: known?.badgeId ?? randomUUID(),
    registeredBy: call.caller.anonymous ? visitor : call.caller.accountId,
    isRegistered: true,
    kinds: Array.isArray(kinds) && kinds.length > 0 ? kinds : ['attendee'],
  });
  openAccount(call, person);
  return { id };
}

/**
 * Updates a person whom the caller has registered. A visitor may have a new session or have logged in since, so the
 * person's id, which only the response to the registration contains, authorises the update. The response returns no
 * other data, in case the id was guessed.
 */
function correct(call: ApiCall) {
  const person = call.event.get('person', call.params.personId);
  if (!person || ![visitor, call.caller.accountId].includes(String(person.registeredBy)))
    throw new ApiError(403, 'Only the one who has registered a person may change them.');
  spendToken(call);
  return { id: savePerson(call, person).id };
}

function unregister(event: EventStore, me: Entity | undefined) {
  if (!me?.isRegistered) return { unregistered: false };
  cancelRegistrations({ event, me });
  event.put('person', { id: me.id, isRegistered: false });
  return { unregistered: true };
}

const badgeOwner = ({ event, params }: ApiCall) =>
  event.all('person').find(({ badgeId }) => badgeId === params.badgeId);

export const routes: FeatureRoutes = {
  event: {
    'POST registered/front': register,
    'POST registered/:personId': correct,
    'POST person/front/me': (call) => savePerson(call, call.me),
    'POST registered/front/unregister/:personId': (call) =>
      unregister(call.event, call.event.get('person', ownId(call))),
    'POST registered/front/unregisterbybadgeid/:badgeId': (call) => unregister(call.event, badgeOwner(call)),
    'POST registered/front/unsuscribenotifications/:badgeId': (call) => {
      const person = badgeOwner(call);
      const notificationPreferences = { allowNotifications: false, allowMailAlerts: false };
      if (person) call.event.put('person', { id: person.id, notificationPreferences });
      return { unsuscribed: Boolean(person) };
    },
  },
};
