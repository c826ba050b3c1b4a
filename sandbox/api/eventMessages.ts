/*
 * Handles the posting of a message to an event's feed.
 */
import { ApiError, type FeatureRoutes } from '../routes.ts';
import { localDateText } from '../store.ts';
import { withStoredFiles } from './files.ts';

interface MessagesConfiguration {
  companion?: { eventMessages?: { allowAnonymous?: boolean } };
}

export const routes: FeatureRoutes = {
  event: {
    // The sandbox has no moderator: a message is published at once.
    'POST eventmessage/front': (call) => {
      const { event, caller, fields } = call;
      const { companion } = (event.detail.configuration ?? {}) as MessagesConfiguration;
      // The author is dropped only if the caller is anonymous and the event allows it.
      const personId = caller.anonymous && companion?.eventMessages?.allowAnonymous ? null : call.me.id;
      if (!fields.text && !fields.picture) throw new ApiError(400, 'A message needs a text or a picture.');
      // The fixed fields come after the client's, so a request can't choose its own id, author,
      // status, date or number of likes.
      return event.put('eventmessage', {
        ...withStoredFiles(call, fields),
        id: undefined,
        personId,
        status: 'Published',
        messageDate: localDateText(),
        likes: 0,
      });
    },
  },
};
