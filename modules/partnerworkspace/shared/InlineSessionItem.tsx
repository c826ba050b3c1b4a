/*
 * Renders one session as a row with its time, title, figures, sharing links and buttons. The
 * record and the caller's options decide together what appears: the links need a published
 * session, a figure needs its option and a value, and a button needs its callback. The row keeps
 * no state of its own and leaves opening evaluations and editing to the callbacks.
 */
import './InlineSessionItem.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { DateText, OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** A session as its speakers and exhibitors get it: possibly unpublished, and with its figures. */
export interface OwnSession extends OpenRecord {
  id: string;
  title?: LanguageBag;
  /**
   * Only the exact text `Published` gives links; a missing status is treated like a draft.
   */
  status?: string;
  /**
   * Null, a missing list and an empty one all leave out the line with room and time.
   */
  timeslots?: { startDate: DateText; endDate: DateText; room?: { name?: string } | null }[] | null;
  /**
   * Zero and null differ: 0 is shown as a count, while null shows nothing even with
   * `showRegistered` on.
   */
  registered?: number | null;
  attended?: number | null;
  /** The number of evaluations. */
  evaluation?: number | null;
}

/**
 * Whatever is left out counts as off, so a session alone gives just its title and, if there is
 * one, its time slot.
 */
export interface InlineSessionItemProps {
  session: OwnSession;
  showRegistered?: boolean | undefined;
  showAttended?: boolean | undefined;
  showEvaluations?: boolean;
  allowSharingLinks?: boolean;
  /**
   * Without this callback there is no evaluations button, even if `showEvaluations` is on.
   */
  openEvaluations?: (() => Promise<unknown>) | undefined;
  /**
   * Its presence alone brings the Update button, whatever the session's status.
   */
  editSession?: (() => Promise<unknown>) | undefined;
}

/**
 * `share` goes into the link and also serves as the React key, so it must be unique in this list.
 */
const networks = [
  { share: 'facebook', name: 'Facebook', icon: 'velmar-facebook-logo' },
  { share: 'twitter', name: 'Twitter', icon: 'velmar-twitter-logo' },
  { share: 'linkedin', name: 'LinkedIn', icon: 'velmar-linkedin-big-logo' },
] as const;

function Count({ value, i18n }: { value: number | null | undefined; i18n: string }) {
  // The loose comparison covers null and undefined but lets 0 through; a plain falsy check would
  // hide a session with no registrations.
  if (value == null) return null;
  return (
    <span className="count">
      <span className="bubble">{value}</span> <AppTextLabel i18n={i18n} />
    </span>
  );
}

export function InlineSessionItem({
  session,
  openEvaluations,
  editSession,
  ...options
}: InlineSessionItemProps) {
  const urlservice = useInjected('urlservice');
  const title = useI18nResource().translateBag(session.title);
  // A session with several slots shows the first in the order given; nothing is sorted here.
  const slot = session.timeslots?.[0];
  const isPublished = session.status === 'Published';
  // Zero evaluations hide the button, unlike the other two figures: 4 gives "4 Evaluation", 0
  // gives nothing. The `!!` matters because React renders a bare 0 as text, which would then
  // appear next to the Update button.
  const hasEvaluations = !!(session.evaluation && options.showEvaluations && openEvaluations);
  return (
    <div className="inlinesessionitem bloc-lightborder">
      <div className="detail">
        {slot && (
          <div className="slot bloc-lighttext">
            {slot.room?.name && `${slot.room.name} - `}
            <DisplayDate date={slot.startDate} format="L HH:mm" />{' '}
            <DisplayDate date={slot.endDate} format="HH:mm" />
          </div>
        )}
        <div className="title">
          {isPublished ? (
            <RouterLink to={urlservice.pageUrl(`session/${session.id}`)}>{title}</RouterLink>
          ) : (
            title
          )}
        </div>
        <div className="counts">
          {options.showRegistered && (
            <Count value={session.registered} i18n="networking.me.profile.speakersessions.registered" />
          )}
          {options.showAttended && (
            <Count value={session.attended} i18n="networking.me.profile.speakersessions.attended" />
          )}
        </div>
        {options.allowSharingLinks && isPublished && (
          <div className="sharinglinks">
            {networks.map(({ share, name, icon }) => (
              <AppLink
                key={share}
                ariaLabel={name}
                link={{ share, application: 'companion', target: 'sessiondetail', detail: [session.id] }}
              >
                <i className={icon} />
              </AppLink>
            ))}
          </div>
        )}
      </div>
      {(hasEvaluations || editSession) && (
        <div className="actions">
          {hasEvaluations && (
            <AsyncButton className="lightbtn" onClick={openEvaluations}>
              <Count value={session.evaluation} i18n="networking.me.profile.speakersessions.evaluation" />
            </AsyncButton>
          )}
          {editSession && (
            <AsyncButton className="lightbtn" onClick={editSession}>
              <i className="velmar-pencil" />
              <AppTextLabel i18n="actions.update" />
            </AsyncButton>
          )}
        </div>
      )}
    </div>
  );
}
