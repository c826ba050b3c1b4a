import type { FormTemplate, FormTemplateGroup } from './formTemplates.ts';
import type { EntityTemplate, OpenRecord } from './records.ts';
import type { ItemTemplateNode } from './templates.ts';
import type { LanguageBag } from './texts.ts';

export type SurveyButton = 'btnprev' | 'btnnext' | 'btnvalidate' | 'btnclose';

interface WithButtonLabels {
  customlabels?: Partial<Record<SurveyButton, LanguageBag | null>> | null;
}

export interface SurveyDefinition extends OpenRecord {
  id: string;
  /** A second identifier. */
  surveyId?: string;
  title?: LanguageBag;
  /** The kind of thing that the survey is about, such as "Event" or "Session". */
  scope?: string;
  isDefault?: boolean;
  /** The survey is synced to the device. */
  allowOffline?: boolean;
  allowAnonymous?: boolean;
  allowUnregistered?: boolean;
  allowMultipleAnswers?: boolean;
  /** Answers go through the action queue. */
  allowFireAndForget?: boolean;
  /** The questions. */
  template?: EntityTemplate | null;
  /** Each group is a page. */
  formTemplate?:
    | (Omit<FormTemplate, 'groups'> & { groups?: (FormTemplateGroup & WithButtonLabels)[] })
    | null;
  configuration?: (WithButtonLabels & { saveOnTheFly?: boolean }) | null;
  surveyEndTemplate?: ItemTemplateNode | null;
}
