/** The URLs of the networking screens: in the personal space if the event has one, else on the older pages. */
import { getEventPage } from '#app/data/storage/templateGetters.ts';
import type { UrlService } from '#app/types/pages.ts';
import type { EventState } from '#app/types/state.ts';

type Paths = [newer: string, older: string];

/**
 * Takes the pair of paths and returns the function that callers use. The choice is made at each
 * call from the event's current data, so a link built after the `me` page arrives uses the newer
 * path. For thread t1 that is `me/messages?discussion=t1`, else `chat?discussion=t1`.
 */
const pageUrl =
  <Id extends [id?: string] = []>(getPaths: (...id: Id) => Paths) =>
  (event: Pick<EventState, 'data'>, urlservice: Pick<UrlService, 'pageUrl'>, ...id: Id): string => {
    const [newer, older] = getPaths(...id);
    return urlservice.pageUrl(getEventPage(event.data, 'me') ? newer : older);
  };

/**
 * Where both paths of an entry are equal, the personal space makes no difference.
 */
export const networkingUrls = {
  recommandations: pageUrl(() => ['me/networking', 'contacts']),
  invitations: pageUrl((personId: string) => ['me/networking/invitations', `contacts?from=${personId}`]),
  messages: pageUrl(() => ['me/messages', 'chat']),
  discussion: pageUrl((threadId: string) => [
    `me/messages?discussion=${threadId}`,
    `chat?discussion=${threadId}`,
  ]),
  myagenda: pageUrl(() => ['me/agenda', 'myagenda']),
  myexhibitors: pageUrl(() => ['me/agenda/exhibitors', 'myagenda']),
  myprofile: pageUrl(() => ['me', 'myprofile']),
  personDetail: pageUrl((personId: string) => [`attendee/${personId}`, `attendee/${personId}`]),
};
