/*
 * Shows a search field whose popover lists the matching items, with the picked ones above it as
 * removable bubbles. Typed text goes into `text` at once and into `filter` after a delay; the
 * matches, and the capped entries on screen, are derived from `filter`. Arrow keys move
 * `activeId`, while Enter, a click on an option and a bubble's button all go through `toggle`. The
 * selection belongs to the parent, which gets a new array through `selectionChanged`.
 */
import '../texts/register.ts';
import { type KeyboardEvent, useEffect, useId, useMemo, useRef, useState } from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { personSearch } from '#app/helpers/texts/searchText.ts';
import { usePageTimeout } from '../usePageTimeout.ts';
import { type ItemsPickerProps, type PickerItem, toggled } from './pickerItems.ts';

const filterDelay = 200;
const closeDelay = 150;
const maxBubbleLength = 40;
/** Thousands of entries would take seconds to render on a phone; the search finds the others. */
const maxEntries = 200;

/**
 * A label of 40 characters stays whole; one of 41 becomes its first 40 plus three dots.
 */
const shortened = (label: string) =>
  label.length > maxBubbleLength ? `${label.slice(0, maxBubbleLength)}...` : label;

/**
 * The visible text may be cut, so the button's accessible name carries the full label.
 */
function Bubble({ item, onRemove }: { item: PickerItem; onRemove(): void }) {
  const { translate } = useI18nResource();
  return (
    <span className="keywordbubble bloc-lightbg">
      {shortened(item.label)}
      <button
        type="button"
        className="togglebtn clickable"
        aria-label={translate('entitylist.picker.remove', { label: item.label })}
        onClick={onRemove}
      >
        <i className="velmar-dialog-cancel" aria-hidden="true" />
      </button>
    </span>
  );
}

/** A combo box over a long list, with the picked items as removable bubbles. */
export function ItemsPickerAdvanced({
  items,
  selection = [],
  selectionChanged,
  label,
  eventid,
}: ItemsPickerProps) {
  const { translate } = useI18nResource();
  const listId = useId();
  const input = useRef<HTMLInputElement>(null);
  const [isOpen, setOpen] = useState(false);
  const [text, setText] = useState('');
  const [filter, setFilter] = useState('');
  const [activeId, setActiveId] = useState<string>();
  // `onChange` calls this in the same handler as `setText`, when the `text` of that render is
  // still the old one. The new text reaches the filter only if the timeout runs the callback of
  // the latest render.
  const applyFilter = usePageTimeout(() => setFilter(text), filterDelay);
  // The delay lets the focus come back to the input, in which case the list stays open. Otherwise
  // the search is cleared too, so that the next opening starts from the full list. `onhide` of the
  // popover only closes it and keeps the text.
  const closeUnlessFocused = usePageTimeout(() => {
    if (document.activeElement === input.current) return;
    setOpen(false);
    setText('');
    setFilter('');
    setActiveId(undefined);
  }, closeDelay);

  // Depends on the applied filter and not on `text`, so a keystroke alone does not search the
  // whole list again.
  const matches = useMemo(() => {
    const isWanted = personSearch(filter);
    return items.filter(
      ({ disablePick, record = {}, lowerCaseLabel }) => !disablePick && isWanted(record, lowerCaseLabel),
    );
  }, [items, filter]);
  // `matches` stays uncut because the note below needs its length: of 350 matches, 200 are listed
  // and the note counts 150.
  const entries = matches.slice(0, maxEntries);
  // The id is remembered rather than the position, so the highlight follows its item when the
  // filter changes. If the item is no longer listed, the result is -1 and nothing is active.
  const active = isOpen ? entries.findIndex(({ id }) => id === activeId) : -1;
  const activeElementId = active < 0 ? undefined : `${listId}-${active}`;
  useEffect(() => {
    if (activeElementId) document.getElementById(activeElementId)?.scrollIntoView?.({ block: 'nearest' });
  }, [activeElementId]);

  const toggle = (id: string) => selectionChanged(toggled(selection, id));

  // Preventing the default keeps Enter from submitting a surrounding form and the arrows from
  // moving the caret. Other keys return early and keep their normal effect.
  function handleKey(event: KeyboardEvent) {
    const { key } = event;
    if (key !== 'ArrowDown' && key !== 'ArrowUp' && key !== 'Enter') return;
    event.preventDefault();
    setOpen(true);
    // Both directions wrap around. With 3 entries, Down goes from -1 to 0 and from 2 back to 0; Up
    // goes from 0 or -1 to `at(-1)`, the last. Without entries both lookups give undefined, so
    // nothing becomes active.
    if (key === 'ArrowDown') setActiveId(entries[(active + 1) % entries.length]?.id);
    else if (key === 'ArrowUp') setActiveId(entries.at(Math.max(active, 0) - 1)?.id);
    else if (entries[active]) toggle(entries[active].id);
  }

  // Bubbles follow the order of the selection. An id without an item gets no bubble but stays in
  // the selection.
  const picked = selection.flatMap((id) => items.find((item) => item.id === id) ?? []);
  return (
    <div className="multiselect advanced">
      <div className="multiselect-content">
        {picked.map((item) => (
          <Bubble key={item.id} item={item} onRemove={() => toggle(item.id)} />
        ))}
      </div>
      <div className="searchbox">
        <VelMarInput
          ref={input}
          type="search"
          role="combobox"
          autoComplete="off"
          aria-label={label}
          aria-autocomplete="list"
          aria-expanded={isOpen}
          aria-controls={isOpen ? listId : undefined}
          aria-activedescendant={activeElementId}
          placeholder={translate('actions.clicktoselect')}
          value={text}
          onChange={({ target: { value } }) => {
            setText(value);
            setOpen(true);
            applyFilter();
          }}
          onFocus={() => setOpen(true)}
          onClick={() => setOpen(true)}
          onBlur={() => closeUnlessFocused()}
          onKeyDown={handleKey}
        />
        <i className="velmar-search" aria-hidden="true" />
      </div>
      <Popover
        show={isOpen}
        parent={input.current}
        offset={4}
        autofocus={false}
        layoutStamp={`${isOpen}:${filter}`}
        className={`itemspicker-items-popover event-${eventid}`}
        onhide={() => setOpen(false)}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: only keeps the focus in the input during a click */}
        <div
          className="itemspicker-items-popover-items bloctheme"
          style={{ width: input.current?.offsetWidth }}
          onMouseDown={(event) => event.preventDefault()}
        >
          <div id={listId} role="listbox" aria-label={label} aria-multiselectable="true">
            {entries.map(({ id, label }, index) => {
              // Selected means picked, active means highlighted by the arrow keys; an option can
              // be both. The element id below must keep the same pattern as `activeElementId`, or
              // scrolling and `aria-activedescendant` lose their target.
              const isSelected = selection.includes(id);
              return (
                // biome-ignore lint/a11y: the input has the focus and handles the keys
                <div
                  key={id}
                  id={`${listId}-${index}`}
                  role="option"
                  aria-selected={isSelected}
                  className={classNames(
                    'itemspicker-item clickable',
                    isSelected && 'selected',
                    index === active && 'active',
                  )}
                  onClick={() => toggle(id)}
                >
                  <i className={classNames('item-checkmark velmar-checked', isSelected && 'bloc-accent')} />
                  <span className="item-label">{label}</span>
                </div>
              );
            })}
          </div>
          <div className="itemspicker-note bloc-lighttext" role="status">
            {matches.length === 0 && translate('content.none')}
            {matches.length > maxEntries &&
              translate('entitylist.picker.more', { count: matches.length - maxEntries })}
          </div>
        </div>
      </Popover>
    </div>
  );
}
