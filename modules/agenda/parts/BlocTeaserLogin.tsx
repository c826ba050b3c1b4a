/*
 * Shows a title and a freely templated body to visitors who aren't signed in, and nothing to a
 * signed-in user or where the window turns authenticated features off.
 */
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';

/** An invitation for visitors, whose whole content comes from its template. */
export function BlocTeaserLogin(props: BlocContentProps<{ template?: ItemTemplateNode }>) {
  const { user, i18n, page, theme, datacontext, urlservice } = props;
  if (window.disableAuthenticatedFeatures || user.currentUser) return null;
  // The bloc's own template carries the nested one in its properties. Without it, the title stands
  // alone.
  const template = props.template.properties?.template;
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      {template && <ItemTemplate {...{ template, i18n, page, theme, datacontext, urlservice }} />}
    </DynamicBloc>
  );
}
