/*
 * Offers two links that export the agenda of the given days, one as a calendar file and one as a
 * spreadsheet. Both collect their items through `itemsOfDays`, so the two files cover the same
 * entries. Until the export is ready, a retry button or an empty element is shown instead.
 */
import './MyCalendarGenerator.css';
import type { Dayjs } from 'dayjs';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { RetryButton } from '#app/components/states/RetryButton.tsx';
import { ActionAnchor } from '#app/pages/links/ActionAnchor.tsx';
import type { MyCalendarGeneratorProps } from '#app/pages/links/calendarExport.tsx';
import type { AppState } from '#app/types/state.ts';
import { type AgendaItem, getAgendaItems } from '../shared/agendaItems.ts';
import { agendaFile } from './calendarFiles.ts';
import { saveCalendar } from './saveCalendar.ts';
import { saveSpreadsheet } from './saveSpreadsheet.ts';
import { useCalendarExport } from './useCalendarExport.ts';

/** Each item once: speakers who added their own session have it twice in their agenda. */
function itemsOfDays(days: readonly Dayjs[], { event, user }: AppState): AgendaItem[] {
  const items = days.flatMap((day) => getAgendaItems(day, event, user));
  // The key includes the type, so a meeting and a session with the same id both stay. For a
  // repeated key, a `Map` keeps the place of the first item and the value of the last.
  return [...new Map(items.map((item) => [`${item.type} ${item.id}`, item])).values()];
}

/** Saves the user's agenda as a calendar file or as a spreadsheet. */
export function MyCalendarGenerator({ days }: MyCalendarGeneratorProps) {
  const texts = useI18nResource();
  const { ready, retry, onClickOf } = useCalendarExport();
  if (!ready) return retry ? <RetryButton onRetry={retry} /> : <div className="empty" />;

  // The items are collected inside the callback, from the state handed to it, and not while
  // rendering.
  const generate = onClickOf((event, state) =>
    saveCalendar(
      agendaFile(itemsOfDays(days, state), event, state.user.currentUser?.detail.id, texts),
      event,
    ),
  );
  const exportCalendar = onClickOf((_event, state) =>
    saveSpreadsheet(itemsOfDays(days, state), state.user.currentUser?.detail.id, texts),
  );
  return (
    <div className="calendar-actions">
      <ActionAnchor onClick={generate}>{texts.translate('myagenda.exportagenda.button.title')}</ActionAnchor>
      <ActionAnchor className="lightbtn" onClick={exportCalendar}>
        {texts.translate('myagenda.exporttoexcel.button.title')}
      </ActionAnchor>
    </div>
  );
}
