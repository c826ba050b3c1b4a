import { useEffect, useMemo, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { useRouter } from '#app/components/router.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getEventPage, getVisualConfiguration, getWebmaster } from '#app/data/storage/templateGetters.ts';
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { AppState, DismissProps } from '#app/types/state.ts';
import type { PersonSource } from './findPerson.ts';
import { PersonDetailContext } from './PersonDetailContext.ts';
import { PersonDetailPageContent } from './PersonDetailPage.tsx';

const pagename = 'persondetailmodal';
const pageId = `companion.page.${pagename}`;

// The modal stands at no address.
const location: RouteLocation = { pathname: '', search: '', hash: '' };
const match: RouteMatch = { params: {}, path: '', url: '', isExact: false };

export interface PersonDetailModalProps extends PersonSource, Pick<DismissProps, 'onCompleted'> {
  /** What the blocs read beside the person. */
  customcontext?: unknown;
}

/** A person's page in a modal, above whatever page is open. */
export function PersonDetailModal({
  onCompleted,
  customcontext,
  personProvider,
  ...first
}: PersonDetailModalProps) {
  const [{ personid, navigateToNextOnContact = false }, setShown] = useState<PersonSource>(first);
  const [visualstate, setVisualState] = useState<string[]>([]);
  const data = useSelector(({ event }: AppState) => event.data);
  const { history } = useRouter();
  usePageBehind();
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

/** The page behind is the current one again as soon as the modal closes: its title, what is shared, what syncs refresh. */
function usePageBehind(): void {
  const store = useStore<AppState>();
  const [behind] = useState(() => store.getState().pages.currentPageId);
  const isOpen = useSelector(({ usermessage }: AppState) => usermessage.currentModal?.show ?? true);
  useEffect(() => {
    if (!isOpen) return undefined;
    return () => {
      const { pages } = store.getState();
      const page = pageRecordOf(pages, behind);
      if (page && pages.currentPageId === pageId) store.dispatch({ type: 'PAGE_INITCURRENT', payload: page });
    };
  }, [store, behind, isOpen]);
}
