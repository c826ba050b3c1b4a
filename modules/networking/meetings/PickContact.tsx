/*
 * Shows the user's contacts as cards and completes the modal with the one clicked. The contacts
 * minus `exclude` form a base list, the typed text narrows it to candidates, and `useGrowingList`
 * decides which of these are rendered. The two lists are memoized apart, so typing does not repeat
 * the exclusion.
 */
import './meetingModals.css';
import { useMemo, useState } from 'react';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { personSearch } from '#app/helpers/texts/searchText.ts';
import { ModalContent, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { Person, RecordStub } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { ContactCard } from '../shared/contacts/card/ContactCard.tsx';
import { getContacts } from '../shared/networkingHelpers.ts';

export interface PickContactProps extends DismissProps<Person> {
  /**
   * Stubs are enough, as contacts are matched by id alone. Pass a stable array: a new one on each
   * render rebuilds both memoized lists.
   */
  exclude: readonly RecordStub[];
}

const minFilterLength = 3;

/** Chooses one person of the user's network. */
export function PickContact({ exclude, onCompleted }: PickContactProps) {
  const { translate } = useI18nResource();
  const user = useAppSelector((state) => state.user);
  const contacts = useMemo(
    () => (getContacts(user) ?? []).filter((contact) => !exclude.some(({ id }) => sameId(id, contact.id))),
    [user, exclude],
  );
  const [text, setText] = useState('');
  // One or two characters count as no filter: "an" shows what an empty field shows, and "ann"
  // starts the search. Spaces count towards the length.
  const filter = text.length >= minFilterLength ? text : '';
  const candidates = useMemo(() => {
    const isWanted = personSearch(filter);
    return contacts.filter((contact) => isWanted(contact, contact.company));
  }, [contacts, filter]);
  const { shown, endMarker } = useGrowingList(candidates, `pickcontact/${filter}`);
  return (
    <ModalWithFooter className="contactpicker meetingmodal">
      <ModalContent>
        <SearchField label={translate('contactpicker.filter')} value={text} onChange={setText} />
        <section className="candidates">
          {shown.map((contact) => (
            <ContactCard key={contact.id} data={contact} onContactClicked={() => onCompleted(contact)} />
          ))}
          {endMarker}
        </section>
      </ModalContent>
    </ModalWithFooter>
  );
}

PickContact.className = 'appmodalpickcontact';
