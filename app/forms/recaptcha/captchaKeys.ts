import type { FormTemplateGroup } from '#app/types/formTemplates.ts';
import { FieldTypes } from '../templates/fieldTypes.ts';

/** The fields of a form that hold the token of a captcha. */
export const captchaKeys = (groups: readonly FormTemplateGroup[] = []): string[] =>
  groups.flatMap((group) => [
    ...(group.fields ?? []).filter(({ type }) => type === FieldTypes.recaptcha).map(({ key }) => key),
    ...captchaKeys(group.groups),
  ]);

/** The index of the top-level group, and so of the form's page, that asks for a captcha; -1 without any. */
export const captchaPage = (groups: readonly FormTemplateGroup[] | null | undefined): number =>
  (groups ?? []).findIndex((group) => captchaKeys([group]).length > 0);
