/*
 * Keeps unsent message texts in memory, one per user and thread, and tells the subscribed
 * components when a text changes.
 */
import { useSyncExternalStore } from 'react';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';

/** Unsent texts outlive their send box, so that looking at another thread loses nothing. */
const drafts = new Map<string, string>();
const listeners = new Set<() => void>();

// Registered once, when the module loads. Drafts of all threads count, except those with nothing
// but white space.
guardUnload(() => [...drafts.values()].some((text) => text.trim() !== ''));

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const draftKeyOf = (userId: string | undefined, threadId: string) => `${userId}/${threadId}`;

export const getDraft = (key: string): string => drafts.get(key) ?? '';

export function setDraft(key: string, text: string): void {
  drafts.set(key, text);
  // Every subscriber is called, but React renders only those whose own text differs.
  for (const listener of listeners) listener();
}

export const useDraft = (key: string): string => useSyncExternalStore(subscribe, () => getDraft(key));
