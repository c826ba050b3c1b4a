import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import type { FieldEditor, FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';

/** An editor whose code is fetched when a form first has such a field. Until then the field shows its label. */
export function onDemandEditor(load: () => Promise<FieldEditor>): FieldEditor {
  let Editor: FieldEditor | undefined;
  async function loadEditor() {
    Editor = await load();
  }

  // biome-ignore lint/correctness/noComponentHookFactories: called once per editor, when its table is loaded
  return function OnDemandEditor(props: FieldEditorProps) {
    const { status, retry } = useAsync(loadEditor, [], { enabled: !Editor });
    if (Editor) return <Editor {...props} />;
    return (
      <DynamicFieldWrapper {...props}>
        {status === 'error' ? <ErrorState onRetry={retry} /> : <Loader />}
      </DynamicFieldWrapper>
    );
  };
}
