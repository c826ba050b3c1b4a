/*
 * Draws one programme entry with the component registered for its `kind`, after working out its
 * time label. Breaks and static texts are drawn here, sessions and pickers by components of their
 * own. An entry of an unlisted kind becomes an empty div. A label that is hidden is passed as an
 * empty string, not `undefined`, because EntryFrame drops the whole time column for the latter and
 * the entries would no longer line up.
 */
import './EventAgendaItem.css';
import { type ComponentType, memo } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { EntryFrame, EntryTexts, showLabel } from './EntryFrame.tsx';
import { EventAgendaSessionItem } from './EventAgendaSessionItem.tsx';
import { EventAgendaSessionPickerItem } from './EventAgendaSessionPickerItem.tsx';
import type { EntryProps } from './programmeTypes.ts';

function EventAgendaBreakItem({ context: { theme, i18n }, item, timeLabel }: EntryProps) {
  // Both colours are needed for the stripes. If the theme lacks one, the style below is left out
  // and the stylesheet decides.
  const [x, y] = [theme?.extraLightBg?.backgroundColor, theme?.lightBg?.backgroundColor];
  const stripes = `repeating-linear-gradient(45deg, ${x}, ${x} 5px, ${y} 5px, ${y} 10px)`;
  // Only a description held as an object is shown; a plain string is passed over.
  const description =
    typeof item.description === 'object' && showLabel(i18n.currentLanguageCode, item.description);
  return (
    <EntryFrame
      id={item.id && `break-${item.id}`}
      className="break"
      style={x && y ? { background: stripes } : undefined}
      timeLabel={timeLabel}
    >
      <DynLabel className="bloc-accent title" i18n={item.title} />
      <div className="description">
        {description && <MarkupText className="agenda-desc" text={description} />}
      </div>
    </EntryFrame>
  );
}

/**
 * Takes no time label and does without EntryFrame, so a static text has no time column.
 */
function EventAgendaStaticItem({ context, item }: EntryProps) {
  return (
    <div id={item.id && `static-${item.id}`} className="agendaitemcontent">
      <div className="agendaitemdetail">
        <EntryTexts context={context} item={item} descriptionClass="static-content" />
      </div>
    </div>
  );
}

const components = new Map<string | undefined, ComponentType<EntryProps>>([
  ['Session', EventAgendaSessionItem],
  ['SessionPicker', EventAgendaSessionPickerItem],
  ['Break', EventAgendaBreakItem],
  ['Static', EventAgendaStaticItem],
]);

function getTimeLabel({ context: { i18n, properties }, item: { startDate, endDate } }: EntryProps): string {
  // Both times are shown unless `completeTimeLabel` is false: 10:00 to 10:30 gives `10:00 -
  // 10:30`, or else just `10:00`. A missing date adds no part, so no loose dash remains.
  const dates = (properties.completeTimeLabel ?? true) ? [startDate, endDate] : [startDate];
  return dates
    .flatMap((date) => (date ? getMoment(i18n, date).format(properties.timeFormat || 'HH:mm') : []))
    .join(' - ');
}

/** One entry of the programme, rendered by the component of its kind. */
export const EventAgendaItem = memo(({ displayTime, ...props }: EntryProps & { displayTime: boolean }) => {
  const Component = components.get(props.item.kind);
  if (!Component) return <div className="empty" />;
  return <Component {...props} timeLabel={displayTime ? getTimeLabel(props) : ''} />;
});
