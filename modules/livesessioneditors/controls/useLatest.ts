import { type RefObject, useLayoutEffect, useRef } from 'react';

/** For code that resumes after a popover has closed, when the props it started with may be outdated. */
export function useLatest<T>(value: T): RefObject<T> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
