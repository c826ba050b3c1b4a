import type { Feature } from 'write-excel-file/universal';
import { saveFile } from '#app/data/saveFile.ts';
import { escapeHtml } from '#app/helpers/texts/html.ts';

/** Spreadsheet export, for the user's agenda, contacts and favourite exhibitors. */

type CellValue = string | number | boolean | null | undefined;

export interface WorksheetColumn {
  /** The row property that the column shows. */
  key: string;
  header: string;
  /** In characters. */
  width?: number;
}

export interface Workbook {
  creator: string;
  created: Date;
  modified: Date;
  /** Headers are bold, and long texts wrap. A text that no cell can hold is cut. */
  addWorksheet(name: string, columns: WorksheetColumn[], rows: Record<string, CellValue>[]): void;
  /** Saves the file on the user's device. The name must end in ".xlsx". */
  save(fileName: string): Promise<void>;
}

const fileType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** Lazy-loads the spreadsheet library. */
export const getExcelTools = async () => ({ Excel: await import('./excelWriter.ts') });

export async function getNewWorkbook(): Promise<Workbook> {
  const { Excel } = await getExcelTools();
  const sheets: Parameters<typeof Excel.default>[0] = [];
  const now = new Date();
  const workbook: Workbook = {
    creator: 'velmar',
    created: now,
    modified: now,
    addWorksheet(name, columns, rows) {
      const headers = columns.map(({ header }) => ({ value: header, fontWeight: 'bold' as const }));
      const fitted = (value: CellValue) =>
        typeof value === 'string' ? value.slice(0, Excel.maxCellLength) : (value ?? undefined);
      const cells = rows.map((row) => columns.map(({ key }) => ({ value: fitted(row[key]), wrap: true })));
      sheets.push({
        sheet: name,
        columns: columns.map(({ width }) => ({ width })),
        data: [headers, ...cells],
      });
    },
    async save(fileName) {
      const file = await Excel.default(sheets, { features: [documentProperties(workbook)] }).toBlob();
      saveFile(file, fileName, fileType);
    },
  };
  return workbook;
}

const part = 'docProps/core.xml';
const packageSchema = 'http://schemas.openxmlformats.org/package/2006';

/** Adds the creator and the dates, which the library omits. */
function documentProperties({ creator, created, modified }: Workbook): Feature<Blob> {
  const date = (name: string, value: Date) =>
    `<dcterms:${name} xsi:type="dcterms:W3CDTF">${value.toISOString()}</dcterms:${name}>`;
  const properties = `<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<cp:coreProperties xmlns:cp="${packageSchema}/metadata/core-properties" xmlns:dc="http://purl.org/dc/elements/1.1/" xmlns:dcterms="http://purl.org/dc/terms/" xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance"><dc:creator>${escapeHtml(creator)}</dc:creator>${date('created', created)}${date('modified', modified)}</cp:coreProperties>`;
  return {
    files: {
      transform: {
        '[Content_Types].xml': {
          insert: () =>
            `<Override PartName="/${part}" ContentType="application/vnd.openxmlformats-package.core-properties+xml"/>`,
        },
        '_rels/.rels': {
          insert: () =>
            `<Relationship Id="about" Type="${packageSchema}/relationships/metadata/core-properties" Target="${part}"/>`,
        },
      },
      write: { files: () => ({ [part]: properties }) },
    },
  };
}
