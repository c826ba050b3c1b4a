import { getLogger } from '#app/helpers/logging.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import { getDevice } from '#app/platform/device.ts';
import type { TrackingConfiguration } from '#app/types/records.ts';
import type {
  AppDispatch,
  AppThunk,
  GetState,
  ScriptEntry,
  Tracker,
  TrackingState,
} from '#app/types/state.ts';
import { getBuiltInTrackers } from './builtInTrackers.ts';
import { readConsent, type TrackingConsent, writeConsent } from './trackingConsent.ts';

/**
 * Decides which analytics trackers run for the current event or root website, and reports page views and actions to
 * them. Essential trackers run immediately, the others only with consent.
 */

declare module '#app/types/velmar.ts' {
  interface Velmar {
    /** Custom trackers added by the hosting page or injected content. */
    tracking?: { trackers?: Tracker[] };
  }
}

/** Delay after which a page view counts as implicit consent, where that is enabled. */
const implicitConsentDelay = 100;

const logger = getLogger('UI');

export const trackingReducer = createReducer<TrackingState>(
  { trackingid: null, trackers: [], nonEssentialRegistered: false },
  {
    TRACKING_INIT: (state, payload) => ({ ...state, ...payload }),
    TRACKING_UPDATE: (state, payload) => ({ ...state, ...payload }),
  },
);

/** Appends the trackers that aren't in the list yet, comparing scripts by id. */
function addMissing(trackers: Tracker[], added: Tracker[]): Tracker[] {
  const known = new Set<unknown>(trackers.flatMap((tracker) => [tracker, tracker.script?.id ?? tracker]));
  return [...trackers, ...added.filter((tracker) => !known.has(tracker.script?.id ?? tracker))];
}

function addCustomTrackers(trackers: Tracker[], essentialOnly: boolean): Tracker[] {
  const custom = window.velmar?.tracking?.trackers ?? [];
  return addMissing(
    trackers,
    custom.filter((tracker) => !essentialOnly || tracker.isEssential),
  );
}

export const trackingServiceActions = {
  getAllTrackers:
    (
      _trackingId: string,
      tracking: TrackingConfiguration | null | undefined,
      essentialOnly: boolean,
      existing: Tracker[] = [],
    ): AppThunk<Tracker[]> =>
    () => {
      const appinsight = window.velmar?.config?.appinsight;
      const builtIn = tracking
        ? getBuiltInTrackers({ tracking, appinsight, device: getDevice() }, essentialOnly)
        : [];
      return addCustomTrackers(addMissing(existing, builtIn), essentialOnly);
    },

  /** Resets the trackers for an event or a website to those that need no consent. */
  registerTrackers:
    (id: string, tracking: TrackingConfiguration | null | undefined): AppThunk<Tracker[]> =>
    (dispatch) => {
      const trackers = dispatch(trackingServiceActions.getAllTrackers(id, tracking, true));
      dispatch({
        type: 'TRACKING_INIT',
        payload: { trackers, trackingid: id, nonEssentialRegistered: false },
      });
      return trackers;
    },

  registerNonEssentialTrackers:
    (id: string | null, tracking: TrackingConfiguration | null | undefined): AppThunk =>
    (dispatch, getState) => {
      const { nonEssentialRegistered, trackingid, trackers: current } = getState().tracking;
      if (nonEssentialRegistered || !id || id !== trackingid) return;
      const trackers = dispatch(trackingServiceActions.getAllTrackers(id, tracking, false, current));
      dispatch({ type: 'TRACKING_UPDATE', payload: { trackers, nonEssentialRegistered: true } });
    },

  /** Applies the visitor's stored consent, if any. */
  checkTrackingConsent:
    (id: string, tracking: TrackingConfiguration | null | undefined): AppThunk<TrackingConsent | undefined> =>
    (dispatch) => {
      const answer = readConsent(id);
      if (answer) dispatch(applyConsent(id, answer, tracking));
      return answer;
    },

  trackConsent:
    (id: string, accepted: boolean, tracking: TrackingConfiguration | null | undefined): AppThunk =>
    (dispatch) =>
      dispatch(applyConsent(id, writeConsent(id, accepted), tracking)),

  setConsent:
    (state: string | undefined, _date?: string): AppThunk =>
    (dispatch) => {
      if (state === 'accepted') dispatch({ type: 'EVENT_ALLOWTRACKING', payload: undefined });
    },

  /** For content injected into the page, which may have added trackers of its own meanwhile. */
  trackingStatus: (): AppThunk<{ nonEssentials: boolean } & TrackingConsent> => (dispatch, getState) => {
    const { event, rootwebsite, tracking } = getState();
    const { nonEssentialRegistered, trackers } = tracking;
    if (window.velmar?.tracking?.trackers?.length) {
      dispatch({
        type: 'TRACKING_UPDATE',
        payload: { trackers: addCustomTrackers(trackers, !nonEssentialRegistered), nonEssentialRegistered },
      });
    }
    return {
      nonEssentials: nonEssentialRegistered,
      ...readConsent(event.eventid ?? rootwebsite.websiteid),
    };
  },

  /** Records consent on a page view if the event allows it; an explicit answer is never overridden. */
  checkImplicitConsent: (): AppThunk => (dispatch, getState) => {
    const { event, tracking } = getState();
    const companion = event.detail?.configuration?.companion;
    const id = tracking.trackingid;
    if (!id || !companion?.cookiesWarning?.implicitConsentEnabled) return;
    if (tracking.nonEssentialRegistered || readConsent(id)) return;
    dispatch(trackingServiceActions.trackConsent(id, true, companion.tracking));
    dispatch({ type: 'TRACKING_UPDATE' });
  },
};

const applyConsent =
  (id: string, answer: TrackingConsent, tracking: TrackingConfiguration | null | undefined): AppThunk =>
  (dispatch) => {
    if (answer.state === 'accepted') {
      dispatch(trackingServiceActions.registerNonEssentialTrackers(id, tracking));
    }
    dispatch(trackingServiceActions.setConsent(answer.state, answer.consent));
  };

/** A tracker that throws doesn't stop the others. */
function notifyTrackers(getState: GetState, notify: (tracker: Tracker) => void): void {
  for (const tracker of getState().tracking.trackers) {
    try {
      notify(tracker);
    } catch (error) {
      logger.error(`the tracker ${tracker.script?.id} failed`, error);
    }
  }
}

export const tracker = {
  trackPage(dispatch: AppDispatch, getState: GetState, path: string, location?: unknown): void {
    setTimeout(() => dispatch(trackingServiceActions.checkImplicitConsent()), implicitConsentDelay);
    notifyTrackers(getState, (tracker) => tracker.trackPage?.(path, location));
  },
  trackAction(
    _dispatch: AppDispatch,
    getState: GetState,
    category: string,
    action: string,
    label?: string,
  ): void {
    notifyTrackers(getState, (tracker) => tracker.trackAction?.(category, action, label));
  },
};

let inserted = { trackingid: null as string | null, ids: new Set<string | undefined>() };

/**
 * Returns the tracker scripts not injected yet and marks them as injected. Each loads once per event or website,
 * since a vendor's loader sends a page view every time it runs.
 */
export function takeNewScripts({ trackingid, trackers }: TrackingState): ScriptEntry[] {
  if (inserted.trackingid !== trackingid) inserted = { trackingid, ids: new Set() };
  const scripts = trackers.flatMap(({ script }) => (script && !inserted.ids.has(script.id) ? [script] : []));
  for (const { id } of scripts) inserted.ids.add(id);
  return scripts;
}
