/*
 * Draws a page of leads as clickable rows, and the buttons that lead to the neighbouring pages.
 * Both components hold no state: the parent owns the leads and the page index, and learns of
 * clicks through `onOpen` and `onChange`.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { PartnerLead } from '../shared/partnerApi.ts';

/** A badge whose person is unknown takes no row. */
export function LeadList({ leads, onOpen }: { leads: PartnerLead[]; onOpen(lead: PartnerLead): void }) {
  const { i18n, translate } = useI18nResource();
  // The key is the lead's id, and the button hands the whole lead back, so the parent needs no
  // lookup.
  function renderRow(lead: PartnerLead) {
    const { person } = lead;
    // The row is dropped after paging, so a page of 50 leads with one unknown person shows 49
    // rows, while the total still counts 50.
    if (!person) return null;
    // The collector is optional. Without one the details line is still written, with an empty
    // name.
    const collector = lead.exhibitorAccount?.person;
    return (
      <li key={lead.id} className="scanlist-item wrk-row clickable">
        <PersonBubble person={person} />
        <div className="wrk-row-main">
          <h3>
            <button
              type="button"
              className="plainbtn wrk-row-title wrk-row-link"
              onClick={() => onOpen(lead)}
            >
              {nameOrMail(person)}
            </button>
          </h3>
          <div>{[person.company, person.jobTitle, person.mail].filter(Boolean).join(' - ')}</div>
          <div className="bloc-lighttext">
            {translate('partnerwrk.scans.scanneddetails', {
              date: getDisplayDateText(lead.scanDate, 'LLL', i18n),
              exhibitoraccount: collector ? nameOrMail(collector) : '',
            })}
          </div>
        </div>
      </li>
    );
  }
  return <ul className="scanlist wrk-rows bloc-lightbg">{leads.map(renderRow)}</ul>;
}

interface LeadPagerProps {
  /**
   * Counted from 0; the pager adds 1 for display.
   */
  page: number;
  pageCount: number;
  onChange(page: number): void;
}

export function LeadPager({ page, pageCount, onChange }: LeadPagerProps) {
  // Covers 0 pages too, as when no total is known yet. For page 2 of 3 the text is "3 / 3" and
  // Next is hidden, because 2 + 1 is not below 3.
  if (pageCount <= 1) return null;
  return (
    <div className="scanlist-pager">
      {page > 0 && (
        <button type="button" className="lightbtn btnprevious" onClick={() => onChange(page - 1)}>
          <AppTextLabel i18n="actions.previous" />
        </button>
      )}
      <span className="pager" role="status">{`${page + 1} / ${pageCount}`}</span>
      {page + 1 < pageCount && (
        <button type="button" className="lightbtn btnnext" onClick={() => onChange(page + 1)}>
          <AppTextLabel i18n="actions.next" />
        </button>
      )}
    </div>
  );
}
