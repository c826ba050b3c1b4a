/** The form that an exhibitor's staff fill in for each lead. */
import type { EntityFields } from '../../model.ts';
import { ApiError, type FeatureRoutes, type Routes } from '../../routes.ts';
import { staffAccount } from './access.ts';

/**
 * Names the stored collection as well as the end of both routes, so a change here moves the two
 * together.
 */
const scanTemplate = 'exhibitorscantemplate';

const frontRoutes: Routes = {
  [`GET exhibitor/:eventId/:exhibitorId/${scanTemplate}`]: (call) => {
    staffAccount(call, call.params.exhibitorId ?? '');
    const own = call.event.get(scanTemplate, call.params.exhibitorId)?.template;
    const template = own ?? call.event.fieldTemplates.ExhibitorScan ?? { fields: [] };
    // Strict mode answers with the bare list of fields, otherwise with the object around it.
    return { template: call.strict ? (template as EntityFields).fields : template };
  },
  [`POST exhibitor/:eventId/:exhibitorId/${scanTemplate}`]: (call) => {
    staffAccount(call, call.params.exhibitorId ?? '', ['ADMIN']);
    if (!Array.isArray(call.fields.fields)) throw new ApiError(400, 'A lead form needs its list of fields.');
    // The whole request object is stored, so the saved template has its list under "fields", where
    // the route above reads it.
    return call.event.put(scanTemplate, { id: call.params.exhibitorId, template: call.fields });
  },
};

export const routes: FeatureRoutes = { front: frontRoutes };
