/*
 * Lists people with the item template configured for networking. useItemList supplies the node,
 * classes and style sheet, StaggeredList calls back for each person, and ContactItem draws them.
 * All items share one set of inputs, including the job titles read from the event data.
 */
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import type { Person } from '#app/types/records.ts';
import { ContactItem } from '#modules/networking/shared/contacts/ContactItem.tsx';
import { jobTitles } from '#modules/networking/shared/networkingHelpers.ts';
import { useItemList } from '../itemList.tsx';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { StaggeredList } from './StaggeredList.tsx';

interface ContactsListProps extends MySpaceModuleProps {
  items: readonly Person[];
  listId: string;
  /**
   * The text key of the empty state; without it the general contacts teaser is used.
   */
  emptyItemsTrad?: string;
}

const timing = { delay: 100, max: 2000, timeout: 300 };

/** People, each of whom opens in the person modal. */
export function ContactsList({ items, listId, emptyItemsTrad, ...props }: ContactsListProps) {
  const { datacontext, i18n, event, user, urlservice, template } = props;
  // Serves twice: as the source of the contact template, and as the layout settings that override
  // those of that template.
  const settings = template.properties?.networking;
  const { node, templateOptions, listClasses, sheet } = useItemList(
    props,
    settings?.contactTemplate,
    settings,
  );
  const titles = useEventData(jobTitles, []);
  // Must stay below the hooks: React needs the same hooks on each render, also when the list
  // changes between empty and filled.
  if (items.length === 0) return <EmptyState i18n={emptyItemsTrad ?? 'networking.mycontacts.teaser'} />;

  const inputs = { datacontext, i18n, event, user, urlservice, jobTitles: titles };
  return (
    <div className="searchresultitems itemslist">
      {sheet}
      <StaggeredList items={items} listId={listId} className={listClasses} timing={timing}>
        {(person) => (
          <ContactItem
            key={person.id}
            {...inputs}
            person={person}
            itemtemplate={node}
            itemtemplateOptions={templateOptions}
            navigateToNextOnContact
          />
        )}
      </StaggeredList>
    </div>
  );
}
