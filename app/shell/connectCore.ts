import type { ComponentType } from 'react';
import { corePort } from '#app/core/corePort.ts';
import { getShareData } from '#app/pages/head/shareData.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { meModule } from '#app/pages/loading/moduleLoader.ts';
import { pageActions } from '#app/pages/pageService.ts';
import { RequireLogin, RequireRegistration } from './messages/signInPrompts.tsx';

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
