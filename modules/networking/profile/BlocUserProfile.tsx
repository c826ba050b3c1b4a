/*
 * Puts the profile form, the networking settings and the notification settings into tabs. The
 * consent and the URL are read once, on the first render, to decide which tabs exist and which one
 * opens; after that only the user's selection changes the tab.
 */
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { SwipeableTabs } from '../shared/SwipeableTabs.tsx';
import { BlocUserFavoriteThemes } from './BlocUserFavoriteThemes.tsx';
import { BlocUserProfileDetail } from './BlocUserProfileDetail.tsx';
import { BlocUserProfileNotifs } from './BlocUserProfileNotifs.tsx';
import type { ProfilePanelInputs } from './profileTypes.ts';

/**
 * The numbers match the positions of the three panels below. Filtering the tabs does not renumber
 * them, so notifications stays 2 when networking is missing.
 */
const tab = { profile: 0, networking: 1, notifications: 2 };

/** The three panels of the profile page. The URL's "current" chooses the first one shown. */
export function BlocUserProfile(props: ProfilePanelInputs) {
  const { event, detail } = props;
  const { location } = useRouter().route;
  // Decided once: the tab must not vanish under a user who switches networking off in it.
  const [networkingActivated] = useState(() =>
    checkIfNetworkingAllowed(event.detail?.configuration?.networking, detail),
  );
  const [selectedTab, selectTab] = useState(() => {
    const { current } = parseQuery(location.search);
    // Needs both the query value and an existing tab. A link with "current=networking" opens the
    // profile tab for a user without networking, as does any unknown value.
    if (current === 'networking' && networkingActivated) return tab.networking;
    return current === 'notifications' ? tab.notifications : tab.profile;
  });
  const tabs = [
    { id: tab.profile, label: <AppTextLabel i18n="userprofile.profil" /> },
    { id: tab.networking, label: <AppTextLabel i18n="userprofile.networking" /> },
    { id: tab.notifications, label: <AppTextLabel i18n="userprofile.notifs" /> },
  ].filter(({ id }) => networkingActivated || id !== tab.networking);

  return (
    <div className="userprofile">
      <SwipeableTabs tabs={tabs} selected={selectedTab} onSelect={selectTab} idleClassName="bloc-lighttext">
        <BlocUserProfileDetail {...props} />
        <BlocUserFavoriteThemes {...props} />
        <BlocUserProfileNotifs {...props} />
      </SwipeableTabs>
    </div>
  );
}
