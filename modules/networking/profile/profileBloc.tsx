import type { ComponentType } from 'react';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ProfilePanelInputs, UserProfileProperties } from './profileTypes.ts';

/** Makes a catalog entry of a profile panel. It is empty for a visitor, and starts afresh for each user. */
export const profileBloc = (Panel: ComponentType<ProfilePanelInputs>) => ({
  component(props: BlocContentProps<UserProfileProperties>) {
    const detail = props.user.currentUser?.detail;
    return (
      <DynamicBloc {...props}>{detail && <Panel key={detail.id} {...props} detail={detail} />}</DynamicBloc>
    );
  },
});
