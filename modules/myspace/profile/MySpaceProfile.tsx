/*
 * Builds the profile section from its settings as up to two tabs, one for the user's own
 * information and one for speakers. The module types named in the settings are looked up in a
 * fixed map of components, and the resulting tabs are handed to the tab view to draw.
 */
import type { MySpaceModuleComponent, MySpaceSectionProps, MySpaceTab } from '../mySpaceTypes.ts';
import { SpeakerDocuments } from '../speaker/SpeakerDocuments.tsx';
import { SpeakerSessions } from '../speaker/SpeakerSessions.tsx';
import { SpeakerTasks } from '../speaker/SpeakerTasks.tsx';
import { isSpeaker } from '../speaker/speakerModule.tsx';
import { Html, Template } from '../tabs/contentModules.tsx';
import { MySpaceProfileTabView } from '../tabs/MySpaceProfileTabView.tsx';
import { getTabModules } from '../tabs/tabModules.ts';
import { Networking } from './Networking.tsx';
import { NotifsPrefs } from './NotifsPrefs.tsx';
import { QrCode } from './QrCode.tsx';
import { Unregister } from './Unregister.tsx';
import { UserProfile } from './UserProfile.tsx';

/**
 * The keys are the type names used in the settings, so changing one here breaks the settings that
 * use it.
 */
const components = new Map<string, MySpaceModuleComponent>([
  ['userprofile', UserProfile],
  ['qrcode', QrCode],
  ['networking', Networking],
  ['notifspreferences', NotifsPrefs],
  ['unregister', Unregister],
  ['speakersessions', SpeakerSessions],
  ['speakerdocs', SpeakerDocuments],
  ['speakertasks', SpeakerTasks],
  ['template', Template],
  ['html', Html],
]);

/**
 * Returns undefined for a type that is not in the map.
 */
export const getModuleComponent = (type: string) => components.get(type);

export function MySpaceProfile(props: MySpaceSectionProps) {
  // With no profile settings both lists are undefined, and the view gets no tabs.
  const { modules, speakermodules } = props.template.properties?.profile ?? {};
  const tabs: MySpaceTab[] = [];
  if (modules) {
    tabs.push({
      id: 'myinfos',
      link: 'myinfos',
      i18n: 'networking.menu.profile.infos',
      modules: getTabModules(modules, getModuleComponent),
    });
  }
  // The speaker tab needs both its modules and the event's setting. Whether this user is a speaker
  // is left to the condition below.
  if (speakermodules && props.event.detail?.configuration?.speakers?.useSpeakersCockpit) {
    tabs.push({
      id: 'speaker',
      link: 'speaker',
      i18n: 'networking.menu.profile.speaker',
      // A function, so the check runs when the condition is called and not while the tabs are
      // built.
      compiledShowIf: () => isSpeaker(props.user),
      modules: getTabModules(speakermodules, getModuleComponent),
    });
  }
  return <MySpaceProfileTabView {...props} className="myspace-profile" tabs={tabs} />;
}
