import type { ComponentType, ReactNode } from 'react';
import { createPort } from '#app/helpers/port.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { PageArgs, PageInitOptions, PageRecord } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppThunk, DismissProps, EventState } from '#app/types/state.ts';
import type {
  ContentTemplate,
  PageMetadata,
  PageTemplateConfig,
  TemplateLink,
} from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** Metadata of a shared page. */
export interface ShareData {
  url?: string;
  title?: string;
  description?: string;
  picture?: string;
  type?: string;
}

export interface SignInPromptProps {
  /** A text key, or an element that is rendered as it is. */
  message?: ReactNode;
  event: EventState;
}

export interface OnBoardingProps extends DismissProps {
  networkingtemplate: ContentTemplate<PageTemplateConfig>;
}

/** What the core services need from the pages and shell layers above them. */
export interface CorePort {
  initCurrentPage(
    pageargs: PageArgs | null,
    eventTinyUrl: string | null | undefined,
    tinyurl: string,
    options?: PageInitOptions | null,
  ): AppThunk<Promise<PageRecord>>;
  refreshCurrentPage(): AppThunk<Promise<unknown>>;
  preloadHomePage(data: EventRepository, route: PageArgs): AppThunk;
  getShareData(
    i18n: Pick<I18nResource, 'translateBag'>,
    metadata: PageMetadata | undefined,
    webmaster: OpenRecord | null | undefined,
    entity: OpenRecord | null | undefined,
  ): ShareData | undefined;
  /** Renders its children as a link configured by an organiser. */
  AppLink: ComponentType<{ link: TemplateLink; enableActiveLink?: boolean; children?: ReactNode }>;
  /** Prompts shown when a feature needs a signed-in or registered user. */
  RequireLogin: ComponentType<SignInPromptProps>;
  RequireRegistration: ComponentType<SignInPromptProps>;
  /** The networking onboarding, loaded when it is first shown. */
  loadOnBoarding(): AppThunk<Promise<ComponentType<OnBoardingProps>>>;
}

export const corePort = createPort<CorePort>('core');
