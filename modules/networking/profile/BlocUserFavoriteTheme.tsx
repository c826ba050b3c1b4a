/*
 * Shows one event theme as a switch and, while it is on, groups of tags for the networking domains
 * of that theme. The parent owns the preference and decides whether the theme is on; this
 * component keeps only the chosen keys. A click on a tag goes up from the tag group to `report`,
 * which updates the local choices and hands the parent a complete preference.
 */
import { useId, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type {
  EntityFieldTemplate,
  EntityTemplate,
  EventTheme,
  NetworkingPreferences,
} from '#app/types/records.ts';
import { interestKinds } from '../shared/preferences/NetworkingValuesTable.tsx';
import { SwitchRow } from './ProfilePanel.tsx';

type ThemePreference = NonNullable<NetworkingPreferences['themes']>[number];

interface BlocUserFavoriteThemeProps {
  eventTheme: EventTheme;
  eventThemeTemplate: EntityTemplate | undefined;
  /** Undefined while the theme is not one of the user's. */
  preference: ThemePreference | undefined;
  /**
   * Receives the whole preference after each change, or null when the theme is switched off.
   */
  onChange(preference: ThemePreference | null): void;
}

/**
 * Turns anything that is not an array, such as the undefined keys of a theme without a preference,
 * into an empty list, so that `includes` and spreading work below.
 */
const asList = (keys: unknown): string[] => (Array.isArray(keys) ? keys : []);

export function BlocUserFavoriteTheme(props: BlocUserFavoriteThemeProps) {
  const { eventTheme, eventThemeTemplate, preference, onChange } = props;
  const { translateBag } = useI18nResource();
  // Kept here, so that switching the theme off and on again brings the choices back.
  const [choices, setChoices] = useState({
    search: asList(preference?.search),
    propose: asList(preference?.propose),
  });
  const networkings = eventTheme.networkingdomains ?? [];

  // Local state and parent change together. For theme "t1" with "rain" picked under `search`, the
  // parent gets `{ eventThemeId: 't1', search: ['rain'], propose: [] }`.
  function report(changed: typeof choices) {
    setChoices(changed);
    onChange({ eventThemeId: eventTheme.id, ...changed });
  }

  // Switching off sends null and leaves `choices` untouched. The tags depend on `preference`, not
  // on `choices`, so they disappear although the keys are still held here.
  return (
    <section className="favoritetheme">
      <SwitchRow
        className="theme-header bloc-lightbg"
        label={translateBag(eventTheme.title)}
        checked={Boolean(preference)}
        onChange={(isFav) => (isFav ? report(choices) : onChange(null))}
      />
      {preference &&
        networkings.length > 0 &&
        interestKinds.map(({ flag, textKey }) => (
          <BlocUserFavoriteThemeNetworking
            key={flag}
            title={textKey}
            networkingdomains={eventThemeTemplate?.fields?.find(({ key }) => key === 'networkingdomains')}
            networkings={networkings}
            selected={choices[flag]}
            onChange={(keys) => report({ ...choices, [flag]: keys })}
          />
        ))}
    </section>
  );
}

interface DomainTagsProps {
  /** A text key. */
  title: string;
  /**
   * Supplies the labels of the domains. Without it, or without a matching value, a tag shows its
   * raw key.
   */
  networkingdomains: EntityFieldTemplate | undefined;
  networkings: readonly string[];
  selected: readonly string[];
  onChange(keys: string[]): void;
}

function BlocUserFavoriteThemeNetworking(props: DomainTagsProps) {
  const { title, networkingdomains, networkings, selected, onChange } = props;
  const { translateBag } = useI18nResource();
  // The same group is rendered for each interest kind of each theme, so a fixed id would occur
  // more than once on the page.
  const titleId = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a legend cannot be laid out beside the tags
    <div className="themenetworking" role="group" aria-labelledby={titleId}>
      <AppTextLabel component="h4" id={titleId} className="bloc-lighttext" i18n={title} />
      <div className="tags">
        {networkings.map((key) => {
          const isSelected = selected.includes(key);
          const label = networkingdomains?.valuesList?.find((value) => value.key === key)?.labels;
          // A click builds a new array and leaves `selected` as it is. From `['rain']`, clicking
          // "rain" reports `[]`, and clicking "wind" reports `['rain', 'wind']`.
          return (
            <button
              key={key}
              type="button"
              className={classNames('tag', isSelected ? 'selected bloc-darkaccentbg' : 'bloc-lightbg')}
              aria-pressed={isSelected}
              onClick={() =>
                onChange(isSelected ? selected.filter((other) => other !== key) : [...selected, key])
              }
            >
              <i className={isSelected ? 'velmar-box-checked' : 'velmar-box-blank'} />
              {translateBag(label) || key}
            </button>
          );
        })}
      </div>
    </div>
  );
}
