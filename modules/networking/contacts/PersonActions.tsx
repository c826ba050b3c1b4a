/*
 * Shows what the user can do with the person of a detail page, split between the page body and the
 * footer of the surrounding detail. One situation feeds both: `getPersonControls` names the
 * buttons and cards of the body, and `getFooter` the entries handed to `useFooterActions`. Both
 * places run the same functions from `usePersonOperations`, so an action behaves alike wherever it
 * is clicked. The setting `showActionsInFooter` moves actions from the body to the footer.
 */
import '#modules/content/shared/actionButtons.css';
import './PersonActions.css';
import type { ReactNode } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { Person } from '#app/types/records.ts';
import { NetworkingOptIn } from '../shared/NetworkingOptIn.tsx';
import { networkingUrls } from '../shared/networkingUrls.ts';
import {
  getFooterActions,
  getPersonControls,
  type Operation,
  type PersonButton,
  type PersonCard,
  type Situation,
} from './personActionRules.ts';
import { type BusinessMeetingsContext, requestBusinessMeetingWith } from './personThunks.ts';
import { type FooterEntry, useFooterActions } from './useFooterActions.ts';
import { usePersonOperations } from './usePersonOperations.ts';
import { useSituation } from './useSituation.ts';

type PersonActionsProps = ItemTemplateProps<{ properties: { showActionsInFooter?: boolean } }>;

/**
 * The table covers every operation, though accept and decline are drawn only inside the
 * `invitedby` card and not as controls of their own.
 */
const buttons: Record<Operation, { textKey: string; className?: string }> = {
  request: { textKey: 'contactrequest.create' },
  ignore: { textKey: 'contactrequest.removefromreco', className: 'lightbtn' },
  accept: { textKey: 'actions.accept' },
  decline: { textKey: 'actions.deny', className: 'lightbtn' },
  message: { textKey: 'contactrequest.sendmessage' },
  meeting: { textKey: 'meetingrequest.create', className: 'lightbtn' },
  myProfile: { textKey: 'menu.myaccount' },
};

/**
 * Undefined and an empty list differ here. Undefined leaves the footer untouched, which suits a
 * business meeting page without permission to contact, while an empty list is still handed over as
 * the footer's actions. Coming from business meetings takes precedence over the situation and over
 * `hasFooter`.
 */
function getFooter(
  situation: Situation | undefined,
  hasFooter: boolean,
  { fromBusinessMeetings, canContactBusinessMeeting }: BusinessMeetingsContext,
): readonly FooterEntry[] | undefined {
  if (fromBusinessMeetings) return canContactBusinessMeeting ? ['businessMeeting'] : undefined;
  return situation && hasFooter ? getFooterActions(situation) : [];
}

/** What the user can do with the person of a detail page, and the state of the request between them. */
export function PersonActions(props: PersonActionsProps) {
  return props.data ? <Actions {...props} person={props.data as Person} /> : null;
}

function Actions({ person, template, datacontext = {}, className }: PersonActionsProps & { person: Person }) {
  const dispatch = useAppDispatch();
  const situation = useSituation(person);
  const operations = usePersonOperations(person);
  const hasFooter = Boolean(template?.properties?.showActionsInFooter);
  // This must stay above the early return below. It is a hook, and the footer has to be filled
  // even when the body turns out empty.
  useFooterActions(getFooter(situation, hasFooter, datacontext.customcontext ?? {}), {
    ...operations,
    // This entry is added here because it needs the data context, which `usePersonOperations` does
    // not receive.
    businessMeeting: () => dispatch(requestBusinessMeetingWith(person, datacontext)),
  });

  const renderButton = (name: Operation) => (
    <AsyncButton key={name} className={buttons[name].className} onClick={operations[name]}>
      <AppTextLabel i18n={buttons[name].textKey} />
    </AsyncButton>
  );
  function renderControl(name: PersonButton | PersonCard) {
    switch (name) {
      case 'optIn':
        return <OptInCard key={name} />;
      case 'invitedby':
        // The card carries its own answers, so one name from the rules, `invitedby`, yields a
        // status text and two buttons.
        return (
          <StatusCard key={name} status={name}>
            {renderButton('accept')}
            {renderButton('decline')}
          </StatusCard>
        );
      case 'declined':
      case 'declinedby':
      case 'pending':
        return <StatusCard key={name} status={name} />;
      default:
        return renderButton(name);
    }
  }
  // With a footer, a recommended stranger leaves no controls, since request and ignore both move
  // there, and the component renders nothing in the body.
  const controls = situation ? getPersonControls(situation, hasFooter) : [];
  if (controls.length === 0) return null;
  return (
    <section className={classNames('entity-actions personactions', className)}>
      {controls.map(renderControl)}
    </section>
  );
}

/**
 * The status serves as both CSS class and end of the text key: `pending` reads
 * `contactrequest.pending`. A new card therefore needs a text under that name.
 */
function StatusCard({ status, children }: { status: PersonCard; children?: ReactNode }) {
  return (
    <div className={`card requeststatus ${status}`}>
      <p role="status">
        <AppTextLabel i18n={`contactrequest.${status}`} />
      </p>
      {children && <div className="answers">{children}</div>}
    </div>
  );
}

function OptInCard() {
  const event = useAppSelector((state) => state.event);
  const nextUrl = networkingUrls.myprofile(event, useInjected('urlservice'));
  return <NetworkingOptIn className="card" nextUrl={nextUrl} />;
}
