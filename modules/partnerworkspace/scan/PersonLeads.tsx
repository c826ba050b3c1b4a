/*
 * Renders leads in a scrolling list whose rows share one fixed height, so that a row's position
 * follows from its index. Scrolling stores the index of the top row, and a slice around it is
 * rendered; the height and top padding of the list stand in for the rest. Pending leads are plain
 * rows unless they were refused, while the others are buttons that call `onOpen`.
 */
import './PersonLeads.css';
import { useState } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import type { ExhibitorScan } from '#app/types/records.ts';
import { LeadSummary } from './LeadSummary.tsx';
import { isPendingLead } from './useLeads.ts';

/**
 * In pixels. The row style, the list height, the padding and the scroll calculation share this
 * value; a row of another height would shift the slice away from the visible area.
 */
const rowHeight = 75;
/** Rows rendered beyond each end of the screen. */
const overscan = 10;

interface PersonLeadsProps {
  leads: readonly ExhibitorScan[];
  onOpen(lead: ExhibitorScan): void;
}

/** A virtual list: only the rows near the visible ones are rendered. */
export function PersonLeads({ leads, onOpen }: PersonLeadsProps) {
  const { translate } = useI18nResource();
  // An index rather than an offset: scrolling within one row sets the same number, which gives
  // React nothing new to render.
  const [topRow, setTopRow] = useState(0);
  if (leads.length === 0) {
    const message = <AppLabel component="div" i18n="partnerscan.whenempty" />;
    return (
      <AfterFirstSync className="personleads">
        <EmptyState className="personleads" icon="velmar-scan-qr-code" message={message} />
      </AfterFirstSync>
    );
  }
  // The list is never taller than the screen.
  const rowsOnScreen = Math.ceil(Math.max(screen.height, innerHeight) / rowHeight);
  // The inner minimum handles a list that has shrunk below the stored row. With 12 rows on screen
  // and `topRow` 50, 100 leads give start 40 and end 72. If only 30 leads remain, start becomes 18
  // - 10 = 8, and the slice stops at the last lead. The outer maximum keeps short lists at 0.
  const start = Math.max(0, Math.min(topRow, leads.length - rowsOnScreen) - overscan);
  return (
    <section
      className="personleads"
      aria-label={translate('partnerscan.title')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: pending rows take no focus, and the list must still scroll by keyboard
      tabIndex={0}
      onScroll={({ currentTarget }) => setTopRow(Math.floor(currentTarget.scrollTop / rowHeight))}
    >
      <ul className="rows" style={{ height: leads.length * rowHeight, paddingTop: start * rowHeight }}>
        {leads.slice(start, topRow + rowsOnScreen + overscan).map((lead) =>
          isPendingLead(lead) && !lead.refusal ? (
            <li
              key={lead.scanKey}
              className="leaditem pending bloc-lightborder"
              style={{ height: rowHeight }}
            >
              <LeadSummary lead={lead} />
            </li>
          ) : (
            <li
              key={String(lead.scanKey ?? lead.id)}
              className="leaditem bloc-lightborder"
              style={{ height: rowHeight }}
            >
              <button type="button" className="plainbtn" onClick={() => onOpen(lead)}>
                <LeadSummary lead={lead} />
                <i className="velmar-chevron-right bloc-lighttext" />
              </button>
            </li>
          ),
        )}
      </ul>
    </section>
  );
}
