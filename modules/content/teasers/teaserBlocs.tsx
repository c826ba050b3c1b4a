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
  const readsUserData = props.template.properties?.onlyFavorites;
  const sessions = useTeaserItems(props, selectSessions, { readsUserData });
  return <EntityTeaser {...props} kind={teaserKinds.session} items={sessions} />;
}

export function BlocSpeakers(props: TeaserProps) {
  const speakers = useTeaserItems(props, selectSpeakers, { randomize: true });
  return <EntityTeaser {...props} kind={teaserKinds.speaker} items={speakers} />;
}

export function BlocExhibitors(props: TeaserProps<ExhibitorsProperties>) {
  const readsUserData = props.template.properties?.showFavorites;
  const exhibitors = useTeaserItems(props, selectExhibitors, { readsUserData, randomize: true });
  return <EntityTeaser {...props} kind={teaserKinds.exhibitor} items={exhibitors} />;
}
