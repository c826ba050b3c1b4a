import type { ComponentType } from 'react';
import { corePort } from '#app/core/corePort.ts';
import { AppLink } from '#app/pages/AppLink.tsx';
import { meModule } from '#app/pages/moduleLoader.ts';
import { pageActions } from '#app/pages/pageService.ts';
import { getShareData } from '#app/pages/shareData.ts';
import { RequireLogin, RequireRegistration } from './signInPrompts.tsx';

/** Hands the services of the core what they use of the pages and the shell. */
export function connectCore(): void {
  corePort.set({
    initCurrentPage: pageActions.initCurrentPage,
    refreshCurrentPage: pageActions.refreshCurrentPage,
    getShareData,
    AppLink,
    RequireLogin,
    RequireRegistration,
    loadOnBoarding: () => async () => (await meModule()).OnBoarding as ComponentType<never>,
  });
}
