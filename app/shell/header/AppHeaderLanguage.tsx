/*
 * Shows one button per supported language and marks the current one, visually and for screen
 * readers.
 */
import { classNames } from '#app/helpers/classNames.ts';
import { useLanguageChoice } from '../useLanguageChoice.ts';
import type { AppHeaderProps } from './headerTypes.ts';

export function AppHeaderLanguage({
  i18n: { supported, currentLanguageCode },
}: Pick<AppHeaderProps, 'i18n'>) {
  // This returns a function that is called with a code during rendering and must give back the
  // click handler.
  const choose = useLanguageChoice();
  // With fewer than two languages there is nothing to choose.
  if (!supported || supported.length < 2) return null;
  return (
    <div className="menu-languages">
      {supported.map((code) => {
        const isCurrent = code === currentLanguageCode;
        return (
          <button
            key={code}
            type="button"
            className={classNames('lng clickable', isCurrent && 'current')}
            aria-current={isCurrent || undefined}
            onClick={choose(code)}
          >
            <span className={isCurrent ? 'bloc-accent' : undefined}>{code}</span>
          </button>
        );
      })}
    </div>
  );
}
