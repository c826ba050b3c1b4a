/** The shared helpers that feature modules use, plus `getBadgeInfo` and `saveFile`. */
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
