import type { ComponentType, ReactNode } from 'react';
import { createPort } from '#app/helpers/port.ts';
import type { PageArgs, PageInitOptions, PageRecord } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { PageMetadata, TemplateLink } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** What a shared page says of itself. */
export interface ShareData {
  url?: string;
  title?: string;
  description?: string;
  picture?: string;
  type?: string;
}

/** What the services ask of the pages and the shell above them. */
export interface CorePort {
  initCurrentPage(
    pageargs: PageArgs | null,
    eventTinyUrl: string | null | undefined,
    tinyurl: string,
    options?: PageInitOptions | null,
  ): AppThunk<Promise<PageRecord>>;
  refreshCurrentPage(): AppThunk<Promise<unknown>>;
  getShareData(
    i18n: Pick<I18nResource, 'translateBag'>,
    metadata: PageMetadata | undefined,
    webmaster: OpenRecord | null | undefined,
    entity: OpenRecord | null | undefined,
  ): ShareData | undefined;
  /** Draws its content as a link that an organiser has set up. */
  AppLink: ComponentType<{ link: TemplateLink; children?: ReactNode }>;
  /** The prompts of a feature that needs a signed-in, or a registered, person. */
  RequireLogin: ComponentType<never>;
  RequireRegistration: ComponentType<never>;
  /** The networking onboarding, loaded when it is first shown. */
  loadOnBoarding(): AppThunk<Promise<ComponentType<never>>>;
}

export const corePort = createPort<CorePort>('core');
