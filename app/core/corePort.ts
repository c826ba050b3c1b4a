import type { ComponentType } from 'react';
import { createPort } from '#app/helpers/port.ts';
import type { PageArgs, PageInitOptions, PageRecord } from '#app/types/pages.ts';
import type { AppThunk } from '#app/types/state.ts';

/** What the services ask of the pages and the shell above them. */
export interface CorePort {
  initCurrentPage(
    pageargs: PageArgs | null,
    eventTinyUrl: string | null | undefined,
    tinyurl: string,
    options?: PageInitOptions | null,
  ): AppThunk<Promise<PageRecord>>;
  refreshCurrentPage(): AppThunk<Promise<unknown>>;
  /** The prompts of a feature that needs a signed-in, or a registered, person. */
  RequireLogin: ComponentType<never>;
  RequireRegistration: ComponentType<never>;
  /** The networking onboarding, loaded when it is first shown. */
  loadOnBoarding(): AppThunk<Promise<ComponentType<never>>>;
}

export const corePort = createPort<CorePort>('core');
