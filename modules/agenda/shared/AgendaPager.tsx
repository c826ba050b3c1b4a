/*
 * Shows one day out of a list and reports a request for another page through `onChange`. It holds
 * no page state, so the shown day changes only when the parent passes a new `currentPage`.
 */
import './AgendaPager.css';
import '../texts/register.ts';
import type { Dayjs } from 'dayjs';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface AgendaPagerProps {
  days: readonly Dayjs[];
  currentPage: number;
  dayFormat?: string | undefined;
  onChange(page: number): void;
}

/** The current day, between buttons for the previous and the next one. */
export function AgendaPager({ days, currentPage, dayFormat, onChange }: AgendaPagerProps) {
  const { i18n, translate } = useI18nResource();
  const day = days[currentPage];
  // Covers an empty list and a page outside it, such as page 3 of three days.
  if (!day) return <div className="agendapager" />;

  // A neighbour that exists decides whether the button works: on page 0, `days[-1]` is undefined,
  // so a click does nothing.
  const control = (page: number, className: string, icon: string, label: string) => (
    <button
      type="button"
      className={classNames('daynav iconbtn', className, days[page] && 'clickable')}
      aria-label={label}
      // Not `disabled`, which would drop the keyboard focus on reaching the first or last day.
      aria-disabled={!days[page]}
      onClick={() => days[page] && onChange(page)}
    >
      <i className={icon} />
    </button>
  );
  // The live region lets screen readers announce the new date while the focus stays on the button.
  return (
    <div className="agendapager">
      {control(currentPage - 1, 'prev', 'velmar-chevron-left', translate('agenda.previousday'))}
      <div className="day bloc-accent" aria-live="polite">
        {getMoment(i18n, day).format(dayFormat || 'LL')}
      </div>
      {control(currentPage + 1, 'next', 'velmar-chevron-right', translate('agenda.nextday'))}
    </div>
  );
}
