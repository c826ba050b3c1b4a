/*
 * Shows one entity record through a header template and a body template inside a shared bloc
 * frame. The data step first copies the footer theme from the bloc's properties into its state.
 * While rendering, components nested in the templates can reach `addActions` through context,
 * which hands their buttons to `update`. The action bar draws its buttons and theme from the same
 * two state fields, `actions` and `footerTheme`.
 */
import { useMemo } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { BlocDataInit } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { EntityTemplateContextProvider } from '../items/EntityTemplateContext.tsx';
import { ItemTemplate } from '../items/ItemTemplate.tsx';
import { getFilteredListPath } from '../links/pageLinks.ts';
import {
  type EntityDetailAction,
  EntityDetailContext,
  type EntityDetailProperties,
  type EntityDetailProps,
  type EntityDetailState,
} from './EntityDetailContext.ts';
import { patchProperties } from './patchProperties.ts';

export const blocEntityDetailData: BlocDataInit<EntityDetailProperties, EntityDetailState> = (
  _page,
  blocState,
  content,
) => {
  blocState.footerTheme = content.properties?.footerTheme;
};

/** Renders the page's entity with the organiser's header and body templates. */
export function BlocEntityDetail(props: EntityDetailProps) {
  const { page, template, datacontext, urlservice, user, editable, update } = props;
  const { history } = useRouter();
  // The memo keeps the context value identical while `update` stays the same, so its consumers
  // don't render again just because this bloc does. The given list is passed on as it is, without
  // merging it with earlier actions.
  const actions = useMemo(
    () => ({ addActions: (added: EntityDetailAction[]) => update({ actions: added }) }),
    [update],
  );
  const className = classNames('dynamic-bloc-entitydetail', props.className);
  const { context } = page;
  // This early return has to stay below the hooks, because React needs the same hooks in the same
  // order on every render.
  if (!context) {
    return (
      <DynamicBloc {...props} className={className}>
        Loading...
      </DynamicBloc>
    );
  }
  const { entity, fieldtemplate } = context;
  const { header, template: body, content } = template.properties ?? {};
  const navigate = (fieldName: string, value: unknown) => {
    const list = getFilteredListPath(datacontext.entityKind, fieldName, value);
    if (list) history.push(urlservice.pageUrl(list));
  };
  // `property` picks the CSS class and also names the property that an edit is written to. The
  // body is written to `template` even when the node shown came from `content`, and from then on
  // `template` takes precedence.
  const renderSection = (
    node: ItemTemplateNode | undefined,
    property: 'header' | 'template',
    className?: string,
  ) =>
    node && (
      <div className={property === 'header' ? 'bloc-header' : 'bloc-content'}>
        <ItemTemplate
          {...props}
          className={className}
          template={node}
          user={user.currentUser}
          fieldtemplate={fieldtemplate}
          data={entity}
          contentEditable={editable}
          onFieldNavigation={navigate}
          onEdit={(edited) => patchProperties(props, { [property]: edited })}
        />
      </div>
    );
  return (
    <EntityTemplateContextProvider fieldTemplate={fieldtemplate}>
      <EntityDetailContext value={actions}>
        <DynamicBloc {...props} className={className}>
          {entity && renderSection(header, 'header')}
          {entity && renderSection(body ?? content, 'template', 'bloc-content')}
        </DynamicBloc>
      </EntityDetailContext>
    </EntityTemplateContextProvider>
  );
}
