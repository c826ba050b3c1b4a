import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { isSameValue, mergeChanges } from '#app/helpers/mergeChanges.ts';

export type Checkpoint = () => () => void;

export interface WorkingCopy<T> {
  value: T;
  isChanged: boolean;
  /** Takes an edited copy of `value`. */
  change(next: T): void;
  /** Returns a function that undoes what is changed from now on. */
  checkpoint: Checkpoint;
  /** `send` must also make the copy the new record. Edits made while it runs stay unsaved. */
  save(send: (copy: T) => Promise<unknown>): Promise<void>;
}

/** Unsaved copies by name. They outlast an editor that closes by itself, as when another board starts the live. */
export type Drafts = Map<string, unknown>;

/** The edited copy of a record. It follows the record only while it has no unsaved changes. */
export function useWorkingCopy<T>(record: T, drafts?: Drafts, name = ''): WorkingCopy<T> {
  const [edited, setEdited] = useState(() => drafts?.get(name) as T | undefined);
  useEffect(() => {
    if (edited === undefined) drafts?.delete(name);
    else drafts?.set(name, edited);
  }, [drafts, name, edited]);
  const value = edited ?? record;
  const copies = useRef({ rendered: value, latest: value });
  useLayoutEffect(() => {
    copies.current = { rendered: value, latest: value };
  }, [value]);

  // Editors build their copy from the rendered one, so two reports before the next render must be merged.
  const change = useCallback((next: T) => {
    const { rendered, latest } = copies.current;
    const merged = mergeChanges(rendered, next, latest);
    // A popover that is cancelled, or closed without a change, reports a copy too.
    if (isSameValue(merged, latest)) return;
    copies.current.latest = merged;
    setEdited(merged);
  }, []);

  const checkpoint = useCallback(() => () => setEdited(edited), [edited]);

  async function save(send: (copy: T) => Promise<unknown>) {
    const sent = copies.current.latest;
    await send(sent);
    setEdited((current) => (current === sent ? undefined : current));
  }

  return { value, isChanged: value !== record, change, checkpoint, save };
}
