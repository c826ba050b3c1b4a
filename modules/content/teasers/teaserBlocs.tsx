/*
 * Each of these blocs follows the same path: useTeaserItems selects, orders and caps the records,
 * then EntityTeaser draws them in the style of one entry of teaserKinds. The session bloc also
 * hands its list on through blocState. Speakers and exhibitors come in random order unless a sort
 * names a property.
 */
import { EntityTeaser } from './EntityTeaser.tsx';
import {
  type ExhibitorsProperties,
  type SessionsProperties,
  selectExhibitors,
  selectSessions,
  selectSpeakers,
} from './selections.ts';
import { teaserKinds } from './teaserKinds.ts';
import type { TeaserProps } from './teaserTypes.ts';
import { useTeaserItems } from './useTeaserItems.ts';

export function BlocComingSessions(props: TeaserProps<SessionsProperties>) {
  const { blocState } = props;
  const { onlyFavorites, maxItems } = props.template.properties ?? {};
  const sessions = useTeaserItems(props, selectSessions, { readsUserData: onlyFavorites });
  // A link to add sessions to a calendar saves those of the bloc, but all of the event's where this is only a preview.
  const isPreview = !onlyFavorites && maxItems && sessions && sessions.length >= maxItems;
  // With maxItems 3 and three sessions shown, items is undefined; with two, the list is complete
  // and is passed on. Favorites are passed even when capped.
  const state = blocState && { ...blocState, items: isPreview ? undefined : sessions };
  return <EntityTeaser {...props} blocState={state} kind={teaserKinds.session} items={sessions} />;
}

export function BlocSpeakers(props: TeaserProps) {
  const speakers = useTeaserItems(props, selectSpeakers, { randomize: true });
  return <EntityTeaser {...props} kind={teaserKinds.speaker} items={speakers} />;
}

export function BlocExhibitors(props: TeaserProps<ExhibitorsProperties>) {
  const { blocState } = props;
  const readsUserData = props.template.properties?.showFavorites;
  const exhibitors = useTeaserItems(props, selectExhibitors, { readsUserData, randomize: true });
  // This return has to stay below the hook, because React needs the same hooks in each render.
  if (blocState && !blocState.itemtemplate) return <div className="empty" />;
  return <EntityTeaser {...props} kind={teaserKinds.exhibitor} items={exhibitors} />;
}
