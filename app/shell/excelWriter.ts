/** Gives the library's chunk a name, by which it is prefetched for use offline. */
export { default } from 'write-excel-file/universal';
