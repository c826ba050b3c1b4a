import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { useBodyEvent } from './data/hubEvents.ts';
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
  const { requestManagers } = event;
  const { value: status, retry } = useAsync(
    async () =>
      requestManagers && liveSessionId
        ? eventFrontApi.getLiveSessionStatus(requestManagers, liveSessionId)
        : null,
    [requestManagers, liveSessionId],
    {
      keepPrevious: true,
      onError: (error) => getLogger('LiveSession').warn('error loading live status', error),
    },
  );
  useBodyEvent(`velmar.livesession.start.${liveSessionId}`, retry);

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
