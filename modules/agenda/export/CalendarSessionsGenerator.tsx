/*
 * Shows a button that exports a single session, in one of two forms. What appears depends first on
 * the session's dates and then on whether the export is ready; until then a placeholder or a retry
 * button takes its place.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { RetryButton } from '#app/components/states/RetryButton.tsx';
import {
  CalendarButtonPlace,
  type CalendarSessionsGeneratorProps,
} from '#app/pages/links/calendarExport.tsx';
import { firstSlot } from '../shared/schedule.ts';
import { sessionFile } from './calendarFiles.ts';
import { saveCalendar } from './saveCalendar.ts';
import { useCalendarExport } from './useCalendarExport.ts';

/** A button that saves one session as a calendar file. */
export function CalendarSessionsGenerator({
  items: session,
  label,
  itemAction,
}: CalendarSessionsGeneratorProps) {
  const { translateCustom, translateBag } = useI18nResource();
  // The hooks must run before the early returns below, since React needs the same hooks in the
  // same order at each render.
  const { ready, retry, onClickOf } = useCalendarExport();
  const slot = firstSlot(session);
  // Without dates there is nothing to put into a calendar.
  if (!slot?.startDate || !slot.endDate) return <div className="empty" />;
  // Standing after the date check, this shows neither a placeholder nor a retry button for a
  // session that cannot be exported.
  if (!ready) return retry ? <RetryButton onRetry={retry} /> : <CalendarButtonPlace />;

  const generate = onClickOf((event) => saveCalendar(sessionFile(session, translateBag), event));
  const caption = translateCustom('addonesessiontocalendar.button.title', label);
  // The first form has no visible text, so the caption becomes its accessible name and tooltip.
  return itemAction ? (
    <button
      type="button"
      className="action lightbtn favaction clickable bloc-lightborder velmar-export"
      aria-label={caption}
      title={caption}
      onClick={generate}
    />
  ) : (
    <button type="button" className="bloc-lightborder lightbtn" onClick={generate}>
      <i className="velmar-export" />
      {caption}
    </button>
  );
}
