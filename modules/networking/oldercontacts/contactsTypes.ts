import type { ItemTemplateState } from '#app/pages/itemTemplateData.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { PersonSearch, SearchText } from '../shared/contacts/personSearch.ts';

export interface ContactsProperties {
  /** The item template of the user's contacts. */
  template: string | ItemTemplateConfig;
  /** The theme of the invitations column on a wide screen. */
  sidebarTheme: string;
}

export type ContactsProps = BlocContentProps<ContactsProperties, ItemTemplateState>;

export interface ContactsLayoutProps {
  bloc: ContactsProps;
  /** Among all attendees, on the server. */
  globalSearch: PersonSearch;
  /** Among the user's own contacts. */
  contactsSearch: SearchText;
}
