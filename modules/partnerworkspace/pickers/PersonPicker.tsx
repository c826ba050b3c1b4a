/*
 * Lets the user choose people from a popover list and shows the chosen ones as chips. The picker
 * owns only whether it is open and what is being searched; the choices, the chosen people and
 * their loading state come from the parent. Picking, removing and creating are reported through
 * callbacks, and the display changes once the parent passes new props. `PersonRow` is exported so
 * that other lists can show the same entry.
 */
import './pickers.css';
import { useId, useRef, useState } from 'react';
import type { FieldControlProps } from '#app/components/controls/Field.tsx';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { personSearch } from '#app/helpers/texts/searchText.ts';
import { PersonBubble, type PersonBubbleProps } from '#app/pages/PersonBubble.tsx';
import { Chip } from './Chip.tsx';

/**
 * `id` serves as the React key of chips and rows, so it must be unique within `chosen` and within
 * `choices`.
 */
export interface PersonChoice {
  id: string;
  person: PersonBubbleProps['person'];
  /** Shown beside the name in the list, and as its tooltip. */
  hint?: string | undefined;
}

export interface PersonPickerProps<Choice extends PersonChoice> {
  chosen: readonly Choice[];
  /** What the list offers, before the search. */
  choices: readonly Choice[];
  /** The request that provides the choices. */
  loading: Pick<AsyncState<unknown>, 'status' | 'retry'>;
  /** Shown in the box while nobody is chosen. */
  emptyTextKey: string;
  /** Ties the box to its label. */
  control?: Partial<FieldControlProps> | undefined;
  /**
   * Hides the opener and the chips' remove buttons, leaving a plain list of names.
   */
  readOnly?: boolean | undefined;
  popoverClassName?: string | undefined;
  /**
   * The picker does not compare `choices` with `chosen`. A parent that does not want a person
   * offered twice has to leave the chosen ones out of `choices`.
   */
  onPick(choice: Choice): void;
  onRemove(choice: Choice): void;
  /** Adds a button under the list, for a person who is not in it yet. */
  onCreate?: (() => void) | undefined;
}

/** A box with a chip for each chosen person, which opens a searchable list of more people. */
export function PersonPicker<Choice extends PersonChoice>(props: PersonPickerProps<Choice>) {
  const { chosen, choices, loading, emptyTextKey, control, readOnly, onPick, onRemove, onCreate } = props;
  const { translate } = useI18nResource();
  // Gives the caption inside the opener an id, so that the button's accessible name can join the
  // field's label and this caption.
  const captionId = useId();
  const box = useRef<HTMLDivElement>(null);
  // Kept so that focus has somewhere to go when a chip is removed. It is null while read-only, but
  // then no chip can be removed.
  const opener = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const isWanted = personSearch(search);
  // Filters on each render from the current props, so choices that arrive while the popover is
  // open are searched as well.
  const found = choices.filter(({ person }) => isWanted(person, nameOrMail(person)));

  // Used for each way of closing, a dismissed popover included. Clearing the search makes the next
  // opening start with the full list.
  function close() {
    setOpen(false);
    setSearch('');
  }
  function pick(choice: Choice) {
    // Closes first, so the popover is already on its way out if the parent opens something else in
    // response. One opening thus picks one person at most.
    close();
    onPick(choice);
  }
  function create() {
    close();
    // The button that leads here is only rendered if `onCreate` is given; the optional call
    // satisfies the type.
    onCreate?.();
  }
  function remove(choice: Choice) {
    // The focused button is about to disappear.
    opener.current?.focus();
    onRemove(choice);
  }

  // `box.current` is still null during the first render, which does no harm as the popover starts
  // closed; the click that opens it renders again with the element in place. The list's rows and
  // its "none" text wait for the status "success", so an unfinished or failed request does not
  // look like an empty result.
  return (
    <div ref={box} className={classNames('pickerbox personpicker', readOnly && 'readonly')}>
      {chosen.map((choice) => (
        <Chip
          key={choice.id}
          label={nameOrMail(choice.person)}
          onRemove={readOnly ? undefined : () => remove(choice)}
        />
      ))}
      {!readOnly && (
        <button
          ref={opener}
          type="button"
          id={control?.id}
          className="opener plainbtn"
          aria-labelledby={`${control?.['aria-labelledby'] ?? ''} ${captionId}`}
          aria-describedby={control?.['aria-describedby']}
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          onClick={() => setOpen(true)}
        >
          <i className="velmar-add" aria-hidden="true" />
          <AppTextLabel id={captionId} i18n={chosen.length > 0 ? 'actions.add' : emptyTextKey} />
        </button>
      )}
      <Popover
        show={isOpen}
        parent={box.current}
        className={classNames(props.popoverClassName, 'partnersessionspeakerpicker')}
        onhide={close}
      >
        <div className="pickerpanel">
          <SearchField label={translate('actions.filter')} value={search} onChange={setSearch} />
          <div className="items">
            <LoadingState {...loading} />
            {loading.status === 'success' && found.length === 0 && (
              <AppTextLabel component="p" className="no-items" i18n="content.none" />
            )}
            {loading.status === 'success' &&
              found.map((choice) => <PersonRow key={choice.id} {...choice} onClick={() => pick(choice)} />)}
          </div>
          {onCreate && (
            <button type="button" className="lightbtn" onClick={create}>
              <AppTextLabel i18n="actions.add" />
            </button>
          )}
        </div>
      </Popover>
    </div>
  );
}

/** An entry of a picker's list. */
export function PersonRow({ person, hint, onClick }: Omit<PersonChoice, 'id'> & { onClick(): void }) {
  // The bubble is hidden from assistive technology because the name follows as text and would
  // otherwise be read twice.
  return (
    <button type="button" className="item plainbtn" title={hint} onClick={onClick}>
      <span aria-hidden="true">
        <PersonBubble person={person} />
      </span>
      <span className="name">{nameOrMail(person)}</span>
      {hint && <span className="hint">{hint}</span>}
    </button>
  );
}
