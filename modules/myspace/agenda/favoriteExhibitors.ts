/*
 * Turns the user's favourites into exhibitor records and writes such records to an Excel workbook.
 * The two functions share no state: a caller passes the list it got from the first to the second,
 * so the export holds the rows it is given, in their order.
 */
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { toUrlSlug } from '#app/helpers/texts/text.ts';
import { getNewWorkbook } from '#app/shell/excelTools.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { Exhibitor } from '#app/types/records.ts';
import type { EventState, UserState } from '#app/types/state.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

/** In the stored order of the user's favourites. */
export function getFavoriteExhibitors(
  { data }: EventState,
  { currentUser }: UserState,
  filter: readonly FilterExpression[] | undefined,
): Exhibitor[] {
  const matches = getPredicate<Exhibitor>(filter);
  // Inactive favourites go first. The inner `?? []` makes flatMap drop a favourite whose exhibitor
  // isn't in the event data, so the result may be shorter than the list of favourites.
  return (currentUser?.data.favoriteExhibitors.data ?? [])
    .filter(({ status }) => status === 'Active')
    .flatMap(({ exhibitorId }) => data?.exhibitors.findOne({ id: exhibitorId }) ?? [])
    .filter((exhibitor) => matches(exhibitor));
}

/**
 * `key` is both the exhibitor's property and the worksheet's column key, so header and cells stay
 * matched.
 */
const columns = [
  { key: 'name', textKey: 'myagenda.favoriteexhibitors.export.name', width: 50 },
  { key: 'description', textKey: 'myagenda.favoriteexhibitors.export.description', width: 100 },
  { key: 'standnumber', textKey: 'myagenda.favoriteexhibitors.export.standnumber', width: 50 },
  { key: 'website', textKey: 'myagenda.favoriteexhibitors.export.website', width: 50 },
];

export async function exportExhibitors(
  exhibitors: readonly Exhibitor[],
  { translate, translateBag }: I18nResource,
): Promise<void> {
  // Objects are taken for labels per language and translated; other values become strings, so 12
  // is written as "12", and undefined leaves the cell without a value.
  const cell = (value: unknown) =>
    typeof value === 'object' ? translateBag(value as Label) : value?.toString();
  const workbook = await getNewWorkbook();
  workbook.addWorksheet(
    'exhibitors',
    columns.map(({ key, textKey, width }) => ({ key, width, header: translate(textKey) })),
    exhibitors.map((exhibitor) => Object.fromEntries(columns.map(({ key }) => [key, cell(exhibitor[key])]))),
  );
  await workbook.save(`${toUrlSlug(translate('networking.menu.agenda.exhibitors'))}.xlsx`);
}
