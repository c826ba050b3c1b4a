/*
 * Shows the exhibitors that the user has marked as favourites, next to an aside with the
 * configured actions and a spreadsheet export. The favourites are computed once for both the list
 * and the export, so the two agree. The list is drawn by `TeaserItems` from a content object built
 * here, and a message with links takes its place when there are no favourites. The aside stays in
 * either case.
 */
import './agenda.css';
import { useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { BlocActions } from '#app/pages/frame/BlocActions.tsx';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import type { Exhibitor } from '#app/types/records.ts';
import { ExportButton } from '../ExportButton.tsx';
import type { MySpaceAgendaSettings, MySpaceModuleProps } from '../mySpaceTypes.ts';
import { exportExhibitors, getFavoriteExhibitors } from './favoriteExhibitors.ts';
import { WhenEmpty } from './WhenEmpty.tsx';

type FavoritesProps = MySpaceModuleProps<MySpaceAgendaSettings>;

/**
 * The links offered by default when the user has no favourites yet.
 */
const toExhibitors = [{ i18n: 'agenda.gotoexhibitors', link: { target: 'exhibitors' } }];

export function MySpaceFavoriteExhibitors(props: FavoritesProps) {
  const { event, user, style } = props;
  const { exhibitors: settings, filter } = props.module;
  const texts = useI18nResource();
  // The memo keeps the same array until the event, the user or the filter changes, so the list
  // does not get a new one on every render.
  const favorites = useMemo(() => getFavoriteExhibitors(event, user, filter), [event, user, filter]);
  // An empty array is truthy and would still bring up the heading, so it is turned into undefined.
  const actions = settings?.actions?.length ? settings.actions : undefined;
  return (
    <div className="favoriteexhibitors" style={style}>
      {favorites.length > 0 ? (
        <FavoritesList {...props} items={favorites} />
      ) : (
        <div className="favoriteexhibitors-items dynamicbloc-contentwrapper no-items">
          <WhenEmpty
            behavior={settings}
            icon="velmar-store"
            defaultMessage="myagenda.favoriteexhibitors.empty"
            defaultLinks={toExhibitors}
          />
        </div>
      )}
      <aside className="favoriteexhibitors-aside">
        {actions && <AppTextLabel component="h2" i18n="myagenda.favoriteexhibitors.action.others.title" />}
        <BlocActions {...props} actions={actions} />
        <AppTextLabel component="h2" i18n="myagenda.favoriteexhibitors.action.title" />
        <ExportButton onExport={() => exportExhibitors(favorites, texts)} />
      </aside>
    </div>
  );
}

/**
 * `module` and `template` are taken out of the props, so the spread below cannot pass them on. The
 * rest, `items` included, goes to `TeaserItems` as it is.
 */
function FavoritesList({ module: settings, template, ...props }: FavoritesProps & { items: Exhibitor[] }) {
  const { event, urlservice } = props;
  const { id, properties } = template;
  // The list is a content of its own: it must not repeat the id, title and actions of the one around it.
  const content = useMemo(
    () => ({ id: `${id}-favorites`, type: 'favoriteexhibitors', properties }),
    [id, properties],
  );
  // Each exhibitor is drawn with the item template named in the settings, or with 'exhibitoritem'
  // if none is named, and links to its own page under `partners/`.
  return (
    <TeaserItems
      {...props}
      template={content}
      className="favoriteexhibitors-items"
      entitySchema={findFieldTemplate(event.data, 'Exhibitor')}
      defaultItemsAlign="left"
      templateProperties={properties?.templateProperties}
      minCarouselItems={properties?.minCarouselItems}
      itemClassName="exhibitor-item"
      itemtemplate={getBlocTemplateFor(event.data, settings.exhibitors?.template ?? 'exhibitoritem')}
      linkto={(exhibitor) => urlservice.pageUrl(`partners/${exhibitor.id}`)}
    />
  );
}
