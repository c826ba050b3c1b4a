import './Loadable.css';
import { type ComponentType, createContext, useContext, useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { delay } from '#app/helpers/async/delay.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** Lets the loaded component control the loading indicator. */
interface LoadingProgress {
  /** Sets the props of the indicator. */
  progress(value: Record<string, unknown>): void;
  /** Hides the indicator. */
  ready(): void;
}

export const LoadableContext = createContext<LoadingProgress | null>(null);

/** With `waitForReady`, the indicator stays until the component calls `ready()`. */
export type LoadedComponent<P> = ComponentType<P> & { waitForReady?: boolean };

export interface LoadableProps<P extends object> {
  component(): Promise<LoadedComponent<P>>;
  componentProps: P;
  loader?: ComponentType<Record<string, unknown>> | undefined;
  className?: string | undefined;
  loaderClassName?: string | undefined;
  /** Minimum time to show the indicator, in milliseconds. */
  minDelay?: number | undefined;
  waitForReady?: boolean | undefined;
  /** Uses the indicator of the enclosing `Loadable`. */
  forward?: boolean | undefined;
  /** A preloaded component, which skips the loading. */
  ssr?: LoadedComponent<P> | undefined;
}

const logger = getLogger('Routing');

/** Lazy-loads a component, with a loading indicator and a retry button on failure. */
export function Loadable<P extends object>({
  component: load,
  componentProps,
  loader: Indicator = Loader,
  className,
  loaderClassName,
  minDelay = 0,
  waitForReady,
  forward,
  ssr,
}: LoadableProps<P>) {
  const [preloaded] = useState(() => ssr);
  const [isReady, setReady] = useState(Boolean(ssr));
  const [progress, setProgress] = useState<Record<string, unknown>>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads once, and again only on retry
  const { status, value, retry } = useAsync(
    async () => {
      const pause = minDelay ? delay(minDelay) : undefined;
      const [loaded] = await Promise.all([load(), pause]);
      return loaded;
    },
    [],
    { enabled: !preloaded, onError: (error) => logger.error('a component cannot be loaded', error) },
  );
  const hasFailed = status === 'error';

  const parent = useContext(LoadableContext);
  const own = useMemo(() => ({ progress: setProgress, ready: () => setReady(true) }), []);
  const Component = preloaded ?? value;
  const isLoading = !Component || (!isReady && (waitForReady || Component.waitForReady));
  return (
    <LoadableContext value={(forward && parent) || own}>
      <TransitionGroup className={classNames('loadablecomponent slowtransition', className)}>
        {Component && (
          <FadeTransition key="content">
            <div className="loadablecontent">
              <Component {...componentProps} />
            </div>
          </FadeTransition>
        )}
        {isLoading && (!forward || hasFailed) && (
          <FadeTransition key="loader">
            <div className={classNames('loadablecomponentloader', loaderClassName)}>
              {hasFailed ? (
                <ErrorState className="message" i18n="page.location.message" onRetry={retry} />
              ) : (
                <Indicator {...progress} />
              )}
            </div>
          </FadeTransition>
        )}
      </TransitionGroup>
    </LoadableContext>
  );
}
