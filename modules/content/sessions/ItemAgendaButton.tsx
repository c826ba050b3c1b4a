/*
 * Renders the agenda button of a session in a list. The label, checked state and action come from
 * getItemButton, while useAgendaButton supplies the conditions for showing it and the handlers
 * that the action picks from. With showLabel the button holds visible text and an optional icon;
 * without it the icon becomes a class of the button, and the text moves to aria-label and title.
 * Failures leave through onFailure as a code, so the parent decides how to show them.
 */
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { Session } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { useIsRegistered } from '../shared/registrations.ts';
import { getItemButton, type ItemButton } from './agendaButtonRules.ts';
import { useAgendaButton } from './useAgendaButton.ts';

export interface FavoriteOptions {
  /**
   * Overrides per state. A label missing here, or without text in the current language, falls back
   * to textKeys.
   */
  labels?: Partial<Record<ItemButton['label'], LanguageBag>>;
  velmarIcon?: string;
  showLabel?: boolean;
  /** Only with `showLabel`. */
  hideIcon?: boolean;
}

const textKeys: Record<ItemButton['label'], string> = {
  forallattendees: 'session.forallattendees',
  full: 'session.full',
  remove: 'session.removefromagenda',
  add: 'session.addtoagenda',
};

/** A plus becomes a check once the session is in the agenda. */
function iconOf({ velmarIcon = '' }: FavoriteOptions, isChecked: boolean): string {
  // Only velmar-plus has a checked form. Another icon stays as it is in both states, and a missing
  // or empty one becomes velmar-calendar.
  return isChecked && velmarIcon === 'velmar-plus' ? 'velmar-check' : velmarIcon || 'velmar-calendar';
}

interface ItemAgendaButtonProps {
  session: Session;
  options: FavoriteOptions | undefined;
  onFailure(code: number): void;
}

export function ItemAgendaButton({ session, options = {}, onFailure }: ItemAgendaButtonProps) {
  const { labels, showLabel, hideIcon } = options;
  const { translate, i18n } = useI18nResource();
  const { isOffered, isEventOver, isBusy, ...handlers } = useAgendaButton(session, onFailure);
  const { label, isChecked, action } = getItemButton(session, useIsRegistered(session.id));
  // This return has to stay below the hook calls above, because React needs the same hooks in the
  // same order on each render.
  if (!isOffered || isEventOver) return null;

  const icon = iconOf(options, isChecked);
  const customText = textIn(labels?.[label], i18n.currentLanguageCode);
  const text = translate(customText || textKeys[label]);
  return (
    <button
      type="button"
      className={classNames(
        'action favaction lightbtn',
        isChecked && 'checked',
        showLabel ? 'with-label' : `${icon} iconbtn`,
        action ? !isBusy && 'clickable' : 'not-allowed',
      )}
      disabled={!action}
      aria-busy={isBusy || undefined}
      aria-label={showLabel ? undefined : text}
      title={showLabel ? undefined : text}
      onClick={action && handlers[action]}
    >
      {showLabel && !hideIcon && <i className={icon} aria-hidden />}
      {showLabel && <span className={customText || label !== 'add' ? 'actiontext' : undefined}>{text}</span>}
      {!showLabel && isBusy && (
        <span className="asyncloader">
          <Loader component="span" />
        </span>
      )}
    </button>
  );
}
