/*
 * Wraps a list's content in its bloc and supplies what the item templates inside look up: field
 * definitions, sub-templates and template properties. It also derives the style classes from the
 * template's properties and reports the number of results to screen readers. The title is a
 * separate component, which callers place themselves.
 */
import './lists.css';
import '../texts/register.ts';
import { type ReactNode, useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { EntityTemplateContextProvider } from '#app/pages/items/EntityTemplateContext.tsx';
import { ItemTemplateProvider } from '#app/pages/items/ItemTemplateProvider.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { ListViewProps } from '../listTypes.ts';
import { resultCount } from '../search/filterControls.tsx';

/** A list's props as those of any bloc. */
export const blocPropsOf = (list: ListViewProps): BlocContentProps => ({
  ...list,
  blocState: { ...list.blocState },
});

interface ListFrameProps {
  list: ListViewProps;
  /** Tells the two generations apart in style sheets. */
  contentCSSClass: string;
  showFilters?: boolean;
  children: ReactNode;
}

/** The bloc around a list of either generation. It provides the items' sub-templates and field definitions. */
export function ListFrame({ list, contentCSSClass, showFilters, children }: ListFrameProps) {
  getLogger('UI').debug('render AllEntitiesList');
  const { templateProperties, blocState } = list;
  const { itemtemplate } = blocState;
  const { className, filters, disableSearch, displayMode } = list.template.properties ?? {};
  // Memoised so that the provider keeps its identity while the template and the properties stay
  // the same. Both functions read the values of the render that created them, hence the two
  // dependencies.
  const provider = useMemo(
    () => ({
      // The cast checks nothing: a name that the template lacks gives undefined, as does a list
      // without an item template.
      getTemplate: (name: string) => itemtemplate?.[name] as ItemTemplateNode | undefined,
      getTemplateProperties: () => templateProperties,
    }),
    [itemtemplate, templateProperties],
  );
  // An empty `searchablefields` array counts as no fields, so with `disableSearch` it leads to
  // `emptyfilters`. The status element stays mounted while loading and loses just its text,
  // because screen readers announce changes within a live region that already exists.
  return (
    <EntityTemplateContextProvider fieldTemplate={list.entitySchema}>
      <ItemTemplateProvider provider={provider}>
        <DynamicBloc
          {...blocPropsOf(list)}
          contentCSSClass={contentCSSClass}
          className={classNames(
            className,
            showFilters && 'showfilters',
            disableSearch && !filters?.searchablefields?.length && 'emptyfilters',
            list.globalActionClick && 'withaction',
            displayMode === 'timeline' && 'itemstimeline',
            list.className,
          )}
        >
          {children}
          <div className="visually-hidden" role="status">
            {!blocState.loading && (
              <AppTextLabel i18n="entitylist.status" inject={{ count: resultCount(list) }} />
            )}
          </div>
        </DynamicBloc>
      </ItemTemplateProvider>
    </EntityTemplateContextProvider>
  );
}

/** The title above the items. */
export function EntityListTitle({ list }: { list: ListViewProps }) {
  const title = list.template.properties?.itemsHeader;
  // There is no fallback to another language: a header with just an `en` text is left out while
  // the current language is `fr`.
  if (!title?.[list.i18n.currentLanguageCode ?? '']) return null;
  // The heading has the look of an `h4`, but assistive technology is told that it is at level 2.
  return (
    <div className="allentitiesitems-title bloc-accent">
      <h4 aria-level={2}>
        <DynLabel i18n={title} />
      </h4>
    </div>
  );
}
