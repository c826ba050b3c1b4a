/*
 * Shows or hides its children with a CSS transition, counting the openings to give the content of
 * each one its own key.
 */
import './CollapsiblePanel.css';
import { type CSSProperties, type ReactNode, useState } from 'react';
import { CSSTransition } from '#app/components/motion/CSSTransition.tsx';
import { classNames } from '#app/helpers/classNames.ts';

export interface CollapsiblePanelProps {
  expanded?: boolean | null;
  className?: string;
  style?: CSSProperties;
  children?: ReactNode;
}

/** Fades its children in and out. They are mounted anew on each opening, even one that interrupts the fade-out. */
export function CollapsiblePanel({ expanded, className, style, children }: CollapsiblePanelProps) {
  const isOpen = Boolean(expanded);
  const [last, setLast] = useState({ isOpen, openings: 0 });
  // Only an opening raises the count: the first gives key 1, closing keeps it so that the same
  // content fades out, and reopening gives 2, which makes React mount anew. The condition is false
  // on the next pass, so this cannot loop.
  if (last.isOpen !== isOpen) setLast({ isOpen, openings: last.openings + Number(isOpen) });

  return (
    <div className={classNames('collapsiblepanel', className)} style={style}>
      <CSSTransition in={isOpen} classNames="collapsiblepanel" timeout={{ enter: 500, exit: 100 }}>
        <div key={last.openings} className="collapsiblepanel-content">
          {children}
        </div>
      </CSSTransition>
    </div>
  );
}
