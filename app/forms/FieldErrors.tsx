/*
 * Shows the messages of a field's errors in one alert, whose id lets an input refer to it as its
 * description.
 */
import './texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { FieldValidationError } from './formTypes.ts';
import type { FieldDescriptor } from './templates/descriptorTypes.ts';

interface FieldErrorsProps {
  id: string;
  errors: readonly FieldValidationError[];
  customMessages: FieldDescriptor['validations'];
}

export function FieldErrors({ id, errors, customMessages }: FieldErrorsProps) {
  // A message is sought in this order: the entry's own text in the current language, the common
  // text for the code with its limits filled in, the entry's text through translateBag, and last
  // the general one for invalid fields.
  const { translate, translateBag, i18n } = useI18nResource();
  return (
    <div id={id} className="fielderror" role="alert">
      <i className="velmar-warning" aria-hidden="true" />
      {errors.map(({ error, min, max }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a code may occur twice, and the messages have no state
        <div key={index} className="msg">
          {textIn(customMessages?.[error], i18n.currentLanguageCode) ||
            translate(
              `fieldvalidation.${error}`,
              { minCharacters: min, maxCharacters: max },
              // An error of an organiser's own may have no text.
              translateBag(customMessages?.[error]) || translate('fieldvalidation.invalid'),
            )}
        </div>
      ))}
    </div>
  );
}
