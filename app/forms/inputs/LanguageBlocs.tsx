import './LanguageBlocs.css';
import type { ReactNode } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { classNames } from '#app/helpers/classNames.ts';

const query = { M: { minWidth: 600 }, L: { minWidth: 900 } };

interface LanguageBlocsProps {
  languages: readonly string[];
  /** Shows the language code even if there is only one language. */
  showLng?: boolean | undefined;
  inputId(language: string): string;
  /** Renders one language's control; `labelId` is the id of its language code, if that is shown. */
  children(language: string, labelId: string | undefined): ReactNode;
}

/** One control per language, side by side where there is room. */
export function LanguageBlocs({ languages, showLng, inputId, children }: LanguageBlocsProps) {
  const showsCodes = showLng || languages.length > 1;
  return (
    <ContainerQuery
      stateName="i18ninput"
      query={query}
      className={classNames('i18ninput', showsCodes && 'multiple')}
    >
      {languages.map((language) => {
        const labelId = showsCodes ? `${inputId(language)}-code` : undefined;
        return (
          <div key={language} className="i18ninput-bloc">
            {labelId && (
              <label id={labelId} className="i18nlabel" htmlFor={inputId(language)}>
                {language}
              </label>
            )}
            <div className="input-wrapper">{children(language, labelId)}</div>
          </div>
        );
      })}
    </ContainerQuery>
  );
}
