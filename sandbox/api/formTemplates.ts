import { ApiError, type FeatureRoutes } from '../routes.ts';

/** Form templates are records of the kind "entityformtemplate": `{id, template}`. All of them are published. */
export const routes: FeatureRoutes = {
  event: {
    'GET entityformtemplate/front/:id/published': ({ event, params }) => {
      const record = event.get('entityformtemplate', params.id);
      if (!record) throw new ApiError(404, `There is no published form template "${params.id}".`);
      return record;
    },
  },
};
