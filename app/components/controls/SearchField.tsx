import './SearchField.css';
import { type ComponentProps, type KeyboardEvent, useImperativeHandle, useRef } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { useI18nResource } from '../labels/I18NStateContext.tsx';
import { VelMarInput } from './VelMarInput.tsx';

export interface SearchFieldProps extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> {
  value: string;
  onChange(value: string): void;
  /** The accessible name, and the default placeholder. "Search" when omitted. */
  label?: string | undefined;
}

/** A search input with a clear button. `className` goes to the wrapper, other attributes to the input. */
export function SearchField({
  value,
  onChange,
  label,
  className,
  onKeyDown,
  ref,
  ...attributes
}: SearchFieldProps) {
  const { translate } = useI18nResource();
  const input = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => input.current!, []);
  const name = label ?? translate('actions.search');

  function clear() {
    onChange('');
    input.current?.focus();
  }

  function handleKey(event: KeyboardEvent<HTMLInputElement>) {
    onKeyDown?.(event);
    // The results are there already: a phone's keyboard would only hide them.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) input.current?.blur();
    if (event.key !== 'Escape' || !value || event.defaultPrevented || event.nativeEvent.isComposing) return;
    // The first Escape clears the text; only the next one closes a surrounding popover.
    event.preventDefault();
    event.stopPropagation();
    clear();
  }

  return (
    <div className={classNames('searchfield', className)}>
      <i className="searchfield-icon velmar-search" aria-hidden="true" />
      <VelMarInput
        aria-label={name}
        placeholder={name}
        enterKeyHint="search"
        autoComplete="off"
        autoCorrect="off"
        autoCapitalize="none"
        spellCheck={false}
        {...attributes}
        ref={input}
        type="search"
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={handleKey}
      />
      {value && !attributes.disabled && !attributes.readOnly && (
        <button
          type="button"
          className="searchfield-clear iconbtn"
          aria-label={translate('actions.clearsearch')}
          onClick={clear}
        >
          <i className="velmar-cancel" aria-hidden="true" />
        </button>
      )}
    </div>
  );
}
