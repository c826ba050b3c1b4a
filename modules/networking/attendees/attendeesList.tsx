/** The attendee directory, which is read from the server page by page. */
import { type ComponentType, useEffect, useMemo } from 'react';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { actionQueue, getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { ListFeature, ListFeatureProps, ListState } from '#app/lists/blocs/listFeature.ts';
import type { EntityListProperties } from '#app/lists/listTypes.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocCatalogEntry } from '#app/types/pages.ts';
import { NetworkingOptIn } from '../shared/NetworkingOptIn.tsx';
import { networkingUrls } from '../shared/networkingUrls.ts';
import { checkIfNetworkingAllowed } from '../shared/preferences/networkingPreferenceHelpers.ts';
import { getAttendeesQuery } from './attendeesQuery.ts';

type AttendeesBloc = BlocCatalogEntry<EntityListProperties, ListState<unknown>>;
type AttendeesProps = ListFeatureProps<EntityListProperties, unknown>;

const isConsentUnsent = () => getQueuedByType('allownetworking').length > 0;

/** The server lists nobody until it knows of the user's consent, which reaches it later, through the queue. */
function useReloadOnConsent(reload: () => void): void {
  useEffect(() => {
    let wasUnsent = isConsentUnsent();
    return actionQueue.queueCount$.subscribe(() => {
      if (wasUnsent && !isConsentUnsent()) reload();
      wasUnsent = isConsentUnsent();
    });
  }, [reload]);
}

const attendees: ListFeature = {
  entityname: 'Person',
  source: {
    async fetchPage({ event: { requestManagers }, properties, ...request }) {
      if (!requestManagers) throw new Error('No event is open');
      const query = getAttendeesQuery(request, properties.filters);
      const load = () => personApi.personDataSource(requestManagers).query(query);
      const wasUnsent = isConsentUnsent();
      const response = await load();
      // A list that is still loading ignores `reload`, so a consent that arrived meanwhile is handled here.
      const { page, totalCount } = wasUnsent && !isConsentUnsent() ? await load() : response;
      return { items: page, totalCount };
    },
  },
  defaultPageSize: 60,
  defaultAlign: 'left',
  defaultLayout: 'col2',
  itemClassName: 'attendee-item',
  listPath: 'attendees',
  itemPath: ({ id }) => `attendee/${id}`,
  urlMode: 'keepOthers',
  useListProps(_props, { reload }) {
    useReloadOnConsent(reload);
    return {};
  },
};

/** The server only searches by text, so filter widgets would do nothing. */
function withoutWidgets(template: AttendeesProps['template']): AttendeesProps['template'] {
  const { properties } = template;
  if (!properties?.filters?.searchablefields) return template;
  return {
    ...template,
    properties: { ...properties, filters: { ...properties.filters, searchablefields: [] } },
  };
}

/** Some platforms list nobody, or only the user, for a person who has not joined the networking. */
function mayJoinInstead({ event, user, blocState }: AttendeesProps): boolean {
  if (!blocState || blocState.loading || blocState.hasFailed) return false;
  const person = user.currentUser?.detail;
  const { totalCount, items } = blocState;
  const isAlone = totalCount === 1 && items?.some(({ id }) => sameId(String(id), person?.id));
  if (totalCount && !isAlone) return false;
  const isEligible = checkIfNetworkingAllowed(event.detail?.configuration?.networking, person, false);
  return isEligible && person?.allowNetworking !== true && !blocState.filters?.searchtext;
}

const orOffer =
  (View: ComponentType<AttendeesProps>, Fallback?: ComponentType<AttendeesProps>) =>
  (props: AttendeesProps) => {
    const template = useMemo(() => withoutWidgets(props.template), [props.template]);
    if (mayJoinInstead(props)) return Fallback && <Fallback {...props} />;
    return <View {...props} template={template} />;
  };

const OptInBloc = (props: AttendeesProps) => (
  <DynamicBloc {...props}>
    <NetworkingOptIn
      className="tutorial"
      hasTitle
      nextUrl={networkingUrls.myprofile(props.event, props.urlservice)}
    />
  </DynamicBloc>
);

/** Makes the directory's bloc with the list factory of either generation. */
export function createAttendeesBloc(createList: (feature: ListFeature) => AttendeesBloc): AttendeesBloc {
  const { component, headerComponent, ...entry } = createList(attendees);
  return {
    ...entry,
    component: orOffer(component, OptInBloc),
    ...(headerComponent && { headerComponent: orOffer(headerComponent) }),
  };
}
