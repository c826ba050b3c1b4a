import type { Dayjs } from 'dayjs';
import type { SortSpec } from '#app/pages/items/SortAndFilterItems.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { DateText, FieldTemplateRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { Label, LanguageBag } from '#app/types/texts.ts';

export interface EventAgendaEntry {
  /** For a "Session", the session's id. */
  id?: string;
  /** "Session", "SessionPicker", "Break" or "Static". */
  kind?: string;
  title?: Label | undefined;
  description?: Label | undefined;
  startDate?: DateText | undefined;
  endDate?: DateText | undefined;
  /** What the bloc's `display` property selects on. */
  display?: string;
  disableSessionLink?: boolean;
  /** The picker's button: its page, its text, and whether its link leaves out the time filter. */
  url?: string;
  buttonLabel?: LanguageBag;
  disableTimeSlotFilter?: boolean;
  /** Set on the sessions that the bloc adds: the kinds of people who see them. */
  forKinds?: string[] | null | undefined;
}

export interface EventAgendaDay {
  day?: DateText;
  openingStart?: DateText;
  openingEnd?: DateText;
  items?: EventAgendaEntry[];
}

/** The programme as the organiser writes it. */
export interface EventAgendaTemplate {
  days?: EventAgendaDay[];
}

export interface EventAgendaProperties {
  /** Names the agenda template. */
  tinyUrl?: string;
  /** Used when the event has no such template. */
  agenda?: EventAgendaTemplate;
  disableAutoPopulateWithSessions?: boolean;
  display?: string[];
  /** Evaluated on the bloc's props, with the session as `entity`. */
  sessionsFilterExpr?: FilterExpression[];
  /** Evaluated on the bloc's props and the session's own fields. Ignored when `sessionsFilterExpr` is set. */
  sessionsFilter?: FilterExpression[];
  disableGroupItemsByHour?: boolean;
  /** Shows the time once for consecutive entries of the same slot. */
  groupByTimeSlot?: boolean;
  disableSessionLink?: boolean;
  disableDayHeader?: boolean;
  /** Shows all days below one another. */
  isInlineCalendar?: boolean;
  dayFormat?: string;
  timeFormat?: string;
  completeTimeLabel?: boolean;
  sessiontemplate?: string;
  speakertemplate?: string;
  speakerorder?: SortSpec | SortSpec[];
  showSpeakersDetail?: boolean;
  linkToEventAgenda?: boolean;
}

export interface EventAgendaBlocState {
  agendaTemplate: EventAgendaTemplate | undefined;
  /** One per page. */
  days: Dayjs[];
  pageCount: number;
  currentPage: number;
  /** The route that the page was opened with. */
  openedWith: unknown;
}

export type EventAgendaProps = BlocContentProps<EventAgendaProperties, EventAgendaBlocState>;

/** What all entries of a bloc share, looked up once. */
export interface EntryContext
  extends Pick<
    EventAgendaProps,
    'id' | 'event' | 'user' | 'i18n' | 'page' | 'theme' | 'datacontext' | 'urlservice'
  > {
  properties: EventAgendaProperties;
  sessionTemplate: ItemTemplateConfig | undefined;
  speakerTemplate: ItemTemplateConfig | undefined;
  sessionFields: FieldTemplateRecord | undefined;
  personFields: FieldTemplateRecord | undefined;
  onItemClicked(item: EventAgendaEntry): void;
}

export interface EntryProps {
  context: EntryContext;
  day: EventAgendaDay;
  item: EventAgendaEntry;
  /** Undefined leaves out the time column. */
  timeLabel?: string | undefined;
}
