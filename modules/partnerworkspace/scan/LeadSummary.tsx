/*
 * Renders one lead as a picture, a name, a position and a date. When the lead has a person, the
 * bubble and the name come from that record; otherwise an icon and a text from `placeholders` take
 * their place.
 */
import './LeadSummary.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { ExhibitorScan } from '#app/types/records.ts';

const placeholders = {
  pending: { icon: 'velmar-hourglass', textKey: 'partnerscan.scan.pending' },
  refused: { icon: 'velmar-circle-alert', textKey: 'refused.scan.mark' },
  unknown: { icon: 'velmar-help', textKey: 'partnerscan.scan.unknown' },
};

/** Who was scanned, and when. */
export function LeadSummary({ lead }: { lead: ExhibitorScan }) {
  const { person, scanDate, isPending, refusal, notedText, hasRefusedNotes } = lead;
  // A refusal wins over the pending state, so a lead with both shows the alert icon. `unknown`
  // remains for a lead with neither.
  const placeholder = placeholders[refusal ? 'refused' : isPending ? 'pending' : 'unknown'];
  // A refused lead shows its noted text here, even if its person is known. Otherwise missing parts
  // are dropped before joining: a job title alone appears without the dot, and with neither part
  // the empty string hides the line.
  const position = refusal
    ? String(notedText ?? '')
    : [person?.company, person?.jobTitle].filter(Boolean).join(' · ');
  return (
    <div className="leadsummary">
      {person ? (
        <PersonBubble person={person} />
      ) : (
        <div className="placeholder bloc-lightbg bloc-lighttext">
          <i className={placeholder.icon} />
        </div>
      )}
      <div className="details">
        <div className="name">
          {person ? nameOrMail(person) : <AppTextLabel i18n={placeholder.textKey} />}
          {Boolean(hasRefusedNotes) && <RefusedMark textKey="refused.notsaved" />}
        </div>
        {position && <div className="position">{position}</div>}
        <DisplayDate component="div" className="date bloc-lighttext" date={scanDate} format="llll" />
      </div>
    </div>
  );
}
