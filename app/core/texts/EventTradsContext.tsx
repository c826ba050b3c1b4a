import { type ComponentClass, type ComponentType, type ReactNode, useMemo } from 'react';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { getTrads } from '#app/data/storage/templateGetters.ts';
import { AllInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { TextResources } from '#app/types/texts.ts';

/** Overrides the enclosing translations with the event's own. */
export function EventTradsContext({ children }: { children?: ReactNode }) {
  const event = useAppSelector((state) => state.event);
  const trads = useMemo(() => getTrads(event.data), [event]);
  return <I18NResourcesContext resources={trads?.labels}>{children}</I18NResourcesContext>;
}

/**
 * Provides a feature's translations to a component, overridden by the event's. A class reads them from
 * `this.context.i18nresource`, unless it declares a context of its own.
 *
 * @public Class components of other builds use it.
 */
export function injecti18nresource(resources: TextResources) {
  return <Props extends object>(Component: ComponentType<Props>) => {
    if (Component.prototype?.isReactComponent)
      (Component as ComponentClass<Props>).contextType ??= AllInjected;
    return function WithTexts(props: Props) {
      return (
        <I18NResourcesContext resources={resources}>
          <EventTradsContext>
            <Component {...props} />
          </EventTradsContext>
        </I18NResourcesContext>
      );
    };
  };
}
