/*
 * Draws one contact request as a card about the other party, with a link to that person's page.
 * What stands below the link depends on the request's status and direction, and only a received,
 * pending request can be answered. The answer buttons queue an action and keep no state of their
 * own, so the card changes only when a new request record comes in through the props.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { contactRequestActions } from '#app/data/queue/actions/contactRequestActionsQueue.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { ContactRequest } from '#app/types/records.ts';
import { JobTitle } from '../shared/contacts/JobTitle.tsx';
import type { JobTitles } from '../shared/networkingHelpers.ts';
import { contactRequestStatuses } from '../shared/StatusPicker.tsx';

interface ContactRequestItemProps {
  contactrequest: ContactRequest;
  /**
   * Decides which side of the request is shown as the other party, and whether it can be answered.
   */
  isReceived: boolean;
  jobTitles: JobTitles | undefined;
}

export function ContactRequestItem({
  contactrequest: request,
  isReceived,
  jobTitles,
}: ContactRequestItemProps) {
  const { translate, i18n } = useI18nResource();
  const urlservice = useInjected('urlservice');
  const timeZone = useEventTimeZone();
  // The sender for a received request, the addressee for a sent one.
  const person = isReceived ? request.person : request.targetPerson;
  // The request may come without its person record. There is then no name or link to show, so the
  // card is left out.
  if (!person) return null;
  const isPending = request.status === 'Requested';
  // Undefined for a status that the picker's list does not contain.
  const statusTextKey = contactRequestStatuses.find(({ status }) => status === request.status)?.textKey;
  // Used in two places: for a request that is no longer pending, and for a sent one that still
  // waits.
  const status = <AppTextLabel className="status bloc-lighttext" i18n={statusTextKey} />;
  // A pending request shows its text and date, with 'sending' in place of the date while it is
  // marked transient. The sender's id is taken from the request and falls back to the person's,
  // which is the same party, since the buttons appear on received requests only.
  return (
    <div className="contactrequest bloc-lightbg">
      <RouterLink className="otherparty" to={urlservice.pageUrl(`attendee/${person.id}`)}>
        <PersonBubble person={person} />
        <div className="detail">
          <div className="name">{fullName(person)}</div>
          <JobTitle person={person} jobTitles={jobTitles} />
        </div>
      </RouterLink>
      {isPending ? (
        <div className="request">
          {request.text && <p className="text">{request.text}</p>}
          <span className="date bloc-lighttext">
            {request.$transient
              ? translate('networking.contactrequest.sending')
              : getDisplayDateText(eventInstant(request.creationDate ?? '', timeZone), 'calendar', i18n)}
          </span>
          {isReceived ? (
            <AnswerButtons senderId={request.personId ?? person.id} name={fullName(person)} />
          ) : (
            status
          )}
        </div>
      ) : (
        status
      )}
    </div>
  );
}

/**
 * The click handlers await nothing, so a rejected action would otherwise end as an unhandled
 * rejection. The failure goes to the log; this component shows the user no message.
 */
const logFailure = (error: unknown) => getLogger('UI').error('cannot answer the contact request', error);

/**
 * The buttons contain only icons, so their labels carry the action and the person's name. The name
 * also tells the buttons of several cards apart, as in 'accept' followed by the full name.
 */
function AnswerButtons({ senderId, name }: { senderId: string; name: string }) {
  const { translate } = useI18nResource();
  const { acceptContactRequest, declineContactRequest } = useBoundActions(contactRequestActions);
  return (
    <div className="actions">
      <button
        type="button"
        className="accept"
        aria-label={`${translate('actions.accept')} ${name}`}
        onClick={() => acceptContactRequest(senderId).catch(logFailure)}
      >
        <i className="velmar-checked" />
      </button>
      <button
        type="button"
        className="decline lightbtn"
        aria-label={`${translate('actions.deny')} ${name}`}
        onClick={() => declineContactRequest(senderId).catch(logFailure)}
      >
        <i className="velmar-close-button" />
      </button>
    </div>
  );
}
