/*
 * Lists the themes of the event as links to their pages, under an optional heading. The themes
 * come from the event data through getAllThemes, sorted by title in the current language, so they
 * are selected again when i18n changes. Choosing a link navigates and also closes the menu through
 * the bound showMenu action.
 */
import './BlocMenuEventThemes.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import { getAllThemes } from './themesData.ts';

/** All themes as links of the side menu, which closes when one is chosen. */
export function BlocMenuEventThemes({ template, i18n, urlservice }: BlocContentProps) {
  const { showMenu } = useBoundActions(metadataActions);
  // While this is undefined the heading still shows, above an empty list.
  const themes = useEventData((data) => getAllThemes(i18n, data), [i18n]);
  const heading = template.header?.title;
  return (
    <div className="menu-thematiques">
      {heading && (
        <h5 className="bloc-accent menu-thematiques-title card" aria-level={2}>
          <DynLabel i18n={heading} />
        </h5>
      )}
      <div className="links-list">
        {themes?.map(({ id, title }) => (
          <RouterLink
            key={id}
            className="themelink"
            to={urlservice.pageUrl(`eventtheme/${id}`)}
            onClick={() => showMenu(false)}
          >
            <DynLabel className="label" i18n={title} />
          </RouterLink>
        ))}
      </div>
    </div>
  );
}
