/*
 * Writes a workbook with the real library, catches the blob at the mocked saveFile, and unzips it
 * to check the XML parts inside.
 */
import { strFromU8, unzipSync } from 'fflate';
import { expect, it, vi } from 'vitest';
import { saveFile } from '#app/data/saveFile.ts';
import { getNewWorkbook } from './excelTools.ts';

vi.mock('#app/data/saveFile.ts', () => ({ saveFile: vi.fn() }));

it('saves a workbook with its headers, rows and creator', async () => {
  const workbook = await getNewWorkbook();
  const columns = [
    { key: 'name', header: 'Name', width: 50 },
    { key: 'stand', header: 'Stand' },
  ];
  // Each row tests one risk: an ampersand that needs escaping, a text that looks like a formula,
  // and 40,000 characters where a cell holds 32,767.
  workbook.addWorksheet('exhibitors', columns, [
    { name: 'Bois & Eau', stand: null },
    { name: '=1+1', stand: 4 },
    { name: 'a'.repeat(40_000) },
  ]);
  await workbook.save('exhibitors.xlsx');

  const [file, name, type] = vi.mocked(saveFile).mock.lastCall ?? [];
  expect([name, type]).toEqual([
    'exhibitors.xlsx',
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  ]);
  const parts = unzipSync(new Uint8Array(await (file as Blob).arrayBuffer()));
  // A missing part reads as an empty text, so the expectation fails with a clear difference.
  const read = (part: string) => strFromU8(parts[part] ?? new Uint8Array());
  const texts = [...read('xl/sharedStrings.xml').matchAll(/<t[^>]*>([^<]*)/g)].map(([, text]) => text);
  // The empty cells add no text, and the number 4 is stored in the sheet itself.
  expect(texts).toEqual(['Name', 'Stand', 'Bois &amp; Eau', '=1+1', 'a'.repeat(32_767)]);
  expect(read('xl/worksheets/sheet1.xml')).toMatch(/<v>4<\/v>/);
  expect(read('docProps/core.xml')).toContain('<dc:creator>velmar</dc:creator>');
  expect(read('_rels/.rels')).toContain('docProps/core.xml');
});
