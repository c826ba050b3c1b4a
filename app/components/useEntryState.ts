import { useEffect, useState } from 'react';
import { useRouter } from './router.tsx';

/** The values by history entry and name. */
const values = new Map<string, unknown>();

/**
 * State that Back restores, such as the selected tab; a new visit to the page starts with `initial`. `name` tells the
 * states of one page apart.
 */
export function useEntryState<T>(name: string, initial: T): [T, (value: T) => void] {
  const key = `${useRouter().route.location.key}/${name}`;
  const [value, setValue] = useState(() => (values.has(key) ? (values.get(key) as T) : initial));
  // Also on a new key: a search in the page replaces its entry.
  useEffect(() => {
    values.set(key, value);
  }, [key, value]);
  return [value, setValue];
}
