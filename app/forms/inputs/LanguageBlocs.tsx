import './LanguageBlocs.css';
import type { ReactNode } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { classNames } from '#app/helpers/classNames.ts';

const query = { M: { minWidth: 600 }, L: { minWidth: 900 } };

/** Places its languages side by side where there is room. */
export function LanguageGrid({ showsCodes, children }: { showsCodes: boolean; children: ReactNode }) {
  return (
    <ContainerQuery
      stateName="i18ninput"
      query={query}
      className={classNames('i18ninput', showsCodes && 'multiple')}
    >
      {children}
    </ContainerQuery>
  );
}

interface LanguageBlocProps {
  language: string;
  inputId: string;
  /** The id of the language code; without one the code is not shown. */
  labelId: string | undefined;
  children: ReactNode;
}

export function LanguageBloc({ language, inputId, labelId, children }: LanguageBlocProps) {
  return (
    <div className="i18ninput-bloc">
      {labelId && (
        <label id={labelId} className="i18nlabel" htmlFor={inputId}>
          {language}
        </label>
      )}
      {children}
    </div>
  );
}

interface LanguageBlocsProps {
  languages: readonly string[];
  /** Shows the language code even if there is only one language. */
  showLng?: boolean | undefined;
  inputId(language: string): string;
  /** Renders one language's control; `labelId` is the id of its language code, if that is shown. */
  children(language: string, labelId: string | undefined): ReactNode;
}

/** One control per language. */
export function LanguageBlocs({ languages, showLng, inputId, children }: LanguageBlocsProps) {
  const showsCodes = showLng || languages.length > 1;
  return (
    <LanguageGrid showsCodes={showsCodes}>
      {languages.map((language) => {
        const labelId = showsCodes ? `${inputId(language)}-code` : undefined;
        return (
          <LanguageBloc key={language} language={language} inputId={inputId(language)} labelId={labelId}>
            <div className="input-wrapper">{children(language, labelId)}</div>
          </LanguageBloc>
        );
      })}
    </LanguageGrid>
  );
}
