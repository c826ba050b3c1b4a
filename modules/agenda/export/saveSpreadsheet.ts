/*
 * Writes the user's agenda to an .xlsx workbook with one sheet. `saveSpreadsheet` turns each item
 * into a row object with `row`, and hands these over with the translated headers from `columns`.
 * Called-off meetings get the same title prefix as in the calendar export.
 */
import dayjs from 'dayjs';
import { sameId } from '#app/helpers/records/ids.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { toUrlSlug } from '#app/helpers/texts/text.ts';
import { getNewWorkbook } from '#app/shell/excelTools.ts';
import type { DateText } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { AgendaItem } from '../shared/agendaItems.ts';
import { calledOffPrefix } from './calendarFiles.ts';

/**
 * Each `key` has to match a property that `row` returns, since that is the only link between a
 * cell and its column.
 */
const columns = [
  { key: 'title', textKey: 'myagenda.session.export.title', width: 30 },
  { key: 'description', textKey: 'myagenda.session.export.description', width: 30 },
  { key: 'location', textKey: 'myagenda.session.export.location', width: 50 },
  { key: 'startDate', textKey: 'myagenda.session.export.stardate', width: 50 },
  { key: 'endDate', textKey: 'myagenda.session.export.enddate', width: 50 },
  { key: 'speakers', textKey: 'myagenda.session.export.speakers', width: 50 },
  { key: 'company', textKey: 'myagenda.session.export.company', width: 50 },
];

/**
 * An undefined date leaves the cell without a value; dayjs would otherwise format the current
 * time.
 */
const dateCell = (date: DateText | undefined) => date && dayjs(date).format('YYYY-MM-DD, HH:mm:ss');

function row(item: AgendaItem, userId: string | undefined, texts: I18nResource) {
  const { translate, translateBag } = texts;
  const common = {
    location: item.location,
    startDate: dateCell(item.startDate),
    endDate: dateCell(item.endDate),
    speakers: item.persons.map(fullName).join(';'),
  };
  // Session rows set no `company`, so that column is filled for meetings only.
  if (item.type === 'session') {
    return {
      ...common,
      title: translateBag(item.title),
      description: translateBag(item.session.description),
    };
  }
  // A meeting's title column holds a general label, and its own title moves to the description.
  // The user's own company is left out of `company`, though `speakers` still names everyone in the
  // item.
  return {
    ...common,
    title: calledOffPrefix(item, userId, texts) + translate('networking.contactitem.meetingrequest'),
    description: translateBag(item.title),
    company: item.persons.flatMap(({ id, company }) => (!sameId(id, userId) && company) || []).join(';'),
  };
}

export async function saveSpreadsheet(
  items: readonly AgendaItem[],
  userId: string | undefined,
  texts: I18nResource,
): Promise<void> {
  const workbook = await getNewWorkbook();
  workbook.addWorksheet(
    'agenda',
    columns.map(({ key, textKey, width }) => ({ key, width, header: texts.translate(textKey) })),
    items.map((item) => row(item, userId, texts)),
  );
  await workbook.save(`${toUrlSlug(texts.translate('networking.menu.agenda.sessions'))}.xlsx`);
}
