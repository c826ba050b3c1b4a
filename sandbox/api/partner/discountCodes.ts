/** An exhibitor's discount codes. Each record holds the orders that were placed with it. */

import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import { found } from '../contributions.ts';
import { ofExhibitor } from './records.ts';

const codesOf = (call: ApiCall) => ofExhibitor(call, 'partnerdiscountcode');

export const routes: FeatureRoutes = {
  event: {
    'GET partner/:exhibitorId/front/discountcodes': (call) =>
      codesOf(call).map(({ id, code, used, quota }) => ({ id, code, used, quota })),
    'GET partner/:exhibitorId/front/:codeId/invitations': (call) =>
      found(
        codesOf(call).find(({ id }) => id === call.params.codeId),
        'discount code',
      ).orders,
  },
};
