/*
 * A search field with a list of matching sections in a popover. Typing filters the list by the
 * translated labels, and a click or Enter reports the section through onPick, clears the text and
 * closes the list. Whether a section is selected is known only to the parent; the text, the open
 * state and the active option live here. Opening goes through show and closing through hide, so
 * that the delayed close after a blur can be cancelled.
 */
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { textSearch } from '#app/helpers/texts/searchText.ts';
import type { EventState } from '#app/types/state.ts';
import type { NetworkingPreferenceSection as Section } from './networkingPreferenceHelpers.ts';

/** How long the list stays open after the input has lost the focus, in milliseconds. */
const hideDelay = 150;

interface NetworkingSectionPickerProps {
  eventId: EventState['eventid'];
  sections: readonly Section[];
  onPick(section: Section): void;
}

/** A combobox over the sections. The focus stays in the input; the arrow keys move through the list. */
export function NetworkingSectionPicker({ eventId, sections, onPick }: NetworkingSectionPickerProps) {
  const { translate, translateBag } = useI18nResource();
  const listId = useId();
  // Held in state and not in a ref, so that the popover is rendered again with its parent and
  // width once the input exists.
  const [input, setInput] = useState<HTMLInputElement | null>(null);
  const [text, setText] = useState('');
  const [isOpen, setOpen] = useState(false);
  // A position in the filtered list, or undefined while no option is active.
  const [activeIndex, setActiveIndex] = useState<number>();
  const hideTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A close that is still pending must not run after the picker has gone.
  useEffect(() => () => clearTimeout(hideTimer.current), []);
  const isWanted = textSearch(text);
  const listed = sections.filter(({ label }) => isWanted(translateBag(label)));
  // Undefined while the list is closed, as the input must not point to an option that is not on
  // the page.
  const activeId = isOpen && activeIndex !== undefined ? `${listId}${activeIndex}` : undefined;
  useEffect(() => {
    // The options never get the focus, so the browser does not scroll to them by itself. "nearest"
    // leaves the list alone when the option is already in view.
    if (activeId) document.getElementById(activeId)?.scrollIntoView({ block: 'nearest' });
  }, [activeId]);

  function show() {
    // Without this, coming back to the input within the delay would open the list and the old
    // timer would close it again.
    clearTimeout(hideTimer.current);
    setOpen(true);
  }

  function hide() {
    setOpen(false);
    setActiveIndex(undefined);
  }

  function pick(section: Section) {
    setText('');
    hide();
    onPick(section);
  }

  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    // With no active option the index is -1, which finds nothing, so Enter keeps its usual effect.
    const active = listed[activeIndex ?? -1];
    if (step && listed.length > 0) {
      // Keeps the arrow keys from moving the caret in the text.
      event.preventDefault();
      show();
      // Wraps around at both ends. With 5 options and none active, down gives (-1 + 1 + 5) % 5 =
      // 0, the first, and up gives (0 - 1 + 5) % 5 = 4, the last. Down from 4 gives 10 % 5 = 0.
      // Adding the length keeps the sum from being negative.
      setActiveIndex(((activeIndex ?? (step > 0 ? -1 : 0)) + step + listed.length) % listed.length);
    } else if (event.key === 'Enter' && active) {
      // Keeps Enter from submitting a form around the picker.
      event.preventDefault();
      pick(active);
    }
  }

  const label = translate('userprofile.networking.domainsearch');
  return (
    <div className="networkingdomainssearch">
      <VelMarInput
        ref={setInput}
        type="search"
        role="combobox"
        autoComplete="off"
        placeholder={label}
        aria-label={label}
        aria-expanded={isOpen}
        aria-controls={isOpen ? listId : undefined}
        aria-activedescendant={activeId}
        value={text}
        onChange={({ target }) => {
          setText(target.value);
          // The new text changes the list, so the old index could point to another section.
          setActiveIndex(undefined);
          show();
        }}
        onFocus={show}
        onClick={show}
        onBlur={() => {
          hideTimer.current = setTimeout(hide, hideDelay);
        }}
        onKeyDown={onKeyDown}
      />
      <Popover
        show={isOpen}
        onhide={hide}
        parent={input}
        offset={4}
        useOverlay={false}
        autofocus={false}
        layoutStamp={text}
        className={`networkingdomainsselectionpopover event-${eventId}`}
      >
        <div
          id={listId}
          className="section-items bloctheme"
          style={{ width: input?.offsetWidth }}
          role="listbox"
          aria-label={label}
          aria-multiselectable="true"
          // A press that took the focus from the input would close the list before a slow click ends.
          onMouseDown={(event) => event.preventDefault()}
        >
          {listed.map((section, index) => (
            // biome-ignore lint/a11y: the input handles the keyboard
            <div
              key={`${section.type}-${section.key}`}
              id={`${listId}${index}`}
              role="option"
              aria-selected={section.selected}
              className={classNames(
                'sectionitem clickable',
                section.selected && 'selected',
                index === activeIndex && 'active',
              )}
              onClick={() => {
                // Puts a phone's keyboard away, which would cover the new section.
                input?.blur();
                // The blur has just started the delayed close; pick closes the list at once
                // instead of waiting for it.
                pick(section);
              }}
            >
              <i
                className={classNames('velmar-checked', section.selected ? 'bloc-accent' : 'bloc-lighttext')}
              />
              {translateBag(section.label)}
            </div>
          ))}
          {listed.length === 0 && (
            <div className="sectionitem bloc-lighttext">{translate('networking.mycontacts.noresult')}</div>
          )}
        </div>
      </Popover>
    </div>
  );
}
