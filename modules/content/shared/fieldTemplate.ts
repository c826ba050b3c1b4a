export { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
