import { useEffect, useMemo, useState } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { useRouter } from '#app/components/router.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getEventPage, getVisualConfiguration, getWebmaster } from '#app/data/storage/templateGetters.ts';
import { useAppSelector, useAppStore } from '#app/helpers/storeHooks.ts';
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { PersonSource } from './findPerson.ts';
import { PersonDetailContext } from './PersonDetailContext.ts';
import { PersonDetailPageContent } from './PersonDetailPage.tsx';

const pagename = 'persondetailmodal';
const pageId = `companion.page.${pagename}`;

// The modal has no route.
const location: RouteLocation = { pathname: '', search: '', hash: '' };
const match: RouteMatch = { params: {}, path: '', url: '', isExact: false };

export interface PersonDetailModalProps extends PersonSource, Pick<DismissProps, 'onCompleted'> {
  /** Extra data for the blocs' data context. */
  customcontext?: unknown;
}

/** Shows a person's page in a modal. */
export function PersonDetailModal({
  onCompleted,
  customcontext,
  personProvider,
  ...first
}: PersonDetailModalProps) {
  const [{ personid, navigateToNextOnContact = false }, setShown] = useState<PersonSource>(first);
  const [visualstate, setVisualState] = useState<string[]>([]);
  const data = useAppSelector(({ event }) => event.data);
  const { history } = useRouter();
  useRestoreCurrentPage();
  const frame = useMemo(
    () => ({
      visualConfiguration: getVisualConfiguration(data),
      webmasterConfiguration: getWebmaster(data),
      pagetemplate: getEventPage(data, 'persondetail'),
    }),
    [data],
  );
  const actions = useMemo(
    () => ({
      navigateToNextOnContact,
      openPerson: (id: string, flag = navigateToNextOnContact) =>
        setShown({ personid: id, navigateToNextOnContact: flag }),
      close: () => onCompleted(),
    }),
    [navigateToNextOnContact, onCompleted],
  );
  return (
    <ContainerQuery className="approot" stateName="root-vstate" stateChanged={setVisualState}>
      <PersonDetailContext value={actions}>
        <PersonDetailPageContent
          {...frame}
          key={personid}
          personid={personid}
          navigateToNextOnContact={navigateToNextOnContact}
          personProvider={personProvider}
          customcontext={customcontext}
          pagename={pagename}
          visualstate={visualstate}
          location={location}
          match={match}
          history={history}
        />
      </PersonDetailContext>
    </ContainerQuery>
  );
}

/**
 * Makes the underlying page current again when the modal closes, since the title, sharing and sync refreshes
 * follow the current page.
 */
function useRestoreCurrentPage(): void {
  const store = useAppStore();
  const [previousPageId] = useState(() => store.getState().pages.currentPageId);
  const [ownHandler] = useState(() => store.getState().usermessage.currentModal?.promiseHandler);
  // A modal opened on top of this one takes its place in the store, and may close while this one stays.
  const isOpen = useAppSelector(
    ({ usermessage: { currentModal } }) =>
      !currentModal || currentModal.show || currentModal.promiseHandler !== ownHandler,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: the person may arrive during the exit transition
  useEffect(
    () => () => {
      const { pages } = store.getState();
      const page = pageRecordOf(pages, previousPageId);
      if (page && pages.currentPageId === pageId) store.dispatch({ type: 'PAGE_INITCURRENT', payload: page });
    },
    [store, previousPageId, isOpen],
  );
}
