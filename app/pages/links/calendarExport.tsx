import type { Dayjs } from 'dayjs';
import type { ComponentType, CSSProperties, ReactNode } from 'react';
import { RetryButton } from '#app/components/states/RetryButton.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import type { FeatureExports } from '#app/types/pages.ts';
import type { Session } from '#app/types/records.ts';
import type { Label } from '#app/types/texts.ts';
import { calendarExportModule } from '../loading/moduleLoader.ts';

/**
 * The calendar export components of the agenda feature, for use anywhere. Each renders no content until that
 * feature's module has loaded, and reads the event, the user and the language from the store.
 */

export interface CalendarEventGeneratorProps {
  /** The link's action: "addSessionsToCalendar" exports sessions, any other the event itself. */
  type: string | undefined;
  /** The sessions to export; all of the event's when there is none. */
  items?: readonly Session[] | undefined;
  title: Label | undefined;
  icon?: ReactNode;
  className?: string | undefined;
  role?: string | undefined;
  style?: CSSProperties | undefined;
}

export interface CalendarSessionsGeneratorProps {
  /** The one session to export. */
  items: Session;
  label?: Label | null | undefined;
  /** Renders an icon button, for the action bar of an item. */
  itemAction?: boolean | undefined;
}

export interface MyCalendarGeneratorProps {
  days: readonly Dayjs[];
}

/** Kept so that later renders, such as the rows of a list, do not wait. */
let loaded: FeatureExports | undefined;

async function load(): Promise<void> {
  loaded = await calendarExportModule();
}

/** Keeps a button's place while it loads: a tap on the next button would miss if that one moved. */
export const CalendarButtonPlace = () => <div className="empty loading" />;

function OnDemand({ name, props, place }: { name: string; props: object; place?: ReactNode }) {
  const { status, retry } = useAsync(load, [], { enabled: !loaded });
  const Component = loaded?.[name] as ComponentType | undefined;
  if (Component) return <Component {...props} />;
  return status === 'error' ? <RetryButton onRetry={retry} /> : place;
}

export const CalendarEventGenerator = (props: CalendarEventGeneratorProps) => (
  <OnDemand name="CalendarEventGenerator" props={props} />
);

export const CalendarSessionsGenerator = (props: CalendarSessionsGeneratorProps) => (
  <OnDemand name="CalendarSessionsGenerator" props={props} place={<CalendarButtonPlace />} />
);

export const MyCalendarGenerator = (props: MyCalendarGeneratorProps) => (
  <OnDemand name="MyCalendarGenerator" props={props} />
);
