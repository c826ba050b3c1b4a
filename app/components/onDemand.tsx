import type { ComponentType } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';

/**
 * A component whose file is loaded when it is first rendered, and which renders nothing until then. Unlike with
 * `React.lazy`, a failure doesn't take the parent down: it is logged, and the next mount tries again.
 */
export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  let Loaded: ComponentType<Props> | undefined;
  const remember = async () => {
    Loaded = await load();
  };
  return (props) => {
    useAsync(remember, [], { enabled: !Loaded });
    return Loaded ? <Loaded {...props} /> : null;
  };
}
