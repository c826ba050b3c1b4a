/*
 * Joins the matched URL, the language and a path into page URLs; content paths pass through
 * unchanged.
 */
import { pathCombine } from '#app/helpers/utils.ts';
import type { UrlService } from '#app/types/pages.ts';
import type { I18nState } from '#app/types/texts.ts';

/** Builds page URLs under the URL that the shell's route matched. */
export function makeUrlService(
  matchedUrl: string,
  { supported, currentLanguageCode }: Pick<I18nState, 'supported' | 'currentLanguageCode'>,
): UrlService {
  // A language segment appears only with two or more supported languages and a current one.
  const language = (supported?.length ?? 0) > 1 ? (currentLanguageCode ?? '') : '';
  return {
    pageUrl: (path, withoutLanguage) => `/${pathCombine(matchedUrl, withoutLanguage ? '' : language, path)}`,
    contentUrl: (path) => path,
  };
}
