import './PersonDetailPage.css';
import { useEffect, useState } from 'react';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useNoTitle } from '#app/pages/head/PageMetadata.tsx';
import { type PageRouteProps, TemplatePage } from '#app/pages/page/getPageClass.tsx';
import { Page } from '#app/pages/page/Page.tsx';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import { type FoundPerson, findOnDevice, findPerson, type PersonSource } from './findPerson.ts';

/** The page of any person of the event. */
export function PersonDetailPage(props: PageRouteProps) {
  // Ids of records are in lower case, however a link writes them.
  const personid = (props.match.params.personid ?? '').toLowerCase();
  return <PersonDetailPageContent {...props} personid={personid} pagename="persondetail" />;
}

export interface PersonDetailProps extends PageRouteProps, PersonSource {
  /** The name under which the page is kept. */
  pagename: string;
  /** The template of that name when it isn't given. */
  pagetemplate?: ContentTemplate<PageTemplateConfig> | undefined;
}

/** Whoever is on the device shows at once; the server tells of the others only those who take part. */
function usePerson(source: PersonSource, mayAsk: boolean): FoundPerson | undefined {
  const dispatch = useDispatch<AppDispatch>();
  // A sync may bring them while the page waits.
  const person = useSelector((state: AppState) => findOnDevice(state, source));
  const [answer, setAnswer] = useState<FoundPerson>();
  const mustAsk = mayAsk && !person;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a detail is about one person; another one has its own
  useEffect(() => {
    if (!mustAsk) return undefined;
    let isOver = false;
    dispatch(findPerson(source)).then((found) => isOver || setAnswer(found));
    return () => {
      isOver = true;
    };
  }, [mustAsk]);
  return person ? { person } : answer;
}

export function PersonDetailPageContent(props: PersonDetailProps) {
  const { personid, pagename, pagetemplate } = props;
  const { event, user } = useSelector(({ event, user }: AppState) => ({ event, user }), shallowEqual);
  const { person, message } = usePerson(props, isAdmitted(user.currentUser?.detail)) ?? {};
  const className = 'persondetailpage';

  if (person) {
    const speaker = event.data?.speakers.findOne({ id: personid });
    // Speakers are for everyone, all others for the event's own people.
    const allowedOnly = !speaker;
    const options = {
      entityKind: 'Person',
      entityid: personid,
      // The page finds a speaker by itself, and again when a sync has replaced their record.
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
        <Unavailable message={message} />
      ) : (
        <div className="message">
          <Loader />
        </div>
      )}
    </Page>
  );
}

function Unavailable({ message }: { message: string }) {
  useNoTitle();
  return (
    <div className="message bloc-defaultbg">
      <AppLabel i18n={message} />
    </div>
  );
}
