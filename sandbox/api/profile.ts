import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { withStoredFiles } from './files.ts';
import { accountsOf } from './views.ts';

/** The signed-in user's own record, settings and devices. */

const textFields = ['firstname', 'lastname', 'company', 'jobTitle', 'mail'];

const saveOwnProperty =
  (name: string) =>
  ({ event, me, fields }: ApiCall) =>
    event.put('person', { ...me, [name]: fields });

const eventRoutes: Routes = {
  'GET person/front/me': ({ event, me }) => ({ ...me, exhibitorAccounts: accountsOf(event, me.id) }),
  'POST person/front/me/details': (call) => {
    const { event, me, fields } = call;
    const { kinds, isRegistered, badgeId, exhibitorAccounts, ...changes } = fields;
    const notText = textFields.find((name) => typeof (changes[name] ?? '') !== 'string');
    if (notText) throw new ApiError(400, `${notText} must be a text.`);
    return event.put('person', { ...me, ...withStoredFiles(call, changes, me), id: me.id });
  },
  'POST person/front/me/preferences': saveOwnProperty('preferences'),
  'POST person/front/me/notification-preferences': saveOwnProperty('notificationPreferences'),
  'POST person/front/me/allownetworking': ({ event, me, fields }) => {
    if (typeof fields.allowNetworking !== 'boolean')
      throw new ApiError(400, 'allowNetworking must be true or false.');
    return event.put('person', { ...me, allowNetworking: fields.allowNetworking });
  },
  'POST person/front/me/device': ({ event, me, fields }) =>
    event.put('device', { ...fields, id: String(fields.deviceId ?? '') || undefined, personId: me.id }),
};

export const routes: FeatureRoutes = { event: eventRoutes };
