/*
 * Keeps the named entries of start-up work in the store, and derives from them whether the splash
 * is shown. Registering an entry shows the splash, progress reports update the entry, and removing
 * the last one hides it. A delayed check then marks the hidden splash as dismissed, unless new
 * work has brought it back meanwhile.
 */
import { createReducer } from '#app/helpers/reducer.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { AppSplashState, AppThunk, SplashService } from '#app/types/state.ts';

/** The registry of start-up work: the splash covers the app while it holds an entry. */

/** Fade-out time after which a hidden splash counts as dismissed. */
const dismissalCheckDelay = 1000;

/**
 * Fields that the new report leaves out keep their value: `{ progress: 10 }` followed by `{
 * message: 'x' }` gives both. A null service still creates the entry.
 */
function mergeService(state: AppSplashState, serviceName: string, service: SplashService | null | undefined) {
  return { ...state.services, [serviceName]: { ...state.services[serviceName], ...service } };
}

export const appSplashReducer = createReducer<AppSplashState>(
  // Shown from the start, so that no half-rendered page is visible before the first entry.
  { show: true, services: {} },
  {
    // The first configuration registered wins; later ones are ignored until
    // `APP_SPLASH_SETVISUALCONF` replaces it.
    APP_SPLASH_REGISTERSERVICE: (state, { serviceName, service, visualconf }) => ({
      ...state,
      show: true,
      dismissed: false,
      visualconf: state.visualconf ?? visualconf,
      services: mergeService(state, serviceName, service),
    }),
    APP_SPLASH_UNREGISTERSERVICE: (state, { serviceName }) => {
      const { [serviceName]: _removed, ...services } = state.services;
      return { ...state, services, show: Object.keys(services).length > 0 };
    },
    // Leaves `show` alone, so a late report can't bring back a hidden splash.
    APP_SPLASH_PROGRESS: (state, { serviceName, service }) => ({
      ...state,
      services: mergeService(state, serviceName, service),
    }),
    // The timer isn't cancelled when new work registers, so the state is checked again here.
    // Returning the same object when nothing changes spares the subscribers an update.
    APP_SPLASH_CHECKDISMISSED: (state) =>
      state.show || state.dismissed ? state : { ...state, dismissed: true },
    APP_SPLASH_SETVISUALCONF: (state, { visualconf }) => ({ ...state, visualconf }),
  },
);

export const appSplashActions = {
  registerService:
    (
      serviceName: string,
      service: SplashService | null = null,
      visualconf: VisualConfiguration | null = null,
    ): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'APP_SPLASH_REGISTERSERVICE', payload: { serviceName, service, visualconf } });
    },
  unregisterService:
    (serviceName: string): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'APP_SPLASH_UNREGISTERSERVICE', payload: { serviceName } });
      setTimeout(() => dispatch({ type: 'APP_SPLASH_CHECKDISMISSED' }), dismissalCheckDelay);
    },
  progress:
    (serviceName: string, service: SplashService): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'APP_SPLASH_PROGRESS', payload: { serviceName, service } });
    },
  setVisualConfig:
    (visualconf: VisualConfiguration | null): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'APP_SPLASH_SETVISUALCONF', payload: { visualconf } });
    },
};
