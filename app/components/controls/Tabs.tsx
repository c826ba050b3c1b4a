import './Tabs.css';
import { type KeyboardEvent, type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

export interface Tab<Id> {
  id: Id;
  label: ReactNode;
  className?: string | undefined;
}

export interface TabsProps<Id> {
  tabs: readonly Tab<Id>[];
  selected: Id | null | undefined;
  onSelect(id: NoInfer<Id>): void;
  /** The accessible name of the tab list. */
  label?: string | undefined;
  /** Added to the tab list. */
  className?: string | undefined;
  /** Added to every tab. The selected one also has the class "selected". */
  tabClassName?: string | undefined;
  panelClassName?: string | undefined;
  /** The content of the selected tab. Without it, only the tab list is rendered. */
  children?: ReactNode;
}

function indexAfterKey(key: string, index: number, count: number): number | undefined {
  const last = count - 1;
  const targets: Record<string, number> = {
    ArrowLeft: index === 0 ? last : index - 1,
    ArrowRight: index === last ? 0 : index + 1,
    Home: 0,
    End: last,
  };
  return targets[key];
}

/** ARIA tabs with a roving tab index: the arrow keys, Home and End move the focus and the selection together. */
export function Tabs<Id extends string | number>({
  tabs,
  selected,
  onSelect,
  label,
  className,
  tabClassName,
  panelClassName,
  children,
}: TabsProps<Id>) {
  const baseId = useId();
  const listRef = useRef<HTMLDivElement>(null);
  const selectedIndex = tabs.findIndex(({ id }) => id === selected);
  const panelId = children === undefined ? undefined : `${baseId}panel`;
  const tabId = (index: number) => `${baseId}tab${index}`;

  // Centres the selected tab. scrollIntoView would scroll the page as well.
  useLayoutEffect(() => {
    const list = listRef.current;
    const tab = list?.children[selectedIndex];
    if (list && tab instanceof HTMLElement) {
      list.scrollLeft = tab.offsetLeft - (list.clientWidth - tab.offsetWidth) / 2;
    }
  }, [selectedIndex]);

  function select(index: number) {
    const tab = tabs[index];
    if (tab && index !== selectedIndex) onSelect(tab.id);
  }

  function onKeyDown(event: KeyboardEvent, index: number) {
    const next = indexAfterKey(event.key, index, tabs.length);
    // With a modifier these keys are the browser's shortcuts, such as Alt+Left for "back".
    if (next === undefined || event.altKey || event.ctrlKey || event.metaKey) return;
    event.preventDefault();
    document.getElementById(tabId(next))?.focus({ preventScroll: true });
    select(next);
  }

  return (
    <>
      <div ref={listRef} className={classNames('tablist', className)} role="tablist" aria-label={label}>
        {tabs.map((tab, index) => (
          <button
            key={tab.id}
            id={tabId(index)}
            type="button"
            role="tab"
            className={classNames(
              'tablist-tab plainbtn',
              index === selectedIndex && 'selected',
              tabClassName,
              tab.className,
            )}
            aria-selected={index === selectedIndex}
            aria-controls={index === selectedIndex ? panelId : undefined}
            tabIndex={index === Math.max(selectedIndex, 0) ? 0 : -1}
            onClick={() => select(index)}
            onKeyDown={(event) => onKeyDown(event, index)}
          >
            {tab.label}
          </button>
        ))}
      </div>
      {panelId && (
        <div
          id={panelId}
          className={classNames('tabpanel', panelClassName)}
          role="tabpanel"
          aria-labelledby={selectedIndex < 0 ? undefined : tabId(selectedIndex)}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: a panel without controls must be reachable by keyboard
          tabIndex={0}
        >
          {children}
        </div>
      )}
    </>
  );
}
