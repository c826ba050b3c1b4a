import type { ReactNode } from 'react';
import { type Tab, Tabs } from '#app/components/controls/Tabs.tsx';
import { SwipeableViews } from '#app/lists/swipe/SwipeableViews.tsx';

interface SwipeableTabsProps {
  /** A tab's id is the index of its panel. */
  tabs: readonly Tab<number>[];
  selected: number;
  onSelect(index: number): void;
  /** The theme class of the tabs that are not selected. */
  idleClassName: string;
  /** The panels. */
  children: ReactNode;
}

// The page scrolls, not the panels.
const slideStyle = { overflow: 'hidden' };

/** Tabs over a row of panels, which all stay mounted. */
export function SwipeableTabs({ tabs, selected, onSelect, idleClassName, children }: SwipeableTabsProps) {
  const themed = tabs.map((tab) => ({
    ...tab,
    className: tab.id === selected ? 'bloc-defaultbg' : idleClassName,
  }));
  return (
    <Tabs tabs={themed} selected={selected} onSelect={onSelect}>
      <SwipeableViews index={selected} onChangeIndex={onSelect} slideStyle={slideStyle}>
        {children}
      </SwipeableViews>
    </Tabs>
  );
}
