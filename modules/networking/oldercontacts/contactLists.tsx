/*
 * Draws the person lists of the contacts page: search results, recommendations and the user's own
 * contacts. Each exported component first settles its own loading, failed or empty state and then
 * hands a ready array to `Persons`, which renders the rows for all of them. Only the user's own
 * contacts get an item template from the bloc state; the other two lists pass none.
 */
import { useMemo } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Person } from '#app/types/records.ts';
import { ContactItem, type ContactItemProps } from '../shared/contacts/ContactItem.tsx';
import { filterPeople } from '../shared/contacts/personSearch.ts';
import { getContacts, getRecommendedPeople, jobTitles } from '../shared/networkingHelpers.ts';
import { networkingUrls } from '../shared/networkingUrls.ts';
import type { ContactsProps } from './contactsTypes.ts';

interface ListProps {
  bloc: ContactsProps;
}

interface PersonsProps
  extends ListProps,
    Pick<ContactItemProps, 'itemtemplate' | 'itemtemplateOptions' | 'navigateToNextOnContact'> {
  className?: string | undefined;
  persons: readonly Person[];
  listId: string;
}

/**
 * Props not named here travel through `itemProps` to each row, so a list that sets no item
 * template leaves that choice to `ContactItem`. The job titles are read once for the whole list
 * and not once per row.
 */
function Persons({ bloc, className, persons, listId, ...itemProps }: PersonsProps) {
  const { datacontext, i18n, event, user, urlservice } = bloc;
  const titles = useEventData(jobTitles, []);
  // Rows come from `shown`, not from `persons`, so `endMarker` has to stay rendered below them.
  // Each caller passes its own `listId`, which tells the lists apart.
  const { shown, endMarker } = useGrowingList(persons, listId);
  const inputs = { datacontext, i18n, event, user, urlservice, jobTitles: titles };
  return (
    <div>
      <div className={classNames('persons', className)}>
        {shown.map((person) => (
          <ContactItem key={person.id} person={person} {...inputs} {...itemProps} />
        ))}
      </div>
      {endMarker}
    </div>
  );
}

export function SearchResultComponent({ bloc, result }: ListProps & { result: AsyncState<Person[]> }) {
  if (result.status === 'error')
    return <ErrorState i18n="networking.contacts.searchfailed" onRetry={result.retry} />;
  // Any status besides error and success counts as still loading, so `result.value` is read only
  // after a success.
  if (result.status !== 'success') return <Loader />;
  if (result.value.length === 0) return <EmptyState i18n="networking.contacts.searchempty" />;
  return <Persons bloc={bloc} persons={result.value} listId="search" />;
}

export function RecommandedContacts({ bloc }: ListProps) {
  const persons = useMemo(() => getRecommendedPeople(bloc.user), [bloc.user]);
  if (persons.length > 0) return <Persons bloc={bloc} persons={persons} listId="recommandations" />;
  return (
    <AfterFirstSync>
      <EmptyState
        icon="velmar-sparkles"
        i18n="networking.recommandations.teaser"
        action={
          <RouterLink className="btn" to={networkingUrls.myprofile(bloc.event, bloc.urlservice)}>
            <AppTextLabel i18n="networking.recommandations.updateprofil" />
          </RouterLink>
        }
      />
    </AfterFirstSync>
  );
}

export function MyContacts({ bloc, contactsSearchText }: ListProps & { contactsSearchText: string }) {
  // The fallback sits inside the memo so that a user without contacts keeps the same empty array
  // between renders. A fresh `[]` each time would make the filter below run again.
  const contacts = useMemo(() => getContacts(bloc.user) ?? [], [bloc.user]);
  const persons = useMemo(
    () => filterPeople(contacts, contactsSearchText, ['company', 'jobTitle']),
    [contacts, contactsSearchText],
  );
  // The unfiltered list is tested first. With 0 contacts the teaser shows whatever the search text
  // is; with 12 contacts of which none match, the "nothing found" state below shows instead.
  if (contacts.length === 0)
    return (
      <AfterFirstSync>
        <EmptyState icon="velmar-users" i18n="networking.mycontacts.teaser" />
      </AfterFirstSync>
    );
  if (persons.length === 0) return <EmptyState i18n="networking.contacts.searchempty" />;
  if (!bloc.blocState) return null;
  // `listClass` goes to the element around the rows, while `node` and `templateOptions` go to each
  // row.
  const { node, templateOptions, customCSS, listClass } = getItemNode(bloc.blocState.itemtemplate);
  return (
    <>
      {customCSS && (
        <ContentStyle
          blocid={bloc.bloctemplate.id}
          contentid={bloc.template.id}
          css={customCSS}
          theme={bloc.theme}
        />
      )}
      <Persons
        bloc={bloc}
        className={listClass}
        persons={persons}
        listId={`contacts/${contactsSearchText}`}
        itemtemplate={node}
        itemtemplateOptions={templateOptions}
        navigateToNextOnContact
      />
    </>
  );
}
