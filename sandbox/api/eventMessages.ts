import { ApiError, type FeatureRoutes } from '../routes.ts';
import { localDateText } from '../store.ts';

export const routes: FeatureRoutes = {
  event: {
    'POST eventmessage/front': ({ event, me, fields }) => {
      if (!fields.text && !fields.picture) throw new ApiError(400, 'A message needs a text or a picture.');
      return event.put('eventmessage', {
        ...fields,
        id: undefined,
        personId: me.id,
        status: 'Published',
        messageDate: localDateText(),
        likes: 0,
      });
    },
  },
};
