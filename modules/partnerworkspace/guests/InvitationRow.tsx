/*
 * Draws one invitation as a clickable row, with the guest, the member who invited them and tags
 * for what the guest has done since. The guest and the member may both be missing from the record:
 * empty objects then stand in for them, or their part is left out.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { Row } from '../rows/RowGroup.tsx';
import type { PartnerInvitation } from '../shared/partnerApi.ts';

export function InvitationRow({ invitation, onOpen }: { invitation: PartnerInvitation; onOpen(): void }) {
  const { i18n } = useI18nResource();
  const { person, exhibitorAccount, invitationDate, invitationStatus } = invitation;
  // `filter(Boolean)` drops a missing job title or company, so that one of them alone gets no
  // separator. The tag for attendance also needs the status "Accepted": a pending guest with
  // `hasAttended` set does not get it.
  return (
    <Row
      className="partnerinvitation"
      picture={<PersonBubble person={person ?? {}} />}
      title={nameOrMail(person ?? {})}
      onClick={onOpen}
    >
      <span>{[person?.jobTitle, person?.company].filter(Boolean).join(' · ')}</span>
      <span className="bloc-lighttext">{person?.mail}</span>
      {exhibitorAccount && (
        <AppTextLabel
          className="bloc-lighttext"
          i18n="partnerwrk.invitations.details"
          inject={{
            date: getDisplayDateText(invitationDate, 'LLL', i18n),
            exhibitoraccount: nameOrMail(exhibitorAccount.person ?? {}),
          }}
        />
      )}
      <span className="wrk-tags">
        {!!person?.isRegistered && (
          <AppTextLabel className="wrk-tag" i18n="partnerwrk.invitations.isregistered" />
        )}
        {!!person?.hasAttended && invitationStatus === 'Accepted' && (
          <AppTextLabel className="wrk-tag success" i18n="partnerwrk.invitations.hasattended" />
        )}
      </span>
    </Row>
  );
}
