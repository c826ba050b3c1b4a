import { getMoment } from '#app/components/labels/dates.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** The name of an export that is made today, without its extension. */
export const datedFileName = (textKey: string, { translate, i18n }: I18nResource): string =>
  `${translate(textKey)} - ${getMoment(i18n).format('L')}`;
