/*
 * Holds the typed text and passes it to the search page through the URL. The search service is
 * imported only at the first change of the text, so pages that show the box don't load it up front
 * through this component.
 */
import { useRef, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { SearchBar } from './SearchBar.tsx';

/** A search box for any page. It builds the index while the user types, then opens the search page. */
export function BlocTeaserSearch(props: BlocContentProps) {
  const { event, i18n, urlservice } = props;
  const { history } = useRouter();
  const [text, setText] = useState('');
  const isPrepared = useRef(false);

  function type(value: string) {
    setText(value);
    if (isPrepared.current) return;
    // Set before the import, so that typing on while it is pending starts no second one. A failure
    // is logged and doesn't stop the search page from opening.
    isPrepared.current = true;
    import('./globalSearchService.ts')
      .then(({ initIfNecessary }) => initIfNecessary(i18n.currentLanguageCode, event))
      .catch((error) => getLogger('UI').warn('the search cannot be prepared', error));
  }

  const openSearchPage = () =>
    history.push(urlservice.pageUrl(`search?searchterm=${encodeURIComponent(text)}`));

  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      <div className="bloc-content teasersearch">
        <SearchBar value={text} onChange={type} onSearch={openSearchPage} />
      </div>
    </DynamicBloc>
  );
}
