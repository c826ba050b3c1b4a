/*
 * Shows the message for an agenda page without entries, with one or two links that lead on from
 * it. The sessions link is there in every case and carries the day along when there is one. The
 * contacts link appears only if the event's networking configuration has meetings switched on, so
 * a missing event or configuration hides it.
 */
import type { Dayjs } from 'dayjs';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { UrlService } from '#app/types/pages.ts';
import type { EventDetail } from '#app/types/records.ts';

interface EmptyDayProps {
  /** Undefined for a page beyond the days. */
  day: Dayjs | undefined;
  event: EventDetail | null | undefined;
  urlservice: UrlService;
}

/** Says that the day is empty, and links to where the user can fill it. */
export function EmptyDay({ day, event, urlservice }: EmptyDayProps) {
  // For 14 June 2026 this gives `?timeslotday=2026-06-14`. Without a day the query is empty, and
  // the link leads to the sessions page with no day chosen.
  const query = day ? `?timeslotday=${day.format('YYYY-MM-DD')}` : '';
  return (
    <EmptyState
      className="message"
      icon="velmar-calendar"
      message={<AppTextLabel className="message-text bloc-lighttext" i18n="agenda.empty" />}
      action={
        <div className="message-actions">
          <RouterLink role="button" className="lightbtn" to={urlservice.pageUrl('sessions') + query}>
            <AppTextLabel i18n="agenda.gotosessions" />
          </RouterLink>
          {Boolean(event?.configuration?.networking?.hasMeetings) && (
            <RouterLink role="button" className="lightbtn" to={urlservice.pageUrl('contacts')}>
              <AppTextLabel i18n="agenda.gotocontacts" />
            </RouterLink>
          )}
        </div>
      }
    />
  );
}
