import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { SearchText } from './personSearch.ts';

interface BlocSearchInputProps {
  search: SearchText;
  /** The text key of the accessible name. */
  i18n: string;
}

/** The search box of a list of people. */
export function BlocSearchInputComponent({ search, i18n }: BlocSearchInputProps) {
  const { translate } = useI18nResource();
  return (
    <SearchField
      label={translate(i18n)}
      placeholder={translate('networking.contacts.searchplaceholder')}
      value={search.typed}
      onChange={search.onChange}
      onKeyDown={({ key }) => key === 'Enter' && search.onSubmit()}
    />
  );
}
