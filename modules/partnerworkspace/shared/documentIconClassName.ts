/**
 * Picks a file icon for a MIME type: the first matching pattern wins, and null or unmatched types
 * get 'velmar-file'.
 */
const icons: [RegExp, string][] = [
  [/png/i, 'velmar-png'],
  [/jpe?g/i, 'velmar-jpg'],
  [/pdf/i, 'velmar-pdf'],
  [/excel/i, 'velmar-xls'],
  [/word/i, 'velmar-doc'],
  [/powerpoint|presentation/i, 'velmar-ppt'],
];

export const documentIconClassName = (mimeType: string | null | undefined): string =>
  icons.find(([pattern]) => pattern.test(mimeType ?? ''))?.[1] ?? 'velmar-file';
