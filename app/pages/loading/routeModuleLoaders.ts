/*
 * Adapts the promise-returning loaders of moduleLoader.ts to a callback interface that hands over
 * one export of a module. Each constant is exportLoader applied to one loader. It is then called
 * in two steps: first with the store and an export name, then with an ignored argument and the
 * callback. The import starts at the second step, so creating these constants loads nothing.
 */
import type { FeatureExports } from '#app/types/pages.ts';
import type { AppStore } from '#app/types/state.ts';
import * as modules from './moduleLoader.ts';

/** Callback-style loaders for a single export of a module. */

type Callback = (error: unknown, exported?: unknown) => void;

const exportLoader =
  (load: () => Promise<FeatureExports>) =>
  (_store: AppStore, exportName: string | null = null) =>
  (_ignored: unknown, callback: Callback): void => {
    // A null or omitted name selects the default export. A name that the module lacks gives the
    // callback undefined with a null error. As the second argument of then, the callback receives
    // load failures but not an error that it throws itself.
    load().then((exports) => callback(null, exports[exportName ?? 'default']), callback);
  };

export const loadMeModule = exportLoader(modules.meModule);
export const loadLiveSessionModule = exportLoader(modules.liveSessionModule);
export const loadLiveSessionTeaserModule = exportLoader(modules.liveSessionTeaserModule);
export const loadLiveSessionWallModule = exportLoader(modules.liveSessionWallModule);
export const loadLiveSessionBoardModule = exportLoader(modules.liveSessionBoardModule);
export const loadRegistrationModule = exportLoader(modules.registrationModule);
export const loadSessionsModule = exportLoader(modules.sessionsModule);
export const loadSpeakersModule = exportLoader(modules.speakersModule);
export const loadExhibitorsModule = exportLoader(modules.exhibitorsModule);
export const loadEventMessagesModule = exportLoader(modules.eventMessagesModule);
export const loadUserAgendaModule = exportLoader(modules.userAgendaModule);
export const loadEventAgendaModule = exportLoader(modules.eventAgendaModule);
export const loadEventThemesModule = exportLoader(modules.eventthemesModule);
export const loadMessageWallModule = exportLoader(modules.messageWallModule);
export const loadNetworkingModule = exportLoader(modules.networkingModule);
export const loadSurveysModule = exportLoader(modules.surveysModule);
export const loadRootWebsiteModule = exportLoader(modules.rootWebsiteModule);
export const loadSearchModule = exportLoader(modules.searchModule);
