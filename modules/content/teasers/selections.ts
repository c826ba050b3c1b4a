/*
 * Chooses the records for the session, speaker and exhibitor teasers from the event's data, the
 * user and the page's context. Each selector tests its sources in a fixed order and returns at the
 * first that applies, so moving a test changes what a teaser shows. Without a favourites setting,
 * a whitelist or a related entity, it falls back to the general list.
 */
import { idKey } from '#app/helpers/records/ids.ts';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { DateText, EventTheme, Exhibitor, Session, Speaker } from '#app/types/records.ts';
import {
  getAffiliated,
  getExhibitorsByIds,
  getHomeExhibitors,
  getThemeExhibitors,
} from '../shared/exhibitorsData.ts';
import { getRegisteredSessionIds } from '../shared/registrations.ts';
import { refersTo, resolveStubs, toStubs } from '../shared/relations.ts';
import { getComingSessions, isAllowed } from '../shared/sessionHelpers.ts';
import {
  getEventThemeSpeakers,
  getHomeSpeakers,
  getSessionSpeakers,
  getSpeakersByIds,
} from '../shared/speakersData.ts';
import type { SelectionInputs } from './useTeaserItems.ts';

/** What each teaser shows: the user's favourites, else its whitelist, else what relates to the page's entity. */

interface Entities {
  Session: Session;
  Speaker: Speaker;
  /**
   * A person's page holds a record of the same type as a speaker's, so both lead to sessions in
   * the same way.
   */
  Person: Speaker;
  Exhibitor: Exhibitor;
  EventTheme: EventTheme;
}

/** The page's entity under the name of its kind. */
const pageEntity = ({ entityKind, entity }: PageEntityContext): Partial<Entities> =>
  entityKind && entity ? { [entityKind]: entity } : {};

export interface SessionsProperties {
  /** Keeps the sessions that are over. */
  showAllSessions?: boolean;
  /** Stands in for the current time. */
  showOnlyComingSessionsTest?: DateText;
  onlyFavorites?: boolean;
}

function candidateSessions({
  data,
  properties: { whitelist },
  context,
}: SelectionInputs): readonly Session[] {
  // At most one of these is set, because `pageEntity` fills a single key.
  const { EventTheme: theme, Speaker: speaker, Exhibitor: exhibitor, Person: person } = pageEntity(context);
  const all = data.sessions.data;
  // An empty whitelist counts as none, so it does not empty the teaser.
  if (whitelist?.length) return resolveStubs(toStubs(whitelist), data.sessions);
  if (theme) return all.filter(({ eventThemes }) => refersTo(eventThemes, theme.id));
  // The kind is tested as well as the entity: a `Person` page without a record gives an empty list
  // here instead of falling through to all sessions.
  if (speaker || context.entityKind === 'Person')
    return resolveStubs((speaker ?? person)?.sessions, data.sessions);
  if (exhibitor) return all.filter(({ exhibitors }) => refersTo(exhibitors, exhibitor.id));
  return all;
}

export function selectSessions(inputs: SelectionInputs<SessionsProperties>): Session[] {
  const { data, user, i18n } = inputs;
  const { onlyFavorites, showAllSessions, showOnlyComingSessionsTest } = inputs.properties;
  // Whitelisted sessions pass through here too, so restricted ones are still dropped, and the
  // result is in date order rather than the whitelist's.
  if (!onlyFavorites) {
    return getComingSessions(
      i18n,
      user,
      candidateSessions(inputs),
      showAllSessions,
      showOnlyComingSessionsTest,
      data.eventDetail.data[0]?.timeZone,
    );
  }
  // A visitor has no favourites and gets the unrestricted sessions instead, including those that
  // are over.
  if (!user.currentUser) return data.sessions.data.filter((session) => isAllowed(session, undefined));
  const registered = getRegisteredSessionIds(user.currentUser);
  // Registered sessions keep the collection's order, and neither the audience nor the end time is
  // checked. `idKey` brings the id into the form that the set holds.
  return data.sessions.data.filter(({ id }) => registered.has(idKey(id)));
}

export function selectSpeakers({ data, properties: { whitelist }, context }: SelectionInputs): Speaker[] {
  const { Session: session, EventTheme: theme } = pageEntity(context);
  // Unlike sessions, whitelisted speakers keep the whitelist's order.
  if (whitelist?.length) return getSpeakersByIds(toStubs(whitelist), data);
  if (session) return getSessionSpeakers(session, data);
  if (theme) return getEventThemeSpeakers(theme, data);
  return getHomeSpeakers(data);
}

export interface ExhibitorsProperties {
  showFavorites?: boolean;
  /** On an exhibitor's page: also show its parent, and its parent's other affiliates. */
  grabParent?: boolean;
  grabBrothers?: boolean;
}

export function selectExhibitors({
  data,
  user,
  properties,
  context,
}: SelectionInputs<ExhibitorsProperties>): Exhibitor[] {
  const { showFavorites, whitelist, grabParent, grabBrothers } = properties;
  const { EventTheme: theme, Session: session, Exhibitor: exhibitor } = pageEntity(context);
  // Favourites win over the whitelist, even when there are none. Without a signed-in user the id
  // list is empty; there is no fallback as there is for sessions.
  if (showFavorites) {
    const favorites = user.currentUser?.data.favoriteExhibitors.data ?? [];
    // A favourite can be stored with another status, so the record alone does not count.
    const ids = favorites.filter(({ status }) => status === 'Active').map(({ exhibitorId }) => exhibitorId);
    return getExhibitorsByIds(toStubs(ids), data);
  }
  if (whitelist?.length) return getExhibitorsByIds(toStubs(whitelist), data);
  if (theme) return getThemeExhibitors(theme.id, data);
  if (session) return getExhibitorsByIds(session.exhibitors, data);
  if (exhibitor) return getAffiliated(exhibitor, grabParent, grabBrothers, data);
  return getHomeExhibitors(data);
}
