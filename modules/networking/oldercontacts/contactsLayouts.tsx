/*
 * Arranges the same contact lists in two ways: as columns for a wide screen and as swipeable tabs
 * for a phone. Both layouts receive the bloc and two separate searches from their parent, so they
 * hold no search text themselves. What is typed in an input comes back through the props:
 * `globalSearch` feeds the results in `Suggestions`, and `contactsSearch.text` filters
 * `MyContacts`. The recommendations and the user's contacts are wrapped in `Deferred`, whereas
 * search results and invitations render at once.
 */
import { useMemo } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useEntryState } from '#app/components/useEntryState.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { BlocSearchInputComponent } from '../shared/contacts/BlocSearchInputComponent.tsx';
import { getContacts, receivedRequests } from '../shared/networkingHelpers.ts';
import { SwipeableTabs } from '../shared/SwipeableTabs.tsx';
import { ContactRequestsList } from './ContactRequestsList.tsx';
import { MyContacts, RecommandedContacts, SearchResultComponent } from './contactLists.tsx';
import type { ContactsLayoutProps } from './contactsTypes.ts';
import { Deferred } from './Deferred.tsx';

const Heading = ({ i18n }: { i18n: string }) => <AppTextLabel component="h3" i18n={i18n} />;

/**
 * Shared by both layouts. The results section exists only once a search has left the idle status,
 * and the recommendations stay below it instead of being replaced by it.
 */
function Suggestions({ bloc, globalSearch: { result } }: ContactsLayoutProps) {
  return (
    <>
      {result.status !== 'idle' && (
        <section className="searchresult">
          <Heading i18n="networking.contacts.yoursearch" />
          <SearchResultComponent bloc={bloc} result={result} />
        </section>
      )}
      <section className="recommandations">
        <Heading i18n="networking.contacts.recommandations" />
        <Deferred>
          <RecommandedContacts bloc={bloc} />
        </Deferred>
      </section>
    </>
  );
}

export function BlocContactsDesktop(props: ContactsLayoutProps) {
  const { bloc, globalSearch, contactsSearch } = props;
  // With `||` an empty string falls back as well as a missing value, so the class below never ends
  // in a bare "bloctheme-". Without a setting it becomes "bloctheme-darkbloc".
  const sidebarTheme = bloc.template.properties?.sidebarTheme || 'darkbloc';
  return (
    <div className="bloc-content maincontent maincontent-desktop">
      <div className="largecolumn">
        <section className="side">
          <AppTextLabel component="h2" i18n="networking.contacts.title" />
          <AppLabel component="div" className="bloc-lighttext" i18n="networking.contacts.networkingteaser" />
          <Heading i18n="networking.contacts.searchcontact" />
          <BlocSearchInputComponent search={globalSearch} i18n="networking.contacts.searchcontact" />
        </section>
        <Suggestions {...props} />
        <section className="mycontacts">
          <div className="titlerow">
            <Heading i18n="networking.contacts.mynetwork" />
            <BlocSearchInputComponent search={contactsSearch} i18n="networking.contacts.mynetwork" />
          </div>
          <Deferred>
            <MyContacts bloc={bloc} contactsSearchText={contactsSearch.text} />
          </Deferred>
        </section>
      </div>
      <section className={`smallcolumn bloctheme bloctheme-${sidebarTheme}`}>
        <Heading i18n="networking.contacts.invitations" />
        <ContactRequestsList />
      </section>
    </div>
  );
}

/**
 * The numbers follow the order of the panels inside `SwipeableTabs` below, so a tab that is moved
 * or added needs its panel at the same place.
 */
const tab = { search: 0, network: 1, invitations: 2 };

/**
 * A missing count becomes 0 and shows no badge. The comparison yields a boolean, which React does
 * not print; testing `count &&` would put a "0" beside the label.
 */
const TabLabel = ({ i18n, count = 0 }: { i18n: string; count?: number | undefined }) => (
  <>
    <AppTextLabel i18n={i18n} /> {count > 0 && <span className="badge bloc-accentbg">{count}</span>}
  </>
);

export function BlocContactsSmartphone(props: ContactsLayoutProps) {
  const { bloc, globalSearch, contactsSearch } = props;
  const [selectedTab, selectTab] = useEntryState('contactstab', tab.search);
  // Counts all contacts, regardless of the search text: with 12 contacts and a search that matches
  // 3, the badge still says 12. The result is undefined when there is no contact list, and
  // `TabLabel` accepts that.
  const contactCount = useMemo(() => getContacts(bloc.user)?.length, [bloc.user]);
  // Only received requests with the status "Requested" are counted.
  const pendingCount = useUserData((data) => receivedRequests(data, 'Requested').length, []);
  const tabs = [
    { id: tab.search, label: <TabLabel i18n="networking.contacts.search" /> },
    { id: tab.network, label: <TabLabel i18n="networking.contacts.mynetwork" count={contactCount} /> },
    { id: tab.invitations, label: <TabLabel i18n="networking.contacts.invitations" count={pendingCount} /> },
  ];
  // The panels stand in the order of `tabs`. The requests list can bring its own tab to the front
  // through `onTargeted`; the desktop layout passes no such callback, as its invitations column is
  // not behind a tab.
  return (
    <div className="maincontent maincontent-smartphone titledbyheader">
      <SwipeableTabs tabs={tabs} selected={selectedTab} onSelect={selectTab} idleClassName="bloc-lightbg">
        <div className="panel">
          <section>
            <Heading i18n="networking.contacts.searchcontact" />
            <BlocSearchInputComponent search={globalSearch} i18n="networking.contacts.searchcontact" />
          </section>
          <Suggestions {...props} />
        </div>
        <div className="panel">
          <section>
            <Heading i18n="networking.contacts.searchcontact" />
            <BlocSearchInputComponent search={contactsSearch} i18n="networking.contacts.mynetwork" />
          </section>
          <section className="mycontacts">
            <Heading i18n="networking.contacts.mynetwork" />
            <Deferred>
              <MyContacts bloc={bloc} contactsSearchText={contactsSearch.text} />
            </Deferred>
          </section>
        </div>
        <div className="panel">
          <ContactRequestsList onTargeted={() => selectTab(tab.invitations)} />
        </div>
      </SwipeableTabs>
    </div>
  );
}
