/*
 * Connects a click to the indoor map. The router and the texts come from hooks, the exhibitors and
 * themes from the event's state, and openMapWize gets them all when the handler runs.
 */
import type { MouseEvent, ReactNode } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import type { UrlService } from '#app/types/pages.ts';
import type { EventState } from '#app/types/state.ts';
import { type IMapWizeActionData, openMapWize } from './openMapWize.ts';

interface BlocMapWizeProps {
  data: IMapWizeActionData;
  event: EventState;
  urlservice: UrlService;
  /**
   * The child decides what to render and has to attach openMap to it.
   */
  children(openMap: (click: MouseEvent) => void): ReactNode;
}

const onClosed = () => getLogger('UI').debug('mapwize closed!');

/** Gives its child function a click handler that opens the map. */
export function BlocMapWize({ data, event, urlservice, children }: BlocMapWizeProps) {
  const router = useRouter();
  const resource = useI18nResource();
  // The event's data may be missing, in which case both collections are passed as undefined.
  return children((click) => {
    claimClick(click);
    openMapWize(
      data,
      event.data?.exhibitors,
      event.data?.eventthemes,
      router,
      urlservice,
      onClosed,
      resource,
    );
  });
}
