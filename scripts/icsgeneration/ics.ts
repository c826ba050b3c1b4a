/*
 * Collects events as finished pieces of text and joins them into a calendar on demand. Each call
 * of the global creates a builder with its own list, which lives in the closure and is shared by
 * the returned methods. Adding an event has its dates written by eventDates and its repetition by
 * recurrenceLine; the other methods only read the list. The zone tables are looked up when an
 * event is added, so timezones.ts has to be loaded by then for times to be written in their zone
 * and not in UTC.
 */
import type { IcsCalendar } from '#modules/agenda/shared/icsTypes.ts';
import { eventDates, utcValue } from './eventDates.ts';
import { recurrenceLine } from './recurrenceLine.ts';

/** Defines the global `ics`, a builder of iCalendar text (RFC 5545). */

/** Only `download` needs it, from a hosting page. */
declare const saveAs: (data: Blob, fileName: string) => void;

/**
 * The order matters: if line breaks were replaced first, the backslash of the new \n would itself
 * be doubled. CR LF counts as one break, so "a, b", CR LF, "c" becomes a\, b\nc on a single line.
 */
const escapeText = (text: string) => text.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n');

// Returns undefined in Explorers whose user agent contains MSIE, except version 10, so callers
// must check the result before using it.
globalThis.ics = (uidDomain = 'default', prodId = 'Calendar'): IcsCalendar | undefined => {
  const isExplorer10 = navigator.userAgent.includes('MSIE 10');
  if (navigator.userAgent.includes('MSIE') && !isExplorer10) {
    console.log('Unsupported Browser');
    return undefined;
  }

  // Chosen once per builder. Events are joined with it when they are added, and the calendar when
  // it is read, so both have to use the same value.
  const separator = navigator.appVersion.includes('Win') ? '\r\n' : '\n';
  // Each entry is the complete text of one event, preceded by its zone's block if it has one. The
  // length also serves as the number for the next generated UID.
  const events: string[] = [];
  // Joins whatever the list holds at the time of the call, so it can be called between additions
  // and stores nothing.
  const calendar = () =>
    ['BEGIN:VCALENDAR', `PRODID:${prodId}`, 'VERSION:2.0', events.join(separator), 'END:VCALENDAR'].join(
      separator,
    );
  // `document` is touched only in Explorer 10; elsewhere the type is empty and no DOM is needed.
  const toBlob = () =>
    new Blob([calendar()], { type: isExplorer10 ? `text/x-vCalendar;charset=${document.characterSet}` : '' });

  return {
    addEvent(subject, description, location, begin, stop, timezone, zoneLibrary, recurrence, uid) {
      // The loose comparison refuses null and undefined but lets empty texts through. It returns
      // before the list changes, so a refused event uses up no number.
      if (subject == null || description == null || location == null || !begin || !stop) return false;
      // Floating and UTC times come without a block, and the empty default then adds no lines. The
      // values keep the order of the input: begin first, stop second.
      const { block = [], values } = eventDates([begin, stop], timezone, zoneLibrary);
      // The text is built completely before the list is touched. An invalid recurrence throws in
      // here and so leaves the calendar as it was. DTSTAMP is the time of adding, not of
      // rendering.
      const event = [
        ...block,
        'BEGIN:VEVENT',
        `UID:${escapeText(uid ?? `${events.length}@${uidDomain}`)}`,
        'CLASS:PUBLIC',
        `DESCRIPTION:${escapeText(description)}`,
        ...(recurrence ? [recurrenceLine(recurrence)] : []),
        `DTSTAMP;${utcValue(new Date())}`,
        `DTSTART;${values[0]}`,
        `DTEND;${values[1]}`,
        `LOCATION:${escapeText(location)}`,
        `SUMMARY;LANGUAGE=en-us:${escapeText(subject)}`,
        'TRANSP:TRANSPARENT',
        'END:VEVENT',
      ].join(separator);
      // Pushed after the UID was made from the length, so numbering starts at 0.
      events.push(event);
      return event;
    },
    // Hands out the list itself, not a copy: changing it changes the calendar and the next
    // generated number.
    events: () => events,
    calendar,
    // Gives false instead of a calendar without events; `calendar` itself makes no such check.
    build: () => events.length > 0 && calendar(),
    getBlob: () => events.length > 0 && toBlob(),
    // `ext` is appended as it is and so has to bring its own dot.
    download(filename = 'calendar', ext = '.ics') {
      if (events.length === 0) return false;
      // `saveAs` is looked up only now, so a page that never downloads can do without it. With an
      // empty calendar the method has already returned false and nothing is saved.
      saveAs(toBlob(), filename + ext);
      return calendar();
    },
  };
};
