import { type ComponentType, createElement, useLayoutEffect, useRef, useState } from 'react';
import { getPropertyValue } from '#app/helpers/records/propertyPath.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { type ScriptPluginConstructor, ScriptPluginHost } from './ScriptPluginHost.tsx';

interface PluginProperties {
  /** The organiser's own script, run when the bloc mounts. */
  script?: string;
  /** The property path, on the global scope, of what the script publishes. */
  component?: string;
  type?: string;
}

type PluginProps = BlocContentProps<PluginProperties>;

function renderPlugin(plugin: unknown, props: PluginProps) {
  switch (props.template.properties?.type?.toLowerCase()) {
    case 'react':
    case 'component':
      return createElement(plugin as ComponentType<PluginProps>, props);
    case 'javascript':
    case 'script':
      return <ScriptPluginHost plugin={plugin as ScriptPluginConstructor} args={props} />;
    default:
      return null;
  }
}

/** The text is set on a real element: as markup, a "</script>" inside one of its strings would end it. */
function RunScript({ text }: { text: string }) {
  const host = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const script = Object.assign(document.createElement('script'), { text });
    host.current?.append(script);
    return () => script.remove();
  }, [text]);
  return <div ref={host} hidden />;
}

/** Runs an organiser's script and renders the component or script object that it publishes. */
export function BlocPlugin(props: PluginProps) {
  const { script, component } = props.template.properties ?? {};
  const [found, setFound] = useState<{ plugin: unknown }>();
  // A script may publish late, so every render looks again until it has.
  useLayoutEffect(() => {
    const plugin = !found && component && getPropertyValue(globalThis, component);
    if (plugin) setFound({ plugin });
  });
  return (
    <DynamicBloc {...props}>
      {script && <RunScript text={script} />}
      <BlocTitle {...props} />
      <div className="bloc-content">{found && renderPlugin(found.plugin, props)}</div>
    </DynamicBloc>
  );
}
