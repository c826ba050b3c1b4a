import './Loadable.css';
import { type ComponentType, createContext, useContext, useEffect, useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** What a component below the loading indicator tells it. */
interface LoadingProgress {
  /** The props of the indicator from now on. */
  progress(value: Record<string, unknown>): void;
  /** The component can be seen. */
  ready(): void;
}

export const LoadableContext = createContext<LoadingProgress | null>(null);

/** A component that may ask to stay under the indicator until it says that it is ready. */
export type LoadedComponent<P> = ComponentType<P> & { waitForReady?: boolean };

export interface LoadableProps<P extends object> {
  component(): Promise<LoadedComponent<P>>;
  componentProps: P;
  loader?: ComponentType<Record<string, unknown>> | undefined;
  className?: string | undefined;
  loaderClassName?: string | undefined;
  /** The least time for which the indicator shows, in milliseconds. */
  minDelay?: number | undefined;
  waitForReady?: boolean | undefined;
  /** Leaves the indicator to the one around it. */
  forward?: boolean | undefined;
  /** A component already at hand. */
  ssr?: LoadedComponent<P> | undefined;
}

const logger = getLogger('Routing');

/** Shows that a component is on its way, then the component; what can't be fetched can be asked for again. */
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
  const [loaded, setLoaded] = useState<{ Component?: LoadedComponent<P> | undefined }>({ Component: ssr });
  const [isReady, setReady] = useState(Boolean(ssr));
  const [progress, setProgress] = useState<Record<string, unknown>>();
  const [failures, setFailures] = useState({ count: 0, isShown: false });

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, and again only after a failure
  useEffect(() => {
    if (ssr) return undefined;
    let isOver = false;
    const pause = minDelay ? new Promise((resolve) => setTimeout(resolve, minDelay)) : undefined;
    Promise.all([load(), pause]).then(
      ([Component]) => isOver || setLoaded({ Component }),
      (error) => {
        logger.error('a component cannot be loaded', error);
        if (!isOver) setFailures(({ count }) => ({ count, isShown: true }));
      },
    );
    return () => {
      isOver = true;
    };
  }, [failures.count]);

  const around = useContext(LoadableContext);
  const own = useMemo(() => ({ progress: setProgress, ready: () => setReady(true) }), []);
  const { Component } = loaded;
  const isLoading = !Component || (!isReady && (waitForReady || Component.waitForReady));
  return (
    <LoadableContext value={(forward && around) || own}>
      <TransitionGroup className={classNames('loadablecomponent slowtransition', className)}>
        {Component && (
          <FadeTransition key="content">
            <div className="loadablecontent">
              <Component {...componentProps} />
            </div>
          </FadeTransition>
        )}
        {isLoading && (!forward || failures.isShown) && (
          <FadeTransition key="loader">
            <div className={classNames('loadablecomponentloader', loaderClassName)}>
              {failures.isShown ? (
                <LoadingFailed
                  onRetry={() => setFailures(({ count }) => ({ count: count + 1, isShown: false }))}
                />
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

function LoadingFailed({ onRetry }: { onRetry(): void }) {
  return (
    <div className="message" role="alert">
      <AppTextLabel i18n="page.location.message" component="p" />
      <button type="button" onClick={onRetry}>
        <AppTextLabel i18n="actions.retry" />
      </button>
    </div>
  );
}
