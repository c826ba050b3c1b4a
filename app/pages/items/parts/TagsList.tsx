/*
 * Turns the values that an item holds in one field into labelled tags. The template's first field
 * names the property, whose value comes from the item or else from the page's entity. getTags then
 * matches it against the options in the definition from EntityTemplateContext. The result is drawn
 * as bare labels, or as a section with an optional title whose tags are links where both a list
 * path and a URL service exist.
 */
import './TagsList.css';
import { useContext } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import { getFilteredListPath } from '#app/pages/links/pageLinks.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { EntityTemplateContext } from '../EntityTemplateContext.tsx';
import { TemplateLabel } from '../editableTexts.tsx';
import { getFieldDefinition } from '../fieldValues.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

interface Tag {
  key: string;
  label: string;
}

/**
 * Subtracting the two comparisons gives 1, -1 or 0: 'Air' against 'Water' is 0 - 1 = -1, so 'Air'
 * comes first. Equal labels give 0 and keep their option order, because the sort is stable.
 */
const byLabel = (a: Tag, b: Tag) => Number(a.label > b.label) - Number(a.label < b.label);

/** Returns the selected values that are still options of the field, in the field's sort order. */
function getTags(
  values: readonly unknown[],
  { valuesList = [], valuesListSort }: Pick<EntityFieldTemplate, 'valuesList' | 'valuesListSort'>,
  { translateBag }: Pick<I18nResource, 'translateBag'>,
): Tag[] {
  // Walks the options, not the values, so a value repeated in the item adds no second tag.
  // `includes` compares strictly: the key '1' does not match the number 1.
  const tags = valuesList
    .filter(({ key }) => values.includes(key))
    .map(({ key, labels }) => ({ key, label: translateBag(labels) }));
  // `filter` and `map` have made a new array, so sorting in place leaves the field definition as
  // it was.
  if (valuesListSort === 'az') return tags.sort(byLabel);
  return valuesListSort === 'za' ? tags.sort((a, b) => byLabel(b, a)) : tags;
}

/** Renders the selected values of a select field as tags. */
export function TagsList(props: ItemTemplateProps & { showOnlyLabels?: boolean }) {
  const { template, data, page, datacontext, showOnlyLabels } = props;
  const injectedUrlService = useInjected('urlservice', null);
  const urlservice = props.urlservice ?? injectedUrlService;
  const resource = useI18nResource();
  const definitions = useContext(EntityTemplateContext)?.fieldTemplate;
  const fieldName = template?.fields?.[0]?.name ?? '';
  // Makes a flat list of either shape: 'a' becomes ['a'], ['a', 'w'] stays the same, and null or
  // undefined becomes [].
  const values = [getPropertyValue(data ?? page?.context.entity, fieldName) ?? []].flat();
  // Has to stay below the hooks, which React needs in the same order on each render.
  if (values.length === 0) return null;

  const definition = getFieldDefinition(definitions, fieldName);
  const tags = definition ? getTags(values, definition, resource) : [];
  if (showOnlyLabels) {
    return (
      <span className={classNames('entityfieldlabel', template?.className)}>
        <span className="entityfieldlabel-items">
          {tags.map(({ key, label }) => (
            <span key={key} className="label">
              {label}
            </span>
          ))}
        </span>
      </span>
    );
  }
  const kind = datacontext?.entityKind ?? page?.context.entityKind;
  const tagClasses = 'tag bloc-lightbg keywordbubble';
  return (
    <section className={classNames('tagslist', template?.className)}>
      {template?.title && (
        <h4 className="bloc-accent template-bloc-title">
          <TemplateLabel text={template.title} language={resource.i18n.currentLanguageCode} />
        </h4>
      )}
      <div className="tagslist-items">
        {tags.map(({ key, label }) => {
          // The filter takes the option's key, not its translated label, so the link is the same
          // in each language.
          const list = template?.doNotApplyLink ? undefined : getFilteredListPath(kind, fieldName, key);
          return list && urlservice ? (
            <RouterLink key={key} className={`${tagClasses} clickable`} to={urlservice.pageUrl(list)}>
              {label}
            </RouterLink>
          ) : (
            <div key={key} className={tagClasses}>
              {label}
            </div>
          );
        })}
      </div>
    </section>
  );
}
