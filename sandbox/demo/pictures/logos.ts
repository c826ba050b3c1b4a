/** Logos of invented companies: a small mark beside the name. */
import { escapeXml } from '../text.ts';

/** Each mark fills a square of 64 with a main and a second colour. */
const marks: Record<string, (a: string, b: string) => string> = {
  wave: (a, b) =>
    `<circle cx="32" cy="32" r="30" fill="${a}"/><path d="M6 36q9-9 17 0t17 0 17 0" fill="none" stroke="#fff" stroke-width="5"/><path d="M10 47q8-8 15 0t15 0 14 0" fill="none" stroke="${b}" stroke-width="5"/>`,
  sun: (a, b) =>
    `<path d="M4 44a28 28 0 0 1 56 0Z" fill="${a}"/><rect x="4" y="49" width="56" height="5" fill="${b}"/><rect x="12" y="57" width="40" height="4" fill="${b}"/>`,
  parasol: (a, b) =>
    `<path d="M2 34a30 30 0 0 1 60 0q-7.500-7-15 0-7.500-7-15 0-7.500-7-15 0-7.500-7-15 0Z" fill="${a}"/><path d="M32 34v20a6 6 0 0 1-12 0" fill="none" stroke="${b}" stroke-width="5" stroke-linecap="round"/>`,
  leaf: (a, b) =>
    `<path d="M8 56C6 24 26 6 58 6c0 32-18 52-50 50Z" fill="${a}"/><path d="M8 58 40 24" stroke="${b}" stroke-width="4" stroke-linecap="round"/>`,
  beams: (a, b) =>
    `<path d="M4 14h56v11H4zM4 40h56v11H4z" fill="${a}"/><path d="M14 4h11v56H14zM40 4h11v56H40z" fill="${b}" fill-opacity=".82"/>`,
  arches: (a, b) =>
    `<path d="M4 60V32a14 14 0 0 1 28 0v28Z" fill="${a}"/><path d="M32 60V32a14 14 0 0 1 28 0v28Z" fill="${b}"/><path d="M14 60V36a4 4 0 0 1 8 0v24ZM42 60V36a4 4 0 0 1 8 0v24Z" fill="#fff"/>`,
  drop: (a, b) =>
    `<path d="M32 4c14 18 20 26 20 36a20 20 0 0 1-40 0c0-10 6-18 20-36Z" fill="${a}"/><path d="M22 42a10 10 0 0 0 10 10" fill="none" stroke="${b}" stroke-width="5" stroke-linecap="round"/>`,
  wheel: (a, b) =>
    `<circle cx="32" cy="32" r="26" fill="none" stroke="${a}" stroke-width="7"/><path d="M32 8v48M8 32h48M15 15l34 34M49 15 15 49" stroke="${b}" stroke-width="2.5"/><circle cx="32" cy="32" r="6" fill="${a}"/>`,
  bricks: (a, b) =>
    `<path d="M4 8h26v14H4zM34 8h26v14H34zM4 42h26v14H4zM34 42h26v14H34z" fill="${a}"/><path d="M4 25h12v14H4zM20 25h24v14H20zM48 25h12v14H48z" fill="${b}"/>`,
  boat: (a, b) =>
    `<path d="M4 40h56l-9 16H14Z" fill="${a}"/><path d="M30 6v30H10Z" fill="${b}"/><path d="M35 14v22h17Z" fill="${a}"/>`,
  house: (a, b) =>
    `<path d="M32 4 60 28v32H4V28Z" fill="${a}"/><path d="M24 60V40a8 8 0 0 1 16 0v20Z" fill="${b}"/>`,
  // Also stands in for a mark that isn't in this table, so logo() needs this key to stay.
  rings: (a, b) =>
    `<circle cx="23" cy="32" r="18" fill="${a}"/><circle cx="41" cy="32" r="18" fill="${b}" fill-opacity=".85"/>`,
  steps: (a, b) =>
    `<path d="M4 60V46h14V32h14V18h14V4h14v56Z" fill="${a}"/><circle cx="15" cy="17" r="9" fill="${b}"/>`,
  tree: (a, b) =>
    `<circle cx="32" cy="22" r="18" fill="${a}"/><circle cx="18" cy="32" r="12" fill="${a}"/><circle cx="46" cy="32" r="12" fill="${a}"/><path d="M29 34h6v27h-6z" fill="${b}"/>`,
  lamp: (a, b) =>
    `<path d="M29 4h6v14h-6z" fill="${a}"/><path d="M12 38a20 20 0 0 1 40 0Z" fill="${a}"/><path d="M20 43h24l8 17H12Z" fill="${b}"/>`,
  bird: (a, b) =>
    `<path d="M4 22c18-4 24 6 28 14 6-18 16-24 28-24-4 24-18 44-40 44 6-6 8-10 8-14C16 42 8 34 4 22Z" fill="${a}"/><circle cx="50" cy="20" r="3" fill="${b}"/>`,
  table: (a, b) =>
    `<ellipse cx="32" cy="24" rx="28" ry="12" fill="${a}"/><path d="M14 32l-6 28h6l7-26ZM50 32l6 28h-6l-7-26Z" fill="${b}"/>`,
};

export const markNames = Object.keys(marks);

/**
 * The main colour, then the second. fixedPalettes refers to these by position, so a new pair
 * belongs at the end. Their number must not be a multiple of three: logo() steps by three, which
 * with eight pairs visits 0, 3, 6, 1, 4, 7, 2 and 5, but with nine would reach just three of them.
 */
const palettes: [string, string][] = [
  ['#1c6a8c', '#8cc5d8'],
  ['#b4472b', '#f0b268'],
  ['#2f6f4f', '#a9cf8e'],
  ['#1d2433', '#e0a234'],
  ['#5b4a9c', '#e58f7b'],
  ['#9a3450', '#f2b8a2'],
  ['#2440d0', '#9fb0f5'],
  ['#7a5a1e', '#d9b65c'],
];

/** Marks with a fixed colour: a drop is blue, a leaf is green. */
const fixedPalettes: Record<string, number> = { wave: 0, drop: 0, sun: 1, leaf: 2, tree: 2, bricks: 7 };

/**
 * Three fonts against eight palettes, so the combination of both repeats after 24 variants, except
 * for marks with a fixed colour.
 */
const fonts = [
  'font-family="Lato,Helvetica Neue,Arial,sans-serif" font-weight="800"',
  'font-family="Georgia,Times New Roman,serif" font-weight="700"',
  'font-family="Lato,Helvetica Neue,Arial,sans-serif" font-weight="400" letter-spacing=".5"',
];

/** Long names take two lines, split at the space nearest to the middle. */
function lines(name: string): string[] {
  if (name.length < 11) return [name];
  const blanks = [...name].flatMap((letter, index) => (letter === ' ' ? [index] : []));
  const middle = name.length / 2;
  // “Agence du Grand Port” has 20 characters and spaces at 6, 9 and 15; 9 is nearest to 10, giving
  // “Agence du” and “Grand Port”. On a tie the earlier space wins, as the sort is stable.
  const cut = blanks.sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle))[0];
  // A long name without a space stays whole; otherwise the space itself is dropped.
  return cut === undefined ? [name] : [name.slice(0, cut), name.slice(cut + 1)];
}

/** An estimate, to which the text is then fitted: a picture only has the fonts of the device. */
function textWidth(text: string, size: number): number {
  // The patterns need their g flag, without which match() would stop at the first letter.
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  // A wide letter counts as 1.5 and a narrow one or a space as 0.6. “Ville” at size 32 is 5 - 3 ×
  // 0.4 = 3.8 letters, so 75 wide.
  const letters = text.length + 0.5 * count(/[mMwW&æ]/g) - 0.4 * count(/[fijlrt ’]/g);
  return Math.round(letters * size * 0.62);
}

/** `variant` varies the colours and the font from one logo to the next. */
export function logo(name: string, mark: string, variant: number): string {
  // Uses ?? rather than ||, because 0 is a valid position: the wave and the drop would otherwise
  // lose their blue.
  const [main, second] = palettes[fixedPalettes[mark] ?? (variant * 3) % palettes.length]!;
  const rows = lines(name);
  const size = rows.length > 1 ? 27 : 32;
  // The text starts at 78, which is 14 beyond the mark; the widest row settles the picture's
  // width.
  const width = 78 + Math.max(...rows.map((row) => textWidth(row, size)));
  const first = rows.length > 1 ? 27 : 43;
  // textLength makes the browser squeeze or stretch the row to the estimate, so that it ends
  // within the viewBox whichever font is used.
  const text = rows
    .map(
      (row, index) =>
        `<text x="78" y="${first + index * 30}" textLength="${textWidth(row, size)}" lengthAdjust="spacingAndGlyphs">${escapeXml(row)}</text>`,
    )
    .join('');
  // A margin of 8 all round: 16 more than the content in width, and 64 + 16 = 80 in height.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-8 -8 ${Math.round(width) + 16} 80">` +
    `${(marks[mark] ?? marks.rings!)(main, second)}<g fill="${main}" font-size="${size}" ${fonts[variant % fonts.length]}>${text}</g></svg>`
  );
}
