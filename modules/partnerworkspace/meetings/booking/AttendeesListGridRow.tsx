/*
 * Renders one attendee: a name button that opens the person's details, the configured field cells
 * and a cell for asking for a meeting. The same quota check feeds the details view and the request
 * button. A request that is still pending replaces the request button with the one for sending it
 * again.
 */
import { memo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { ExhibitorBusinessMeetingStatus } from '#app/data/endpoints/partnerFrontApi.ts';
import type { EntityTemplate } from '#app/types/records.ts';
import { canContact } from '../invitationQuota.ts';
import { statusText } from '../participants.ts';
import { SendAgainMeetingButton } from '../SendAgainMeetingButton.tsx';
import type { MeetingActions } from '../useMeetingActions.ts';
import type { BusinessMeetingAttendeeRow } from './attendeeRules.ts';
import { columnTitle } from './columnTitle.ts';
import { getDataFormatter } from './getDataFormatter.tsx';

export interface AttendeeRowProps {
  row: BusinessMeetingAttendeeRow;
  /** The columns between the name and the action. */
  fieldKeys: readonly string[];
  entityTemplate: EntityTemplate | undefined;
  status: ExhibitorBusinessMeetingStatus | undefined;
  actions: MeetingActions;
}

/** Memoised, because each render makes its pictures load again. */
export const AttendeesListGridRow = memo((props: AttendeeRowProps) => {
  // The memo compares props one by one by reference, so fieldKeys, status and actions must keep
  // their identity between renders. Otherwise the row renders again, and the image formatter puts
  // a new time into each picture's URL, which makes the browser fetch it again.
  const { row, fieldKeys, entityTemplate, status, actions } = props;
  const { person } = row;
  const texts = useI18nResource();
  return (
    <tr>
      <td id="identity" className="data identity">
        <button
          type="button"
          className="plainbtn"
          onClick={() => actions.showPerson(person.id, canContact(status))}
        >
          <span className="name">
            {person.lastname} {person.firstname}
          </span>
          <span className="fact bloc-lighttext">{person.company}</span>
          <span className="fact bloc-lighttext">{person.jobTitle}</span>
        </button>
      </td>
      {fieldKeys.map((key) => (
        <td key={key} id={key} className={`data ${key}`} data-title={columnTitle(key, entityTemplate, texts)}>
          {getDataFormatter(key, entityTemplate, person, 'person', texts)}
        </td>
      ))}
      <td id="send" className="data send">
        <SendCell {...props} />
      </td>
    </tr>
  );
});

function SendCell({ row: { person, meetings, meetingsStatus }, status, actions }: AttendeeRowProps) {
  const texts = useI18nResource();
  const { translate } = texts;
  // One text for each status: counts of 2 and 1 give two entries, shown in one pair of brackets
  // and separated by a comma. An empty map shows no brackets.
  const counts = [...meetingsStatus].map(([name, count]) => `${statusText(texts, name)} : ${count}`);
  // Compared in lower case, so "Requested" matches too. With several pending meetings the first in
  // the list is the one that is sent again.
  const pending = meetings.find((meeting) => meeting.status?.toLowerCase() === 'requested');
  // Undefined while contact is allowed. One value thus both disables the button and explains why,
  // and the status fills the placeholders of the text.
  const refusal = canContact(status)
    ? undefined
    : translate('partnerwrk.businessmeetings.grid.attendees.status.quotaexceeded', status);
  return (
    <div>
      {counts.length > 0 && <span className="fact bloc-lighttext">({counts.join(', ')})</span>}
      {pending ? (
        <SendAgainMeetingButton meeting={pending} actions={actions} className="lightbtn" />
      ) : (
        <button
          type="button"
          className="lightbtn"
          disabled={Boolean(refusal)}
          title={refusal}
          onClick={() => actions.request(person)}
        >
          {translate('partnerwrk.businessmeetings.grid.action.appointment')}
        </button>
      )}
    </div>
  );
}
