/*
 * Draws the themes of the record that the page is about, as a part of an item template. The stubs
 * come from the page's entity, and getThemesByIds looks the records up in the event data carried
 * by datacontext. A second component shows a fixed text.
 */
import './EventThemesList.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Stubs } from '../shared/relations.ts';
import { getThemesByIds } from './themesData.ts';

/** Links to the themes of the page's session or exhibitor, whatever item the template is rendered for. */
export function EventThemesList({ template, page, datacontext }: ItemTemplateProps) {
  const urlservice = useInjected('urlservice');
  // The page is optional for a template part; without one, both values are undefined and the list
  // stays empty.
  const { entity, entityKind } = page?.context ?? {};
  // Other kinds of page give no themes, even if their entity has a field named eventThemes.
  const hasThemes = entityKind === 'Session' || entityKind === 'Exhibitor';
  const stubs = hasThemes ? (entity?.eventThemes as Stubs) : undefined;
  const data = datacontext?.eventstate?.data;
  // Covers three cases: a page of another kind, an entity without themes, and event data that is
  // not there yet.
  if (!stubs?.length || !data) return <div className="themeslist empty" />;
  return (
    <section className="themeslist">
      {template?.title && (
        <h4 className="bloc-accent template-bloc-title" aria-level={2}>
          <DynLabel i18n={template.title} />
        </h4>
      )}
      <div className="items">
        {getThemesByIds(stubs, data).map(({ id, title }) => (
          <RouterLink
            key={id}
            className="eventtheme card keywordbubble"
            to={urlservice.pageUrl(`eventtheme/${id}`)}
          >
            <DynLabel i18n={title} />
          </RouterLink>
        ))}
      </div>
    </section>
  );
}

export const EventThemesPreferencesKeyList = () => (
  <div className="bloc-content" lang="fr">
    va contenir la liste des clé des préférence pour une liste de préférence
  </div>
);
