/** What feature modules use of the shared helpers, with the two that need the device. */
export {
  arraysEqual,
  cleanLabels,
  combineOrPredicate,
  combinePredicate,
  cssVariable,
  ellipsisizeString,
  getAbsoluteUrl,
  getColorBrightness,
  getPropertyValue,
  guid,
  hexToRgb,
  removeDiacritics,
  replaceAll,
  safeJSON,
  sanitizeHtmlString,
  setPropertyValue,
  styleObject,
  textColorFor,
  toUrlSlug,
  until,
} from '#app/helpers/utils.ts';
export { getBadgeInfo } from './badgeInfo.ts';
export { saveFile } from './saveFile.ts';
