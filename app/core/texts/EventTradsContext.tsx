import { type ComponentType, type ReactNode, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { getTrads } from '#app/data/storage/templateGetters.ts';
import type { AppState } from '#app/types/state.ts';
import type { TextResources } from '#app/types/texts.ts';

/** Lays the event's own texts over those around it. */
export function EventTradsContext({ children }: { children?: ReactNode }) {
  const event = useSelector((state: AppState) => state.event);
  const trads = useMemo(() => getTrads(event.data), [event]);
  return <I18NResourcesContext resources={trads?.labels}>{children}</I18NResourcesContext>;
}

/** Gives a component the texts of its feature, and the event's texts over them. */
export function injecti18nresource(resources: TextResources) {
  return <Props extends object>(Component: ComponentType<Props>) =>
    function WithTexts(props: Props) {
      return (
        <I18NResourcesContext resources={resources}>
          <EventTradsContext>
            <Component {...props} />
          </EventTradsContext>
        </I18NResourcesContext>
      );
    };
}
