import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';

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

export interface MyEventState {
  /** The item template of the agenda's entries. */
  itemtemplate: ItemTemplateConfig | undefined;
}

export type MyEventProps = BlocContentProps<MyEventProperties, MyEventState>;
