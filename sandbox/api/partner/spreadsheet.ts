import writeExcelFile, { maxCellLength } from '#app/shell/excelWriter.ts';
import { valueAt } from '../../query.ts';
import { type ApiCall, ApiError } from '../../routes.ts';

const contentType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * An .xlsx file with a row per record. Its columns are the request's `ColumnLabels` and then `moreColumns`; a column's
 * name is a path into the record, such as "Person.IsRegistered".
 */
export async function spreadsheetResponse(
  call: ApiCall,
  records: object[],
  moreColumns: Record<string, string> = {},
): Promise<Response> {
  const requested = Object.entries(call.fields.ColumnLabels ?? {});
  if (requested.length === 0) throw new ApiError(400, 'The export needs ColumnLabels.');
  const columns = [...requested, ...Object.entries(moreColumns)];
  const rows = records.map((record) => columns.map(([path]) => valueAt(record, path) ?? ''));
  const cells = [columns.map(([, label]) => label), ...rows].map((row) =>
    row.map((value) => String(value).slice(0, maxCellLength)),
  );
  return new Response(await writeExcelFile(cells).toBlob(), { headers: { 'content-type': contentType } });
}
