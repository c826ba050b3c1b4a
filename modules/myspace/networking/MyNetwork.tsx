/*
 * Shows the user's contacts, filtered on the device by the typed text, beside a button that
 * exports them. Contacts come from the user state and pass through the search to ContactsList.
 * That list is rendered only with at least one match, so the empty text is chosen here: one for a
 * search without result, another for having no contacts.
 */
import './cardLists.css';
import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { BlocSearchInputComponent } from '#modules/networking/shared/contacts/BlocSearchInputComponent.tsx';
import { filterPeople, useSearchText } from '#modules/networking/shared/contacts/personSearch.ts';
import { getContacts } from '#modules/networking/shared/networkingHelpers.ts';
import { ExportButton } from '../ExportButton.tsx';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ContactsList } from './ContactsList.tsx';
import { exportNetwork } from './exportNetwork.ts';

/** The user's contacts, with a local search and an export. */
export function MyNetwork(props: MySpaceModuleProps) {
  const { user, event, page, style } = props;
  const texts = useI18nResource();
  const search = useSearchText(0);
  // The fallback is inside the memo, so the empty array keeps its identity and the filter below
  // isn't rerun on each render.
  const contacts = useMemo(() => getContacts(user) ?? [], [user]);
  const matches = useMemo(() => filterPeople(contacts, search.typed, ['company']), [contacts, search.typed]);

  // The export gets the user's id rather than `matches`, so the typed search doesn't narrow it.
  async function save() {
    // Without request managers or a current user the click ends quietly, with no file.
    if (!event.requestManagers || !user.currentUser) return;
    // A page without a field template exports with an empty list of fields.
    const fields = page.context?.fieldtemplate?.template.fields ?? [];
    await exportNetwork(event.requestManagers, user.currentUser.detail.id, fields, texts);
  }
  return (
    <div className="searchresultitems myspace-cardlists" style={style}>
      <div className="searchpanel">
        <div className="searchbox">
          <BlocSearchInputComponent search={search} i18n="networking.contacts.search" />
        </div>
        <ExportButton onExport={save} />
      </div>
      {matches.length > 0 ? (
        <ContactsList {...props} items={matches} listId="mynetwork" />
      ) : (
        <AfterFirstSync>
          <EmptyState
            className="no-recommandedcontacts bloc-lighttext"
            icon="velmar-users"
            i18n={search.typed ? 'networking.mycontacts.noresult' : 'networking.mycontacts.teaser'}
          />
        </AfterFirstSync>
      )}
    </div>
  );
}
