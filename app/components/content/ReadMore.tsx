/*
 * Shows a long text cut at a word boundary, with a button that switches between the short and the
 * full form.
 */
import './ReadMore.css';
import { useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { claimClick } from '../controls/claimClick.ts';
import { AppTextLabel } from '../labels/AppTextLabel.tsx';

interface ReadMoreProps {
  /** Plain text. */
  text: string;
  maxLength?: number | undefined;
}

/** Keeps the whole words that fit below the limit. */
function truncate(text: string, limit: number): string {
  // With a limit of 10, "hello wide world" is first cut to "hello wid", then back to the last
  // space, which gives "hello...".
  const start = text.slice(0, limit - 1);
  // Without a space lastIndexOf returns -1; raised to 0, it leaves only the dots instead of a word
  // cut short.
  return `${start.slice(0, Math.max(start.lastIndexOf(' '), 0))}...`;
}

/** A text that is shortened until the user asks for the rest. */
export function ReadMore({ text, maxLength = 100 }: ReadMoreProps) {
  const [collapsed, setCollapsed] = useState(true);
  // A text of exactly maxLength characters is shown whole, without a button.
  const canCollapse = text.length > maxLength;
  return (
    <div className={classNames('readmorecontrol', collapsed ? 'collapsed' : 'expanded')}>
      {canCollapse && collapsed ? truncate(text, maxLength) : text}{' '}
      {canCollapse && (
        <button
          type="button"
          className="plainbtn"
          aria-expanded={!collapsed}
          onClick={(event) => {
            claimClick(event);
            setCollapsed(!collapsed);
          }}
        >
          <AppTextLabel i18n={collapsed ? 'readmorecontrol.showmore' : 'readmorecontrol.showless'} />
          <i className={collapsed ? 'velmar-chevronsmall-down' : 'velmar-chevronsmall-up'} />
        </button>
      )}
    </div>
  );
}
