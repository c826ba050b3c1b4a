/** An exhibitor's discount codes. Each record holds the orders that were placed with it. */
import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import { found } from '../contributions.ts';
import { workspaceMember } from './access.ts';

function codesOf(call: ApiCall) {
  const { exhibitorId } = workspaceMember(call);
  return call.event.all('partnerdiscountcode').filter((code) => code.exhibitorId === exhibitorId);
}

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
