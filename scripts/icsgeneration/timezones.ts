/*
 * Expands the compact zone list into two global tables, once, when the module is loaded. The first
 * leads from an IANA name to a Windows name, the second from there to the lines of a VTIMEZONE
 * block. eventDates.ts looks them up in that order and falls back to UTC when either has no entry.
 * The lines are kept as an array, because the separator is known only to the builder that joins
 * them.
 */
import { type Observance, windowsZones, type ZoneRules } from './windowsZones.ts';

/** Defines the time-zone tables that the calendar builder (`ics.ts`) reads. */

function observanceLines(kind: string, [start, weekday, name, offset]: Observance, before: Observance) {
  // Only the offset of the other observance is needed, as the one in force until this change. For
  // Paris, STANDARD gets +0200 from the daylight rule and itself changes to +0100.
  const [, , , previousOffset] = before;
  // blockOffset reads these lines with one pattern that expects DTSTART, BYDAY, BYMONTH and
  // TZOFFSETTO in this order; with another order it would find no match and the zone's events
  // would be written in UTC. The month comes from the date and loses its leading zero:
  // 20180325T020000 gives 03 and so BYMONTH=3.
  return [
    `BEGIN:${kind}`,
    `DTSTART:${start}`,
    `RRULE:FREQ=YEARLY;BYDAY=${weekday};BYMONTH=${Number(start.slice(4, 6))}`,
    `TZNAME:${name}`,
    `TZOFFSETFROM:${previousOffset}`,
    `TZOFFSETTO:${offset}`,
    `END:${kind}`,
  ];
}

/**
 * A zone without daylight time passes its standard rule as its own predecessor, so TZOFFSETFROM
 * and TZOFFSETTO are equal and the yearly change has no effect.
 */
const blockLines = (windowsName: string, { location, standard, daylight }: ZoneRules) => [
  'BEGIN:VTIMEZONE',
  `TZID:${windowsName}`,
  `X-LIC-LOCATION:${location}`,
  ...observanceLines('STANDARD', standard, daylight ?? standard),
  ...(daylight ? observanceLines('DAYLIGHT', daylight, standard) : []),
  'END:VTIMEZONE',
];

/**
 * Both tables are built from the same entries, so the Windows names in the first are spelled like
 * the keys of the second.
 */
const zones = Object.entries(windowsZones);

// Includes the zones that have no rules: their names are found here, but the lookup of the block
// then fails and UTC is used. If two zones listed the same name, the later one would win.
globalThis.mappingIanaToWindows = Object.fromEntries(
  zones.flatMap(([windowsName, { names }]) => names.map((name) => [name, windowsName])),
);
// Zones without rules are left out by returning an empty list. The pair is wrapped in a second
// array because flatMap removes one level.
globalThis.timezoneInformations = Object.fromEntries(
  zones.flatMap(([windowsName, { rules }]) => (rules ? [[windowsName, blockLines(windowsName, rules)]] : [])),
);
