import './speakerModule.css';
import { type ComponentProps, type ComponentType, useEffect, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ProfileModule } from '../profile/ProfileModule.tsx';

export interface Speaker {
  rm: RequestManagers;
  personId: string;
}

export type SpeakerModuleProps<Settings = object> = MySpaceModuleProps<Settings> & Speaker;

export const isSpeaker = ({ currentUser }: MySpaceModuleProps['user']) =>
  !!currentUser?.detail.kinds?.includes('speaker');

/** Makes a module that renders, and so loads, for speakers only. */
export function speakerModule<Settings>(Module: ComponentType<SpeakerModuleProps<Settings>>) {
  return function ForSpeakers(props: MySpaceModuleProps<Settings>) {
    const rm = props.event.requestManagers;
    const personId = props.user.currentUser?.detail.id;
    if (!rm || !personId || !isSpeaker(props.user)) return null;
    return <Module {...props} key={personId} rm={rm} personId={personId} />;
  };
}

/** The frame of a module that appears only once its data has arrived. The class "active" fades it in. */
export function FadingModule({ className, ...props }: ComponentProps<typeof ProfileModule>) {
  const [isActive, setActive] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setActive, 50, true);
    return () => clearTimeout(timer);
  }, []);
  return <ProfileModule {...props} className={classNames(className, isActive && 'active')} />;
}
