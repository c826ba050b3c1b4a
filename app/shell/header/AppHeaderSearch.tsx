/*
 * Shows a search button that opens a text field, and turns a submitted term into a visit to the
 * search page. The field keeps its own value and is read through a ref, so typing does not
 * re-render the header. The first input loads the search module and lets it initialise, while
 * losing focus closes the field. Submitting ends with a blur and so closes it the same way.
 */
import { type FormEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { searchModule } from '#app/pages/loading/moduleLoader.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { EventState } from '#app/types/state.ts';

type InitSearch = (language: string | null, event: EventState) => unknown;

/** The header's search field. It builds the search index while the user types, then opens the search page. */
export function AppHeaderSearch({ event, i18n }: Pick<PageInputs, 'event' | 'i18n'>) {
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  const { translate } = useI18nResource();
  const [isOpen, setOpen] = useState(false);
  const input = useRef<HTMLInputElement>(null);
  // A ref, because the change needs no render and must be visible to the next input event
  // immediately.
  const isPrepared = useRef(false);
  const settings = event.detail?.configuration?.companion?.globalSearch as { enabled?: boolean } | undefined;
  // This return has to stay below the hooks, since React needs the same hooks in the same order
  // when the setting changes.
  if (!settings?.enabled) return null;

  const open = () => {
    // Phones only open the keyboard when focus is set synchronously within the tap.
    flushSync(() => setOpen(true));
    input.current?.focus();
  };
  const prepare = async () => {
    if (isPrepared.current) return;
    // Set before the first await, so that further keystrokes during loading don't start a second
    // preparation.
    isPrepared.current = true;
    try {
      const { initIfNecessary } = (await searchModule()) as { initIfNecessary?: InitSearch };
      // The call is skipped if the module doesn't export the function.
      initIfNecessary?.(i18n.currentLanguageCode, event);
    } catch (error) {
      // A failed preparation is only logged, and the form can still be submitted.
      getLogger('UI').warn('the search cannot be prepared', error);
    }
  };
  const search = (submit: FormEvent) => {
    // Keeps the browser from submitting the form itself, which would load a new document.
    submit.preventDefault();
    const field = input.current;
    if (!field) return;
    // Encoding keeps the term in one parameter: "R&D" becomes "R%26D", so the ampersand doesn't
    // start another. The value must be read before it is cleared below.
    history.push(urlservice.pageUrl(`/search?searchterm=${encodeURIComponent(field.value)}`));
    field.value = '';
    field.blur();
  };

  const name = translate('actions.search');
  return (
    <div className={classNames('appheader-search', isOpen && 'active')}>
      <div className="appheader-search-input">
        {/* biome-ignore lint/a11y/useSemanticElements: the element "search" has no way to submit */}
        <form className="appheader-search-input-content" role="search" onSubmit={search}>
          <VelMarInput
            ref={input}
            type="search"
            enterKeyHint="search"
            aria-label={name}
            placeholder={name}
            onInput={prepare}
            onBlur={() => setOpen(false)}
            onKeyDown={({ key, currentTarget }) => key === 'Escape' && currentTarget.blur()}
          />
          <button
            type="submit"
            className="triggersearchbtn iconbtn"
            aria-label={name}
            // Prevents the blur, which would close the field before the click fires.
            onMouseDown={(event) => event.preventDefault()}
          >
            <i className="velmar-search" />
          </button>
        </form>
      </div>
      <div className="appheader-search-action">
        <button
          type="button"
          className="searchbtn iconbtn"
          aria-label={name}
          aria-expanded={isOpen}
          onClick={open}
        >
          <i className="velmar-search" />
        </button>
      </div>
    </div>
  );
}
