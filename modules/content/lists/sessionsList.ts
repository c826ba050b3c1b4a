/*
 * Describes the sessions list for both generations of list blocs, and builds the page class for
 * all sessions. Both lists start from `selectSessions`; the newer one can then narrow the result
 * to coming sessions.
 */
import type { ListFeature, ListInputs } from '#app/lists/blocs/listFeature.ts';
import type { EntityListProperties } from '#app/lists/listTypes.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { twoColumns } from '../shared/itemLayouts.ts';
import { filterSessions, getComingSessions } from '../shared/sessionHelpers.ts';
import { selectWith } from './selectWith.ts';

interface SessionsListProperties extends EntityListProperties {
  showOnlyComingSessions?: boolean;
  /** A date to use instead of the current time. */
  showOnlyComingSessionsTest?: string;
}

const selectSessions = selectWith(filterSessions);

/**
 * Filters first, then drops what is past if the property asks for it. The event's time zone goes
 * along for the comparison with the current time or the test date.
 */
function selectComingSessions(inputs: ListInputs<SessionsListProperties>) {
  const { i18n, user, event, properties } = inputs;
  const sessions = selectSessions(inputs);
  return properties.showOnlyComingSessions
    ? getComingSessions(
        i18n,
        user,
        sessions,
        false,
        properties.showOnlyComingSessionsTest,
        event.detail?.timeZone,
      )
    : sessions;
}

export const sessionsList: ListFeature<SessionsListProperties> = {
  entityname: 'Session',
  source: { select: selectComingSessions },
  defaultPageSize: 60,
  defaultAlign: 'left',
  defaultLayout: twoColumns,
  itemClassName: 'session-item',
  unstyledClassName: 'defaultsessionitem',
  listPath: 'sessions',
  itemPath: ({ id }) => `session/${id}`,
};

/**
 * Goes back to the plain selection, so `showOnlyComingSessions` has no effect in this list.
 */
export const olderSessionsList: ListFeature = {
  ...sessionsList,
  source: { select: selectSessions },
  urlMode: 'keepOthers',
};

export const AllSessionsPage = getPageClass('allsessions', 'allsessionspage', { entitykind: 'Session' });
