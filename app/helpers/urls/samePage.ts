/** The languages that the paths of the open event or website may name. */
let languages: readonly string[] = [];

export function setPathLanguages(supported: readonly string[] | null | undefined): void {
  languages = supported && supported.length > 1 ? supported : [];
}

function withoutLanguage(path: string): string {
  const segments = path.split('/').filter(Boolean);
  const position = segments.findIndex((segment) => languages.includes(segment));
  return segments.filter((_, index) => index !== position).join('/');
}

/**
 * Whether two paths lead to the same page. A change of language replaces the path and keeps the page, with all that was
 * typed there, while the earlier entries of the history keep the former language.
 */
export const isSamePage = (path: string, other: string): boolean =>
  withoutLanguage(path) === withoutLanguage(other);
