import type { BlocContentProps } from '#app/types/pages.ts';
import type { UserDetail } from '#app/types/records.ts';

export interface UserProfileProperties {
  /** The published form that lays out the profile. */
  formTemplateId: string;
}

export interface ProfilePanelInputs extends BlocContentProps<UserProfileProperties> {
  detail: UserDetail;
}
