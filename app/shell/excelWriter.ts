/** Gives the library's chunk a name, by which it is prefetched for use offline. */
export { default } from 'write-excel-file/universal';

/** In characters. Excel takes a file with a longer text in a cell for a damaged one. */
export const maxCellLength = 32_767;
