import { ApiError, type FeatureRoutes } from '../routes.ts';

export const routes: FeatureRoutes = {
  event: {
    'GET livesessions/front/:id/status': ({ event, params }) => {
      const live = event.get('livesession', params.id);
      if (!live) throw new ApiError(404, `There is no live session "${params.id}".`);
      return live;
    },
  },
};
