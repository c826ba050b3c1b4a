import type { ComponentType } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { MissingOverlay } from './overlays/MissingOverlay.tsx';

interface OnDemandProps {
  /** Set while the overlay should be visible. If its file is missing, an error with a retry shows until this is called. */
  onGiveUp?: (() => void) | undefined;
}

/**
 * An overlay whose file is loaded when it is first rendered, and which renders nothing until then. Unlike with
 * `React.lazy`, a failure doesn't take the parent down.
 */
export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props & OnDemandProps> {
  let Loaded: ComponentType<Props> | undefined;
  const remember = async () => {
    Loaded = await load();
  };
  return ({ onGiveUp, ...props }) => {
    const { status, retry } = useAsync(remember, [], { enabled: !Loaded });
    if (Loaded) return <Loaded {...(props as unknown as Props)} />;
    return status === 'error' && onGiveUp ? <MissingOverlay onRetry={retry} onClose={onGiveUp} /> : null;
  };
}
