/*
 * Chooses between a closing message and the multistep registration form. The outer component
 * remembers whether something was sent and counts the visits, and passes down callbacks that
 * change both. The open branch waits for the event's detail, the request managers and the steps,
 * then builds the services for the step engine; its datasource carries the send callback back up.
 * When the engine reports a status without a next step, the register actions appear under the
 * form.
 */
import './BlocMultistepRegistration.css';
import { useCallback, useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { IsSkippedContext, useSkippedEntries } from '#app/forms/paged/useSkippedEntries.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { BlocActions } from '#app/pages/frame/BlocActions.tsx';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { BlocAction, BlocContent } from '#app/types/templates.ts';
import { checkExpirationDate } from './checkExpirationDate.ts';
import { isPaymentReturn } from './engine/isPaymentReturn.ts';
import { MultistepRegistration } from './engine/MultistepRegistration.tsx';
import { createRegistrationDatasource } from './registrationDatasource.ts';
import type { RegistrationBlocProperties } from './registrationTypes.ts';
import { registrationResources } from './texts/register.ts';

type Props = BlocContentProps<RegistrationBlocProperties>;

export function BlocMultistepRegistration(props: Props) {
  const { location } = useRouter().route;
  const { steps, limitDate, disableDefaultBg } = props.template.properties ?? {};
  // The closing must not hide the outcome of a registration or an order that was sent, nor that of a payment.
  const [hasSent, setHasSent] = useState(false);
  // Must keep its identity between renders: the services in `Open` are memoised on it, and a new
  // function each time would rebuild the datasource at every render.
  const onSend = useCallback(() => setHasSent(true), []);
  const [visits, setVisits] = useState(1);
  // Makes the closing date count again and raises the counter, say from 1 to 2. The counter is the
  // key of `Open`, so React throws away the old form with all its state and mounts an empty one.
  function openAfresh() {
    setHasSent(false);
    setVisits(visits + 1);
  }
  // The clock is read at render. A form left open past the limit therefore gives way to the
  // message at the next render, unless something was sent or a payment is being resumed.
  const isClosed =
    !hasSent &&
    !isPaymentReturn(steps, location, props.event.eventid) &&
    checkExpirationDate(props.event.detail, limitDate);
  return (
    <DynamicBloc
      {...props}
      className="multistepregistrationbloc"
      contentCSSClass={disableDefaultBg ? undefined : 'bloc-defaultbg'}
      defaultTrads={registrationResources}
    >
      <BlocTitle {...props} />
      <div className="bloc-content">
        {isClosed ? (
          <Closed {...props} />
        ) : (
          <Open key={visits} {...props} onSend={onSend} openAfresh={openAfresh} />
        )}
      </div>
    </DynamicBloc>
  );
}

function Closed(props: Props) {
  // The event's own end can close the bloc without any limit date. `message` is then undefined and
  // the label has just its text key to go by.
  const { message, actions } = props.template.properties?.limitDate ?? {};
  return (
    <div className="expiration-message">
      <i className="medallion velmar-calendar-x" aria-hidden="true" />
      <DynLabel component="h4" i18n={message} textKey="registration.form.hasexpired" />
      {actions && <BlocActions {...props} actions={actions} />}
    </div>
  );
}

interface OpenProps extends Props {
  onSend(): void;
  openAfresh(): void;
}

/**
 * The signed-in user's record, copied at each change. The store changes some fields in place, such as the answer to the
 * networking offer; a form that was open by then would take its own value for the user's, and send it.
 */
function useOwnRecord(): UserDetail | undefined {
  const record = useAppSelector(({ user }) => user.currentUser)?.detail;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the content tells one version from another
  return useMemo(() => record && { ...record }, [JSON.stringify(record)]);
}

function Open({ onSend, openAfresh, ...props }: OpenProps) {
  const { skipEntries, isSkipped } = useSkippedEntries();
  const { template, bloctemplate, i18n } = props;
  const { detail, requestManagers } = props.event;
  const { location } = useRouter().route;
  const dispatch = useAppDispatch();
  const user = useOwnRecord();
  // True at first, so that the actions stay hidden until a status says otherwise. Notifications
  // that carry no status leave the value as it was.
  const [hasNext, setHasNext] = useState(true);
  // Undefined as long as there are no request managers. The memo keeps the same services for the
  // whole form while its inputs are unchanged.
  const services = useMemo(
    () =>
      requestManagers && {
        datasource: createRegistrationDatasource(requestManagers, dispatch, onSend),
        fileinputmanager: eventFileInputManager(requestManagers),
      },
    [requestManagers, dispatch, onSend],
  );
  const { properties } = template;
  // Has to come after the hooks above, which React needs in the same order at each render, loading
  // or not.
  if (!detail || !services || !properties?.steps) return <Loader />;

  const firstContent: (BlocContent & { registerActions?: BlocAction[] }) | undefined =
    bloctemplate.content[0];
  return (
    <IsSkippedContext value={isSkipped}>
      <MultistepRegistration
        {...services}
        steps={properties.steps}
        entity={properties.entity ?? ''}
        properties={properties}
        datacontext={props.datacontext}
        event={detail}
        user={user}
        i18n={i18n}
        displayLanguage={i18n.currentLanguageCode ?? undefined}
        isFullSize={Boolean(template.fullsize)}
        location={location}
        userUTM={window.velmar?.utm}
        openAfresh={openAfresh}
        skipEntries={skipEntries}
        dataupdated={(_data, status) => status && setHasNext(status.hasNext)}
      />
      {!hasNext && <BlocActions {...props} actions={firstContent?.registerActions ?? []} />}
    </IsSkippedContext>
  );
}
