/*
 * Builds the tabs of the networking section and passes them, with the section's own props, to
 * MySpaceProfileTabView. Two independent switches decide what is listed: hasNetworking from the
 * gates governs recommendations, invitations and the network, while the template alone governs
 * meetings. A visitor can therefore see meetings without the contact tabs, or the reverse.
 */
import { mySpaceGates } from '../mySpaceGates.ts';
import type { MySpaceSectionProps, MySpaceTab } from '../mySpaceTypes.ts';
import { MySpaceProfileTabView } from '../tabs/MySpaceProfileTabView.tsx';
import { Invitations } from './Invitations.tsx';
import { MyNetwork } from './MyNetwork.tsx';
import { Meetings } from './meetings/Meetings.tsx';
import { RecommandedContacts } from './RecommandedContacts.tsx';

export function MySpaceNetworking(props: MySpaceSectionProps) {
  const { hasNetworking } = mySpaceGates(props);
  // A template without networking properties yields undefined here, which Boolean turns into
  // false, so the meetings tab stays out.
  const showMeetings = Boolean(props.template.properties?.networking?.showMeetings);
  // A switched-off tab leaves false in its place, and the filter below removes it without changing
  // the order of the others.
  const tabs: (MySpaceTab | false)[] = [
    hasNetworking && {
      id: 'recos',
      link: 'recommandations',
      i18n: 'networking.contacts.recommandations',
      getBadge: () => props.pendingRecommandations,
      modules: [{ id: 'recos', component: RecommandedContacts }],
    },
    hasNetworking && {
      id: 'invitations',
      link: 'invitations',
      i18n: 'networking.contacts.invitations',
      getBadge: () => props.pendingInvitations,
      modules: [{ id: 'invitations', component: Invitations }],
    },
    showMeetings && {
      id: 'meetings',
      link: 'meetings',
      i18n: 'networking.meetings',
      getBadge: () => props.pendingMeetings,
      modules: [{ id: 'meetings', component: Meetings }],
    },
    hasNetworking && {
      id: 'mynetwork',
      link: 'mynetwork',
      i18n: 'networking.contacts.mynetwork',
      modules: [{ id: 'mynetwork', component: MyNetwork }],
    },
  ];
  return (
    <MySpaceProfileTabView
      {...props}
      className="myspace-networking"
      tabs={tabs.filter((tab) => tab !== false)}
    />
  );
}
