/*
 * Draws a search box with its button, both controlled by the caller. Each edit goes out through
 * onChange and comes back as value, while Enter and the button lead to the same onSearch. An Enter
 * that merely confirms a word in an input method is ignored, as the event is still composing then.
 */
import './SearchBar.css';
import type { ComponentProps } from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';

interface SearchBarProps extends Pick<ComponentProps<'input'>, 'ref'> {
  value: string;
  onChange(value: string): void;
  /**
   * Gets no term, so the caller searches for the text it holds. A click passes its event along,
   * which would fill an optional parameter.
   */
  onSearch(): void;
  /** Disables the button only: Enter may still replace a search that is under way. */
  isSearching?: boolean;
}

export function SearchBar({ ref, value, onChange, onSearch, isSearching }: SearchBarProps) {
  const name = useI18nResource().translate('actions.search');
  return (
    <div className="searchbar">
      <VelMarInput
        ref={ref}
        type="search"
        enterKeyHint="search"
        autoComplete="off"
        autoCorrect="off"
        autoCapitalize="none"
        spellCheck={false}
        aria-label={name}
        placeholder={name}
        value={value}
        onChange={({ target }) => onChange(target.value)}
        onKeyDown={({ key, nativeEvent }) => key === 'Enter' && !nativeEvent.isComposing && onSearch()}
      />
      <button type="button" className="btnsearch" aria-label={name} disabled={isSearching} onClick={onSearch}>
        <i className="velmar-search" aria-hidden="true" />{' '}
        <AppTextLabel i18n="actions.search" className="label" />
      </button>
    </div>
  );
}
