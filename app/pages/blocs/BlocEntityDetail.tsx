import { useMemo } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { BlocCatalogEntry, BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { EntityTemplateContextProvider } from '../items/EntityTemplateContext.tsx';
import { ItemTemplate } from '../items/ItemTemplate.tsx';
import { getNarrowedList } from '../links/pageLinks.ts';
import { EntityDetailContext } from './EntityDetailContext.ts';
import { patchProperties } from './patchProperties.ts';

export const blocEntityDetailData: NonNullable<BlocCatalogEntry['datainit']> = (
  _page,
  blocState,
  content,
) => {
  blocState.footerTheme = content.properties?.footerTheme;
};

/** The entity of a page, by the templates that the organiser gave the page. */
export function BlocEntityDetail(props: BlocContentProps & { className?: string }) {
  const { page, template, datacontext, urlservice, user, editable, update } = props;
  const { history } = useRouter();
  const actions = useMemo(() => ({ addActions: (added: unknown[]) => update({ actions: added }) }), [update]);
  const className = classNames('dynamic-bloc-entitydetail', props.className);
  const { context } = page;
  if (!context) {
    return (
      <DynamicBloc {...props} className={className}>
        Loading...
      </DynamicBloc>
    );
  }
  const { entity, fieldtemplate } = context;
  const {
    header,
    template: body,
    content,
  } = (template.properties ?? {}) as Record<string, ItemTemplateNode | undefined>;
  const navigate = (fieldName: string, value: unknown) => {
    const list = getNarrowedList(datacontext.entityKind, fieldName, value);
    if (list) history.push(urlservice.pageUrl(list));
  };
  const draw = (node: ItemTemplateNode | undefined, member: 'header' | 'template', className?: string) =>
    node && (
      <div className={member === 'header' ? 'bloc-header' : 'bloc-content'}>
        <ItemTemplate
          {...props}
          className={className}
          template={node}
          user={user.currentUser}
          fieldtemplate={fieldtemplate}
          data={entity}
          contentEditable={editable}
          onFieldNavigation={navigate}
          onEdit={(edited) => patchProperties(props, { [member]: edited })}
        />
      </div>
    );
  return (
    <EntityTemplateContextProvider fieldTemplate={fieldtemplate}>
      <EntityDetailContext value={actions}>
        <DynamicBloc {...props} className={className}>
          {entity && draw(header, 'header')}
          {entity && draw(body ?? content, 'template', 'bloc-content')}
        </DynamicBloc>
      </EntityDetailContext>
    </EntityTemplateContextProvider>
  );
}
