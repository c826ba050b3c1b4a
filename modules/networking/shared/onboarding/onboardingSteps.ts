import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import type { EventState } from '#app/types/state.ts';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';

interface ProfileModule {
  type: string;
  formTemplateId?: string;
}

export interface OnBoardingStepProps {
  event: EventState;
  /** The form of the personal space's profile. */
  formTemplateId: string | undefined;
  moveNext(): void;
  /** Closes the wizard. */
  onCompleted(): void;
}

/** The id of every step's title, so that the dialog is always named by the current one. */
export const titleId = 'networkingonboarding-title';

export type StepName = 'start' | 'profile' | 'interest' | 'end';

/** The profile module of the page's last "myspace" content. */
export function findProfileModule(page: ContentTemplate<PageTemplateConfig>): ProfileModule | undefined {
  const mySpace = page.config?.blocs
    ?.flatMap(({ content }) => content ?? [])
    .findLast(({ type }) => type === 'myspace');
  const profile = mySpace?.properties?.profile as { modules?: ProfileModule[] } | undefined;
  return profile?.modules?.find(({ type }) => type === 'userprofile');
}

function hasInterests({ data, detail }: EventState): boolean {
  const fields = findFieldTemplate(data, 'EventTheme')?.template.fields;
  const themeValues = fields?.find(({ key }) => key === 'networkingdomains')?.valuesList;
  return Boolean(themeValues?.length || detail?.configuration?.networkingDomains?.domains?.length);
}

export const chooseSteps = (page: ContentTemplate<PageTemplateConfig>, event: EventState): StepName[] => [
  'start',
  ...(findProfileModule(page) ? ['profile' as const] : []),
  ...(hasInterests(event) ? ['interest' as const] : []),
  'end',
];
