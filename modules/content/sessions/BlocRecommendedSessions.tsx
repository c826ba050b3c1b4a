/*
 * Asks the platform for the ids of recommended sessions, finds those sessions in the event's data
 * and shows them as a teaser. `useAsync` keeps the ids, and `select` turns them into records for
 * `useTeaserItems`. As long as there are no sessions to show, an empty element takes the teaser's
 * place.
 */
import { useCallback } from 'react';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { toStubs } from '../shared/relations.ts';
import { getSessionsByIds } from '../shared/sessionHelpers.ts';
import { EntityTeaser } from '../teasers/EntityTeaser.tsx';
import { teaserKinds } from '../teasers/teaserKinds.ts';
import type { TeaserProps } from '../teasers/teaserTypes.ts';
import { type SelectionInputs, useTeaserItems } from '../teasers/useTeaserItems.ts';

async function fetchRecommendedIds(requestManagers: RequestManagers, sessionId: string): Promise<string[]> {
  const response = await sessionApi.recommendedSessions(requestManagers, sessionId);
  // Accepts a bare array or an object with `recommended`. Entries may spell the key `Id` or `id`,
  // and `flatMap` drops those with neither: `[{ Id: 'a' }, {}, { id: 'b' }]` gives `['a', 'b']`.
  const recommended = Array.isArray(response) ? response : response?.recommended;
  return recommended?.flatMap((entry) => entry?.Id ?? entry?.id ?? []) ?? [];
}

const onError = (error: unknown) => getLogger('UI').warn('error getting recommended sessions', error);

/** The sessions that the platform recommends with the page's session. Asks once each time the page is shown. */
export function BlocRecommendedSessions(props: TeaserProps) {
  const { requestManagers } = props.event;
  const { entityKind, entity, entityid } = props.page.context;
  // No request goes out for another kind of page, or while the page has no entity.
  const sessionId = entityKind?.toLowerCase() === 'session' && entity ? entityid : undefined;
  const { value: ids } = useAsync(
    async () => (requestManagers && sessionId ? fetchRecommendedIds(requestManagers, sessionId) : []),
    [requestManagers, sessionId],
    { onError },
  );
  // Keeps its identity until the ids change; before the answer it selects from an empty list.
  const select = useCallback(
    ({ i18n, user, data }: SelectionInputs) => getSessionsByIds(i18n, user, toStubs(ids ?? []), data),
    [ids],
  );
  const sessions = useTeaserItems(props, select);
  if (!sessions?.length) return <div className="empty" />;
  return (
    <EntityTeaser {...props} className="bloc-teasersessions" kind={teaserKinds.session} items={sessions} />
  );
}
