import { useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { isSameValue, mergeChanges } from '#app/helpers/records/mergeChanges.ts';

export type Checkpoint = () => () => void;

export interface WorkingCopy<T> {
  value: T;
  isChanged: boolean;
  /** Takes an edited copy of `value`. */
  change(next: T): void;
  /** Returns a function that undoes what is changed from now on. */
  checkpoint: Checkpoint;
  /**
   * `send` gets a function that lays the changes over the latest record. It sends the result, and makes it the new
   * record. Edits made while it runs stay unsaved.
   */
  save(send: (withChanges: (latest: T) => T) => Promise<unknown>): Promise<void>;
}

interface Edit<T> {
  /** The record that the copy was made from. */
  before: T;
  copy: T;
}

/** Unsaved edits by name. They outlast an editor that closes by itself, as when another board starts the live. */
export type Drafts = Map<string, unknown>;

/** The edited copy of a record. What is not edited follows the record. */
export function useWorkingCopy<T>(
  record: T,
  drafts?: Drafts,
  name = '',
  merge: (before: T, after: T, current: T) => T = mergeChanges,
): WorkingCopy<T> {
  const [edit, setEdit] = useState(() => drafts?.get(name) as Edit<T> | undefined);
  useEffect(() => {
    if (edit) drafts?.set(name, edit);
    else drafts?.delete(name);
  }, [drafts, name, edit]);
  const value = useMemo(() => (edit ? merge(edit.before, edit.copy, record) : record), [edit, record, merge]);
  const copies = useRef({ record, edit, rendered: value, latest: value });
  useLayoutEffect(() => {
    copies.current = { record, edit, rendered: value, latest: value };
  }, [record, edit, value]);

  // Editors build their copy from the rendered one, so two reports before the next render must be merged.
  const change = useCallback(
    (next: T) => {
      const { record: before, rendered, latest } = copies.current;
      const copy = merge(rendered, next, latest);
      // A popover that is cancelled, or closed without a change, reports a copy too.
      if (isSameValue(copy, latest)) return;
      const changed = { before, copy };
      Object.assign(copies.current, { edit: changed, latest: copy });
      // The editor may have closed by itself, and left a dialog open that is saved only now.
      drafts?.set(name, changed);
      setEdit(changed);
    },
    [merge, drafts, name],
  );

  const checkpoint = useCallback(() => () => setEdit(edit), [edit]);

  async function save(send: (withChanges: (latest: T) => T) => Promise<unknown>) {
    const { record: before, edit: sent, latest: copy } = copies.current;
    await send((latest) => merge(before, copy, latest));
    setEdit((current) => (current && current !== sent ? { before: copy, copy: current.copy } : undefined));
  }

  return { value, isChanged: edit !== undefined, change, checkpoint, save };
}
