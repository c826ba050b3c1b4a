import type { ItemTemplateState } from '#app/pages/itemTemplateData.ts';
import type { BlocContentProps } from '#app/types/pages.ts';

export interface MyEventProperties {
  /** The name of the item template of the recommended people. */
  contactTemplate?: string;
  maxItems?: number;
  disableIncomingSessions?: boolean;
  disableMyAgenda?: boolean;
  disableMyExhibitors?: boolean;
  disableNetworking?: boolean;
  disableMessage?: boolean;
  enableContacts?: boolean;
}

/** The item template is that of the agenda's entries. */
export type MyEventProps = BlocContentProps<MyEventProperties, ItemTemplateState>;
