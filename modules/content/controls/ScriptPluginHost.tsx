import { useEffect, useRef } from 'react';
import { getLogger } from '#app/helpers/logging.ts';

interface ScriptPlugin {
  render?(args: object): void;
  destroy?(): void;
}

export type ScriptPluginConstructor = new (element: HTMLElement) => ScriptPlugin;

/** A faulty plug-in must not take the page down. */
function guarded<T>(failure: string, call: () => T): T | undefined {
  try {
    return call();
  } catch (error) {
    getLogger('UI').error(failure, error);
    return undefined;
  }
}

/** Gives a plain script object an element of its own, which React leaves alone. */
export function ScriptPluginHost({
  plugin: Plugin,
  args,
}: {
  plugin: ScriptPluginConstructor;
  args: object;
}) {
  const element = useRef<HTMLDivElement>(null);
  const instance = useRef<ScriptPlugin>(undefined);
  useEffect(() => {
    const host = element.current;
    if (!host) return undefined;
    const created = guarded('error creating plugin', () => new Plugin(host));
    instance.current = created;
    return () => guarded('error destroying plugin', () => void created?.destroy?.());
  }, [Plugin]);
  useEffect(() => {
    guarded('error rendering plugin', () => instance.current?.render?.(args));
  }, [args]);
  return <div ref={element} />;
}
