/*
 * Registers functions and components of the pages and the shell with corePort, so that imports
 * keep pointing from the shell to the core. connectCore has to run before core code relies on
 * them.
 */
import type { ComponentType } from 'react';
import { corePort, type OnBoardingProps } from '#app/core/corePort.ts';
import { getShareData } from '#app/pages/head/shareData.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { meModule } from '#app/pages/loading/moduleLoader.ts';
import { preloadHomePage } from '#app/pages/loading/preloadHomePage.ts';
import { pageActions } from '#app/pages/pageService.ts';
import { RequireLogin, RequireRegistration } from './messages/signInPrompts.tsx';

/** Injects the page and shell functions that the core layer needs but may not import. */
export function connectCore(): void {
  corePort.set({
    initCurrentPage: pageActions.initCurrentPage,
    refreshCurrentPage: pageActions.refreshCurrentPage,
    preloadHomePage,
    getShareData,
    AppLink,
    RequireLogin,
    RequireRegistration,
    // Works in two steps: the outer call returns a loader, and the module is requested when that
    // loader runs.
    loadOnBoarding: () => async () => (await meModule()).OnBoarding as ComponentType<OnBoardingProps>,
  });
}
