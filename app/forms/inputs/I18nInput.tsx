import '../texts/register.ts';
import { type AriaAttributes, type MouseEvent, useId } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { DelayedTextInput } from './DelayedTextInput.tsx';
import { LanguageBloc, LanguageGrid } from './LanguageBlocs.tsx';

/** ARIA attributes go to every input. Name them with `aria-labelledby` or `aria-label`; the language is appended. */
interface SharedProps extends AriaAttributes {
  readOnly?: boolean;
  multiline?: boolean;
  /** Offers a button that calls `onEdit`; multi-line only. */
  richtext?: boolean;
  /** Opens an outside editor on one language's text. Change `stamp` to show the result. */
  onEdit?(text: string): Promise<string | null | undefined>;
  maxLength?: number;
  minLength?: number;
  placeholder?: string;
  /** The prefix of the inputs' ids, which end with the language code. */
  htmlFor?: string;
  fieldName?: string;
  /** The inputs are uncontrolled: only a new stamp reloads them from `value`. */
  stamp?: unknown;
}

export interface I18nLngInputProps extends SharedProps {
  lng: string;
  showLngCode?: boolean;
  value: string;
  onChange(text: string): void;
}

export function I18nLngInput({
  lng,
  showLngCode,
  richtext,
  onEdit,
  htmlFor,
  fieldName,
  ...input
}: I18nLngInputProps) {
  const { translate } = useI18nResource();
  const generatedId = useId();
  const id = (htmlFor ?? generatedId) + lng;
  const codeId = showLngCode ? `${id}-code` : undefined;
  const { 'aria-labelledby': labelledBy, 'aria-label': label } = input;

  async function edit(event: MouseEvent) {
    claimClick(event);
    try {
      const text = await onEdit?.(input.value);
      if (text != null) input.onChange(text);
    } catch (error) {
      getLogger('UI').error('the rich text editor failed', error);
    }
  }

  return (
    <LanguageBloc language={lng} inputId={id} labelId={codeId}>
      <DelayedTextInput
        {...input}
        id={id}
        lang={lng}
        data-field={fieldName}
        data-lng={lng}
        aria-labelledby={labelledBy && showLngCode ? `${labelledBy} ${codeId}` : labelledBy}
        aria-label={label && showLngCode ? `${label} ${lng}` : label}
      />
      {input.multiline && richtext && onEdit && !input.readOnly && (
        <button
          type="button"
          className="btnrichtext iconbtn"
          aria-label={translate('i18ninput.edit')}
          onClick={edit}
        >
          <i className="velmar-pencil" aria-hidden="true" />
        </button>
      )}
    </LanguageBloc>
  );
}

export interface I18nInputProps extends SharedProps {
  languages?: readonly string[] | null;
  value?: LanguageBag | null;
  /** Receives null when every text is empty. Texts of languages that are not shown are kept. */
  onChange(bag: LanguageBag | null): void;
  /** Shows the language code even when there is only one. */
  showLng?: boolean;
}

/** Edits one text per language. */
export function I18nInput({ languages, value, onChange, showLng, ...shared }: I18nInputProps) {
  const showLngCode = showLng || (languages?.length ?? 0) > 1;

  function change(language: string, text: string) {
    const bag = { ...value, [language]: text };
    onChange(Object.values(bag).some(Boolean) ? bag : null);
  }

  return (
    <LanguageGrid showsCodes={showLngCode}>
      {languages?.map((language) => (
        <I18nLngInput
          key={language}
          {...shared}
          lng={language}
          showLngCode={showLngCode}
          value={value?.[language] ?? ''}
          onChange={(text) => change(language, text)}
        />
      ))}
    </LanguageGrid>
  );
}
