/*
 * Lays out the user's space as a menu above the routes it leads to. Both get the same props: the
 * bloc's own, the pending counters and the current route. Counting once here keeps the badges of
 * the menu and the sections in agreement.
 */
import './MySpaceBloc.css';
import { useMemo } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { MySpaceProperties } from '../mySpaceTypes.ts';
import { MySpaceMenu } from './MySpaceMenu.tsx';
import { MySpaceRoutes } from './MySpaceRoutes.tsx';
import { getMySpacePendings } from './mySpacePendings.ts';

export function MySpaceBloc(props: BlocContentProps<MySpaceProperties>) {
  const { location, match } = useRouter().route;
  const { currentUser } = props.user;
  const { properties } = props.template;
  // Counting walks the user's requests, threads and meetings, so it is repeated only when the user
  // or the settings change, not on every navigation.
  const pendings = useMemo(() => getMySpacePendings({ currentUser }, properties), [currentUser, properties]);
  const sectionProps = { ...props, ...pendings, location, match };
  return (
    <DynamicBloc {...props}>
      <MySpaceMenu {...sectionProps} />
      <MySpaceRoutes {...sectionProps} />
    </DynamicBloc>
  );
}
