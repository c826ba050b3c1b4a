/*
 * Combines a debounced search field with a button that opens the member picker in a popover. The
 * typed text lives here and reaches the parent with a delay, whereas the chosen members live in
 * the parent and changes to them are passed on at once.
 */
import { useRef, useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { debounced } from '#app/helpers/async/rateLimit.ts';
import { Chip } from '../../pickers/Chip.tsx';
import {
  BusinessMeetingListExhibitorAccountsFilter,
  type MemberFilterProps,
} from './BusinessMeetingListExhibitorAccountsFilter.tsx';

const searchDelay = 200;

interface MeetingsListFiltersProps extends MemberFilterProps {
  /** Called when the typing pauses. Only the function of the first render is used. */
  onSearch(text: string): void;
}

/** The search field and the filter by team member. */
export function MeetingsListFilters({ onSearch, ...filter }: MeetingsListFiltersProps) {
  const { translate } = useI18nResource();
  const [searchText, setSearchText] = useState('');
  // The state keeps the first debounced function, so all keystrokes share it. Creating one in each
  // render would give every keystroke its own timer, and each intermediate text would be applied.
  const [applySearch] = useState(() => debounced(onSearch, searchDelay));
  // Anchors the popover. It is null in the first render, but set before a click can open anything.
  const box = useRef<HTMLDivElement>(null);
  const [isOpen, setOpen] = useState(false);
  const searchLabel = translate('businessmeetings.meetinglist.search');

  // The field must follow each keystroke immediately, as it is controlled by searchText; only the
  // list waits for the pause.
  function search(text: string) {
    setSearchText(text);
    applySearch(text);
  }
  return (
    <div className="meetingsfilters">
      <Field label={searchLabel}>
        {({ id }) => (
          <SearchField id={id} label={searchLabel} placeholder="" value={searchText} onChange={search} />
        )}
      </Field>
      <Field label={translate('businessmeetings.meetinglist.grid.column.head.accounts')}>
        {({ id }) => (
          <div ref={box} className="pickerbox">
            {filter.members.map(({ id, label }) => (
              <Chip key={id} label={label} />
            ))}
            <button
              id={id}
              type="button"
              className="opener plainbtn"
              aria-haspopup="dialog"
              aria-expanded={isOpen}
              onClick={() => setOpen(true)}
            >
              {filter.members.length === 0 &&
                translate('businessmeeting.meetinglist.filter.exhibitoraccount')}
              <i className="velmar-chevron-down" aria-hidden="true" />
            </button>
          </div>
        )}
      </Field>
      <Popover show={isOpen} parent={box.current} className="filter-modal" onhide={() => setOpen(false)}>
        <BusinessMeetingListExhibitorAccountsFilter {...filter} />
      </Popover>
    </div>
  );
}
