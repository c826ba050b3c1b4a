/*
 * Draws a single stored record with an item template that is stored beside it. The template may be
 * a bare node or a config that wraps one, and `getItemNode` evens out the two forms before
 * rendering. Edits of the node and edits of the record are both patched into the bloc's
 * properties, in the form they were read.
 */
import { AspectRatio } from '#app/components/layout/AspectRatio.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import type { StyleRecord } from '#app/types/config.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { ItemTemplate } from '../items/ItemTemplate.tsx';
import { getItemNode } from '../items/itemNode.ts';
import { patchProperties } from './patchProperties.ts';

interface PictureTeaserProperties {
  template?: ItemTemplateConfig | ItemTemplateNode;
  /** Legacy name of `template`. */
  content?: ItemTemplateConfig | ItemTemplateNode;
  data?: OpenRecord;
  noHeader?: boolean;
  /**
   * Without a ratio, or with 0, the body is rendered directly and takes its natural height.
   */
  ratio?: number;
  ratioStyle?: StyleRecord;
}

/** Renders the record in the bloc's `data` property with an item template. */
export function BlocPictureTeaser(props: BlocContentProps<PictureTeaserProperties>) {
  const { template: content, bloctemplate, datacontext, theme, user, editable } = props;
  const properties = content.properties ?? {};
  const { ratio } = properties;
  // Remembers which name the template was read from, so that an edit goes back to the same one. If
  // both are set, `template` wins; if neither is, `itemTemplate` is undefined and the item is left
  // out.
  const property = properties.template ? 'template' : 'content';
  const itemTemplate = properties[property];
  const { node, customCSS, templateOptions } = getItemNode(itemTemplate);
  // If the node is the stored value itself, the property held a bare node and the edited one
  // replaces it. Otherwise the property held a config, which is copied with a new `template` so
  // that its other keys survive.
  const editNode = (edited: ItemTemplateNode) =>
    patchProperties(props, {
      [property]: node === itemTemplate ? edited : { ...itemTemplate, template: edited },
    });

  const body = (
    <>
      <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={content.id} theme={theme} />
      {!properties.noHeader && <BlocTitle {...props} />}
      {itemTemplate && (
        <div className="bloc-content">
          <ItemTemplate
            {...props}
            template={node}
            data={properties.data}
            templateData={properties.data}
            datacontext={{ ...datacontext, templateProperties: properties, templateOptions }}
            user={user.currentUser}
            contentEditable={editable}
            onEdit={editNode}
            onEditData={(data) => patchProperties(props, { data })}
          />
        </div>
      )}
    </>
  );
  // In the ratio branch `height` comes after `ratioStyle`, so the computed height overrides one
  // set there.
  return (
    <DynamicBloc {...props}>
      {ratio ? (
        <AspectRatio ratio={ratio}>
          {(_width, height) => <div style={{ ...properties.ratioStyle, height }}>{body}</div>}
        </AspectRatio>
      ) : (
        body
      )}
    </DynamicBloc>
  );
}
