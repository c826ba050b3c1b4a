import type dayjs from 'dayjs';
import type { Dayjs } from 'dayjs';

/** The globals of the two scripts in `scripts/icsgeneration`. Each is undefined until its script has run. */
declare global {
  /** Creates an empty calendar, or nothing in an unsupported browser. */
  var ics: ((uidDomain?: string, prodId?: string) => IcsCalendar | undefined) | undefined;
  /** Windows zone names by IANA name. */
  var mappingIanaToWindows: Readonly<Record<string, string | undefined>> | undefined;
  /** The lines of a VTIMEZONE block by Windows zone name. */
  var timezoneInformations: Readonly<Record<string, readonly string[] | undefined>> | undefined;
}

export interface Recurrence {
  /** A complete recurrence line, which replaces the other fields. */
  rrule?: string;
  freq?: string;
  until?: string;
  interval?: number | string;
  count?: number | string;
  byday?: string[];
}

type Maybe<T> = T | null | undefined;

export interface IcsCalendar {
  /**
   * Returns the event's text, or false when one of the first five arguments is missing. Throws for an invalid
   * recurrence.
   *
   * @param timezone An IANA name. Without a known one, the times are floating.
   * @param zoneLibrary The date library with its time-zone plug-in.
   * @param uid Defaults to the event's position at the calendar's domain.
   */
  addEvent(
    subject: Maybe<string>,
    description: Maybe<string>,
    location: Maybe<string>,
    begin: Maybe<Dayjs>,
    stop: Maybe<Dayjs>,
    timezone: Maybe<string>,
    zoneLibrary: typeof dayjs,
    recurrence?: Maybe<Recurrence>,
    uid?: string,
  ): string | false;
  events(): readonly string[];
  /** The calendar's text, even without events. */
  calendar(): string;
  /** This and the next two return false for a calendar without events. */
  build(): string | false;
  getBlob(): Blob | false;
  /** Saves the file through the hosting page's `saveAs`, and returns the text. */
  download(filename?: string, ext?: string): string | false;
}
