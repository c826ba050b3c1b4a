/*
 * Renders a teaser for one live session, or an empty placeholder while the viewer should not see
 * it. The status of the live and the viewer derived from the event and the user together decide
 * this, unless the properties ask to show it in every case. The content is the configured item
 * template, with the HTML label as its fallback.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { useLiveStatus } from '#modules/content/shared/useLiveStatus.ts';
import { showsTeaser, viewerOf } from './liveAccess.ts';

interface TeaserLiveSessionProperties {
  liveSessionId?: string;
  alwaysShow?: boolean;
  template?: ItemTemplateNode | null;
  /** Rendered when there is no template. */
  html?: LanguageBag | null;
}

/** An invitation to a live, shown to those who may enter it. It appears as soon as the live starts. */
export function BlocTeaserLiveSession(props: BlocContentProps<TeaserLiveSessionProperties>) {
  const { event, user, i18n, page, theme, datacontext, urlservice } = props;
  const { liveSessionId, alwaysShow, template, html } = props.template.properties ?? {};
  const status = useLiveStatus(liveSessionId);

  // With `alwaysShow` the teaser appears even while `status` is undefined. `useLiveStatus` has to
  // stay above this early return, since React needs the same hooks in each render.
  if (!alwaysShow && !showsTeaser(status, viewerOf(status?.sessionId, event, user)))
    return <div className="empty" />;
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} className="bloc-header" />
      <div className="bloc-content">
        {template ? (
          <ItemTemplate
            {...{ template, i18n, page, theme, datacontext, urlservice }}
            user={user.currentUser}
          />
        ) : (
          html && <DynLabel component="div" i18n={html} />
        )}
      </div>
    </DynamicBloc>
  );
}
