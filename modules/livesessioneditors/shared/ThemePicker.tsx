/*
 * Offers the bloc themes in a popover, behind either a labelled field or a compact button. Both
 * take their text and click handler from `useThemePicker`, which opens `ThemesList` and reports
 * what it resolves with. The trigger and the list both use `useThemeChoices`, so the name on the
 * trigger is that of the checked entry. The selection itself belongs to the parent and changes
 * here only through its props.
 */
import '../texts/register.ts';
import './ThemePicker.css';
import type { MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { useLatest } from '../controls/useLatest.ts';
import { Choice, ChoiceList } from './ChoiceList.tsx';

interface ThemeSelection {
  /** A bloc theme's id, "none" for no theme, or null for the default. */
  themeid?: string | null;
  visualconfig?: VisualConfiguration | null;
}

export interface ThemePickerProps extends ThemeSelection {
  popovermgr: PopoverManagerHandle;
  onChange(themeid: string | null): void;
}

/**
 * A null `id` is a real choice, the default theme, and not a missing value.
 */
interface ThemeChoice {
  id: string | null;
  name: string;
}

function useThemeChoices({ themeid, visualconfig }: ThemeSelection) {
  const { translate } = useI18nResource();
  const none: ThemeChoice = { id: 'none', name: translate('livesessionboard.behavioreditor.theme.none') };
  const byDefault: ThemeChoice = {
    id: null,
    name: translate('livesessionboard.behavioreditor.theme.default'),
  };
  // A theme without an id cannot be stored, so it is left out; one without a name shows its id.
  // For example, `[{ id: 'dark' }, { name: 'Light' }]` gives one choice, with "dark" as both id
  // and name.
  const themes = (visualconfig?.blocThemes ?? []).flatMap(({ id, name }) =>
    id ? [{ id, name: name || id }] : [],
  );
  // An id that matches no listed theme falls back to the default entry, just as null and undefined
  // do.
  const current = [...themes, none].find(({ id }) => id === themeid) ?? byDefault;
  // `current` is one of the objects in `choices`, which lets the list mark it by identity.
  return { choices: [none, byDefault, ...themes], current };
}

function ThemesList({ onCompleted, ...selection }: ThemeSelection & DismissProps<string | null>) {
  const { choices, current } = useThemeChoices(selection);
  return (
    <ChoiceList>
      {choices.map((choice) => (
        <Choice key={choice.id ?? ''} selected={choice === current} onChoose={() => onCompleted(choice.id)}>
          {choice.name}
        </Choice>
      ))}
    </ChoiceList>
  );
}

function useThemePicker({ popovermgr, onChange, themeid, visualconfig }: ThemePickerProps) {
  const selection = { themeid, visualconfig };
  // The parent may render again while the popover is open, so the handler is looked up only when
  // the choice arrives.
  const report = useLatest(onChange);

  async function open(event: MouseEvent) {
    const choice = await popovermgr.popoverPortal(
      claimClick(event),
      ThemesList,
      selection,
      'livesessionthemepicker',
    );
    // Null chooses the default theme; only undefined is a dismissal.
    if (choice !== undefined) report.current(choice);
  }

  return { name: useThemeChoices(selection).current.name, open };
}

/**
 * `aria-labelledby` joins the field's label and the name inside the button, so that a screen
 * reader announces both the setting and its current theme.
 */
export function ThemePicker(props: ThemePickerProps) {
  const { name, open } = useThemePicker(props);
  return (
    <Field className="themepicker" label={<AppTextLabel i18n="livesessionboard.behavioreditor.theme" />}>
      {({ id, 'aria-labelledby': labelId }) => (
        <button
          id={id}
          type="button"
          className="themepicker-value plainbtn"
          aria-labelledby={`${labelId} ${id}-name`}
          aria-haspopup="dialog"
          onClick={open}
        >
          <span id={`${id}-name`}>{name}</span>
          <i className="velmar-chevron-down" aria-hidden="true" />
        </button>
      )}
    </Field>
  );
}

export function ThemePickerButton(props: ThemePickerProps) {
  const { name, open } = useThemePicker(props);
  // The button's text is only the theme's name, so the title has to tell which setting it changes.
  const title = useI18nResource().translate('livesessionboard.behavioreditor.theme');
  return (
    <button
      type="button"
      className="themepickerbutton plainbtn"
      title={title}
      aria-haspopup="dialog"
      onClick={open}
    >
      <i className="velmar-palette" aria-hidden="true" />
      {name}
    </button>
  );
}
