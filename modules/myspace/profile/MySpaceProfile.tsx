import type { MySpaceModuleComponent, MySpaceSectionProps, MySpaceTab } from '../mySpaceTypes.ts';
import { Html, Template } from '../tabs/contentModules.tsx';
import { MySpaceProfileTabView } from '../tabs/MySpaceProfileTabView.tsx';
import { getTabModules } from '../tabs/tabModules.ts';
import { Networking } from './Networking.tsx';
import { NotifsPrefs } from './NotifsPrefs.tsx';
import { QrCode } from './QrCode.tsx';
import { UserProfile } from './UserProfile.tsx';

const components = new Map<string, MySpaceModuleComponent>([
  ['userprofile', UserProfile],
  ['qrcode', QrCode],
  ['networking', Networking],
  ['notifspreferences', NotifsPrefs],
  ['template', Template],
  ['html', Html],
]);

export const getModuleComponent = (type: string) => components.get(type);

export function MySpaceProfile(props: MySpaceSectionProps) {
  const myInfos: MySpaceTab = {
    id: 'myinfos',
    link: 'myinfos',
    i18n: 'networking.menu.profile.infos',
    modules: getTabModules(props.template.properties?.profile?.modules, getModuleComponent),
  };
  return <MySpaceProfileTabView {...props} className="myspace-profile" tabs={[myInfos]} />;
}
