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

interface PictureTeaserProperties extends OpenRecord {
  template?: ItemTemplateConfig | ItemTemplateNode;
  /** The older name of the template. */
  content?: ItemTemplateConfig | ItemTemplateNode;
  data?: OpenRecord;
  noHeader?: boolean;
  ratio?: number;
  ratioStyle?: StyleRecord;
}

/** One record of its own texts and picture, drawn by a template. */
export function BlocPictureTeaser(props: BlocContentProps) {
  const { template: content, bloctemplate, datacontext, theme, user, editable } = props;
  const properties = (content.properties ?? {}) as PictureTeaserProperties;
  const { ratio } = properties;
  const member = properties.template ? 'template' : 'content';
  const holder = properties[member];
  const { node, customCSS, templateOptions } = getItemNode(holder);
  const editNode = (edited: ItemTemplateNode) =>
    patchProperties(props, { [member]: node === holder ? edited : { ...holder, template: edited } });

  const body = (
    <>
      <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={content.id} theme={theme} />
      {!properties.noHeader && <BlocTitle {...props} />}
      {holder && (
        <div className="bloc-content">
          <ItemTemplate
            {...props}
            template={node}
            data={properties.data}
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
