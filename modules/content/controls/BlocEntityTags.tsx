/*
 * Lists the values of one entity field as links. The field template is looked up in the event data
 * by entity name, getEntityTags turns its values into labels and query strings, and getTagsTarget
 * supplies the one page that the links share.
 */
import './BlocEntityTags.css';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { type EntityTagsProperties, getEntityTags, getTagsTarget } from './entityTags.ts';

/**
 * A constant, because the properties are a dependency of the lookup below: a new object literal
 * would differ on every render.
 */
const noProperties: EntityTagsProperties = {};

/** The values of a select-list field, each a link to the list filtered on it. */
export function BlocEntityTags(props: BlocContentProps<EntityTagsProperties>) {
  const properties = props.template.properties ?? noProperties;
  const resource = useI18nResource();
  const tags = useEventData(
    (data) => getEntityTags(findFieldTemplate(data, properties.entityName ?? ''), properties, resource),
    [properties, resource],
  );
  const target = getTagsTarget(properties);
  // An entity name without a list page and no targetPage gives no target. The title is then left
  // out too.
  if (!target || !tags?.length) return null;
  return (
    <DynamicBloc {...props} className="entitytags">
      <BlocTitle {...props} />
      <div className="bloc-content">
        {tags.map(({ key, label, args }) => (
          <AppLink
            key={key}
            className="entity-tag clickable bloc-lightbg keywordbubble"
            link={target}
            args={args}
          >
            <span className="tag-label">{label}</span>
          </AppLink>
        ))}
      </div>
    </DynamicBloc>
  );
}
