/*
 * Finds the entry files of feature modules at build time and imports each one when its loader is
 * first called. `entries` maps names to the raw imports, and `loaders` maps names to the loaders
 * that loadModule prefers, some of which also register a bloc. Code can call an exported loader
 * directly, or pass a name to loadModule or to the getModule thunk. The `loaders` map is filled
 * while this module is evaluated, by the constants that call featureModule or controlModule.
 */
import type { ComponentType } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import type { BlocContentProps, FeatureExports } from '#app/types/pages.ts';
import type { AppThunk } from '#app/types/state.ts';
import { registerBloc } from '../blocRegistry.ts';

/**
 * Lazy-loads feature modules. A module's entry is the file of the same name anywhere under `modules/`:
 * "module.sessions" is `module.sessions.ts`.
 */

const logger = getLogger('Routing');

export type ModuleLoader = () => Promise<FeatureExports>;

/**
 * Keys drop the folder and the extension: '/modules/agenda/module.agenda.ts' becomes
 * 'module.agenda'. File names must therefore be unique across folders, as a later duplicate would
 * replace an earlier one. The values are functions that import the file when called.
 */
const entries = new Map(
  Object.entries(import.meta.glob<FeatureExports>(['/modules/**/module.*.{ts,tsx}', '!**/*.test.*'])).map(
    ([path, load]) => [path.replace(/^.*\/|\.tsx?$/g, ''), load],
  ),
);

/**
 * Rejects for an unknown name, whereas loadModule logs it and resolves with undefined.
 */
async function loadEntry(name: string): Promise<FeatureExports> {
  logger.debug(`Load module ${name}`);
  const load = entries.get(name);
  if (!load) throw new Error(`The feature module ${name} can't be fetched`);
  return load();
}

/**
 * The name is looked up when the loader runs, so a constant whose file is absent fails on use and
 * not at startup.
 */
const loaderOf =
  (name: string): ModuleLoader =>
  () =>
    loadEntry(name);

/**
 * Checked before `entries`, so that loading a control module by name also registers its bloc.
 */
export const loaders = new Map<string, ModuleLoader>();

/**
 * Stores and returns the same function, so loading by name and through the constant behave alike.
 * A second call with the same name would replace the first loader.
 */
function featureModule(name: string, load = loaderOf(name)): ModuleLoader {
  loaders.set(name, load);
  return load;
}

/** A module that exports a single bloc, which the loader registers for it. */
const controlModule = (name: string, blocType: string, componentName: string) =>
  featureModule(name, async () => {
    // Calls loadEntry because loadModule would find this very loader in `loaders` and never
    // finish.
    const exports = await loadEntry(name);
    // The component name must match an export exactly: the cast keeps the compiler from checking
    // it.
    const component = exports[componentName] as ComponentType<BlocContentProps>;
    // Registration comes before the exports are returned, so the type is in the catalog when
    // loadAsyncBloc checks it.
    registerBloc(blocType, { component });
    return exports;
  });

/**
 * These loaders only import their module and leave registering its blocs to the module itself.
 */
export const sessionsModule = featureModule('module.sessions');
export const sessionsOldModule = featureModule('module.sessions.old');
export const speakersModule = featureModule('module.speakers');
export const speakersOldModule = featureModule('module.speakers.old');
export const exhibitorsModule = featureModule('module.exhibitors');
export const exhibitorsOldModule = featureModule('module.exhibitors.old');
export const eventthemesModule = featureModule('module.eventthemes');
export const liveSessionModule = featureModule('module.livesession');
export const liveSessionTeaserModule = featureModule('module.livesessionteaser');
export const liveSessionBoardModule = featureModule('module.livesessionboard');
export const liveSessionWallModule = featureModule('module.livesessionwall');
export const eventMessagesModule = featureModule('module.eventmessages');
export const eventMessagesOldModule = featureModule('module.eventmessages.old');
export const eventMessagesTeaserModule = featureModule('module.eventmessages.teaser');
export const messageWallModule = featureModule('module.eventmessageswall');
export const networkingModule = featureModule('module.networking');
export const networkingOldModule = featureModule('module.networking.old');
export const networkingTeasersModule = featureModule('module.networkingteasers');
export const partnerscanModule = featureModule('module.partnerscan');
export const partnerworkspaceModule = featureModule('module.partnerworkspace');
export const registrationModule = featureModule('module.registration');
export const rootWebsiteModule = featureModule('module.rootwebsite');
export const eventAgendaModule = featureModule('module.eventagenda');
export const userAgendaModule = featureModule('module.agenda');
export const surveysModule = featureModule('module.surveys');
export const surveysTeaserModule = featureModule('module.surveys.teaser');
export const userModule = featureModule('module.user');
export const meModule = featureModule('module.me');
export const searchModule = featureModule('module.search');
export const searchTeaserModule = featureModule('module.searchteaser');
export const commonTeasersModule = featureModule('module.commonteasers');
export const pictureGalleryItemModule = featureModule('module.picturegalleryitem');

/**
 * The second argument must be the key that names this module in `asyncBlocs`, here 'onboarding'.
 * With another type, loadAsyncBloc would not find its bloc and would reject.
 */
export const controlOnboardingModule = controlModule(
  'module.control.onboarding',
  'onboarding',
  'BlocOnBoarding',
);
export const controlPictureGalleryModule = controlModule(
  'module.control.picturegallery',
  'picturegallery',
  'BlocPictureGallery',
);
export const controlVideoModule = controlModule('module.control.video', 'video', 'BlocVideo');
export const controlPartnerWorkspaceTeaserModule = controlModule(
  'module.control.partnerworkspaceteaser',
  'partnerworkspaceteaser',
  'BlocTeaserPartnerWorkspace',
);
export const controlPluginModule = controlModule('module.control.plugin', 'plugin', 'BlocPlugin');
export const controlQRCodeModule = controlModule('module.control.qrcode', 'qrcode', 'BlocQRCode');
export const controlAddAppToHomeModule = controlModule(
  'module.control.addapptohomescreen',
  'addapptohomescreen',
  'BlocAddAppToHomeScreen',
);
export const controlLinksToolbarModule = controlModule(
  'module.control.linkstoolbar',
  'linkstoolbar',
  'BlocLinksToolbar',
);
export const controlEntityTagsModule = controlModule(
  'module.control.entitytags',
  'entitytags',
  'BlocEntityTags',
);

// Never loaded by name, so not in `loaders`.
export const calendarExportModule = loaderOf('module.calendarexport');
export const discussionsModule = loaderOf('module.discussions');
export const mapwizeModule = loaderOf('module.mapwize');
export const unregisterModule = loaderOf('module.unregister');
export const unsuscribeNotificationsModule = loaderOf('module.unsuscribenotifications');

/** Resolves with a module's exports, or with undefined when no file has that name. */
export async function loadModule(name: string | null | undefined): Promise<FeatureExports | undefined> {
  // An empty or absent name counts as nothing to load, so it isn't logged.
  if (!name) return undefined;
  // A file without an entry in `loaders` can still be loaded by its name. With neither, `load` is
  // false and the error below is logged.
  const load = loaders.get(name) ?? (entries.has(name) && (() => loadEntry(name)));
  if (load) return load();
  logger.error(`there is no feature module ${name}`);
  // Callers have to handle undefined, since an unknown name doesn't reject.
  return undefined;
}

/**
 * Wraps loadModule as a thunk for code that loads through the store's dispatch.
 */
export const modulesActions = {
  getModule:
    (name: string): AppThunk<Promise<FeatureExports | undefined>> =>
    () =>
      loadModule(name),
};
