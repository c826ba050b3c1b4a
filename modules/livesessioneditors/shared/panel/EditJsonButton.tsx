import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';

export interface JsonEditing {
  /** Only a host that has a JSON editor offers it. Resolves with nothing when the user cancels. */
  editJson?<T>(value: T): Promise<T | null | undefined>;
}

interface EditJsonButtonProps<T> {
  datasource: JsonEditing;
  value: T;
  onChange(value: T): void;
  label?: string;
}

export function EditJsonButton<T>({
  datasource,
  value,
  onChange,
  label = 'Edit Json',
}: EditJsonButtonProps<T>) {
  if (!datasource.editJson) return null;
  async function edit() {
    const edited = await datasource.editJson?.(value);
    if (edited) onChange(edited);
  }
  return (
    <AsyncButton className="lightbtn" onClick={edit}>
      {label}
    </AsyncButton>
  );
}
