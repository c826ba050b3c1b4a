import './PersonDetailPage.css';
import { shallowEqual } from 'react-redux';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { useNoTitle } from '#app/pages/head/PageMetadata.tsx';
import { type PageRouteProps, TemplatePage } from '#app/pages/page/getPageClass.tsx';
import { Page } from '#app/pages/page/Page.tsx';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import {
  type FoundPerson,
  failedLookUp,
  findLocalPerson,
  findPerson,
  type PersonSource,
} from './findPerson.ts';

/** The page of any person of the event. */
export function PersonDetailPage(props: PageRouteProps) {
  // Record ids are lower case, but links may use any case.
  const personid = (props.match.params.personid ?? '').toLowerCase();
  return <PersonDetailPageContent {...props} personid={personid} pagename="persondetail" />;
}

export interface PersonDetailProps extends PageRouteProps, PersonSource {
  /** The name under which the page record is stored. */
  pagename: string;
  /** Defaults to the template named `pagename`. */
  pagetemplate?: ContentTemplate<PageTemplateConfig> | undefined;
}

/**
 * Returns a locally stored person at once. Others are fetched, which the server only allows for participants.
 * `retry` is set after a failure.
 */
function usePerson(source: PersonSource, mayFetch: boolean): FoundPerson & { retry?: () => void } {
  const dispatch = useAppDispatch();
  // A sync may add the person while the page is open.
  const person = useAppSelector((state) => findLocalPerson(state, source));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page is remounted for another person
  const { status, value, retry } = useAsync(
    async () => {
      const found = await dispatch(findPerson(source));
      return found.message === failedLookUp ? Promise.reject(found.message) : found;
    },
    [],
    { enabled: mayFetch && !person, keepPrevious: true },
  );
  if (person) return { person };
  return status === 'error' && !value ? { message: failedLookUp, retry } : (value ?? {});
}

export function PersonDetailPageContent(props: PersonDetailProps) {
  const { personid, pagename, pagetemplate } = props;
  const { event, user } = useAppSelector(({ event, user }) => ({ event, user }), shallowEqual);
  const { person, message, retry } = usePerson(props, isAdmitted(user.currentUser?.detail));
  const className = 'persondetailpage';

  if (person) {
    const speaker = event.data?.speakers.findOne({ id: personid });
    // Speakers are public; other people are only visible to participants.
    const allowedOnly = !speaker;
    const options = {
      entityKind: 'Person',
      entityid: personid,
      // The page looks up a speaker itself, so that it follows the record when a sync replaces it.
      ...(person !== speaker && { entity: person }),
      application: 'companion',
      contenttype: 'page',
      ...(pagetemplate && { pagetemplate }),
    };
    return (
      <TemplatePage
        {...props}
        className={className}
        open={() => ({ template: pagename, allowedOnly, options })}
      />
    );
  }
  return (
    <Page
      event={event}
      user={user}
      allowedOnly
      className={classNames(className, message && 'withmessage bloctheme')}
    >
      {message ? (
        <Unavailable message={message} retry={retry} />
      ) : (
        <div className="message">
          <Loader />
        </div>
      )}
    </Page>
  );
}

function Unavailable({ message, retry }: { message: string; retry: (() => void) | undefined }) {
  useNoTitle();
  return (
    <div className="message bloc-defaultbg">
      {retry ? (
        <ErrorState i18n={message} onRetry={retry} />
      ) : (
        <EmptyState icon="velmar-user" message={<AppLabel i18n={message} />} />
      )}
    </div>
  );
}
