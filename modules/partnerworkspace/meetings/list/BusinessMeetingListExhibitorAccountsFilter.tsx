/*
 * Shows a searchable, paged list of the exhibitor's accounts, with the current choice as removable
 * chips. It owns only the search text; the selection belongs to the parent, which receives a
 * complete new array through onMembersChange for a pick or a removal.
 */
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { type PartnerQuery, partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { convertFromOldFormat } from '#app/data/filters/legacyFilterConverter.ts';
import { searchConditions } from '#app/data/filters/searchConditions.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { Chip } from '../../pickers/Chip.tsx';
import { PagedList } from '../../pickers/PagedList.tsx';
import { PersonRow } from '../../pickers/PersonPicker.tsx';
import { useWorkspace } from '../../shell/partnerContext.ts';

export interface MemberFilterEntry {
  /** The id of an exhibitor account. */
  id: string;
  /**
   * Stored beside the id so that a chip can show the name without loading the account.
   */
  label: string;
}

export interface MemberFilterProps {
  members: readonly MemberFilterEntry[];
  /**
   * A pick passes an array of one entry, so it replaces an earlier choice rather than adding to
   * it. A removal drops the entry by object identity.
   */
  onMembersChange(members: MemberFilterEntry[]): void;
}

const selects = { id: true, person: { id: true, firstname: true, lastname: true } };

const searchedFields = ['person.firstname', 'person.lastname'];

/** Picks the team member whose meetings are listed. */
export function BusinessMeetingListExhibitorAccountsFilter({ members, onMembersChange }: MemberFilterProps) {
  const { rm, exhibitorId } = useWorkspace();
  const [search, setSearch] = useState('');
  // One matching field is enough, as the conditions are joined by or. Without conditions, no
  // filter is set at all.
  const wanted = searchConditions(searchedFields, search);
  return (
    <PagedList
      loadItems={(query: PartnerQuery) =>
        partnerFrontApi.getExhibitorAccounts(rm, exhibitorId, { ...query, selects })
      }
      filters={wanted.length > 0 ? convertFromOldFormat([{ or: wanted }]) : undefined}
      searchterm={search}
      onSearchTermChange={setSearch}
      rowHeight={50}
      renderItem={({ id, person }) =>
        person && (
          <PersonRow person={person} onClick={() => onMembersChange([{ id, label: nameOrMail(person) }])} />
        )
      }
      noItems={<AppTextLabel component="p" className="no-items" i18n="content.none" />}
      selectedItems={members}
      renderSelectedItem={(entry) => (
        <Chip
          label={entry.label}
          onRemove={() => onMembersChange(members.filter((other) => other !== entry))}
        />
      )}
    />
  );
}
