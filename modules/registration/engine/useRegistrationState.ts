/*
 * Keeps the shared state twice: in a ref that is written at once, and in React state that follows
 * with the next render. Operations read the ref, so several calls in a row build on each other.
 * Each change gets a version number and a queued notification, which the effect delivers when that
 * version has been rendered.
 */
import { useEffect, useRef, useState } from 'react';
import type { RegistrationData, RegistrationOperations, RegistrationStatus } from '../registrationTypes.ts';

export type DataUpdated = (data: RegistrationData, status?: RegistrationStatus) => void;

interface State {
  data: RegistrationData;
  /** The data as of the last `updateData`; `clearData` leaves it alone. */
  contextData: RegistrationData;
  status: RegistrationStatus;
  /** How many changes have been applied. */
  version: number;
}

interface Notification {
  version: number;
  callback: ((data: RegistrationData) => void) | undefined;
  /**
   * Set by `updateData` alone; the other operations announce the data without a status.
   */
  withStatus: boolean;
}

/** Holds a registration's data and status. Changes apply in call order, and are announced once rendered. */
export function useRegistrationState(initialStatus: RegistrationStatus, dataupdated: DataUpdated) {
  const [state, setState] = useState<State>({ data: {}, contextData: {}, status: initialStatus, version: 0 });
  const newest = useRef(state);
  const pending = useRef<Notification[]>([]);

  // Created once, so steps can use the operations in effects without running them again at each
  // render.
  const [operations] = useState((): RegistrationOperations => {
    function apply(change: Partial<State>, callback: Notification['callback'], withStatus = false) {
      const version = newest.current.version + 1;
      newest.current = { ...newest.current, ...change, version };
      pending.current.push({ version, callback, withStatus });
      setState(newest.current);
    }
    return {
      updateData(patch, callback) {
        const before = newest.current.data;
        // The merge is shallow: a patch with `registered` replaces that whole object, so callers
        // must spread its old fields themselves.
        const data = { ...before, ...(typeof patch === 'function' ? patch(before) : patch) };
        apply({ data, contextData: data }, callback, true);
      },
      remember(patch) {
        const { data } = newest.current;
        apply({ data: { ...data, ...patch(data) } }, undefined);
      },
      updateStatus: (patch, callback) => apply({ status: { ...newest.current.status, ...patch } }, callback),
      clearData: (callback) => apply({ data: {} }, callback),
    };
  });

  useEffect(() => {
    // If versions 1 and 2 are rendered together, both are announced in that order. They leave the
    // queue before any callback runs, because a callback may queue version 3, which waits for its
    // own render.
    const rendered = pending.current.filter(({ version }) => version <= state.version);
    pending.current.splice(0, rendered.length);
    for (const { callback, withStatus } of rendered) {
      callback?.(newest.current.data);
      dataupdated(state.data, withStatus ? state.status : undefined);
    }
  }, [state, dataupdated]);

  return { ...state, operations };
}
