/*
 * Checks the date pattern tokens against fixed time zone names and against the dayjs plug-ins that
 * offer the same tokens. Importing dates.ts installs patternTokens on dayjs, while the plug-ins
 * join only in the middle of the second test, so everything before that runs on patternTokens
 * alone.
 */
import dayjs from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import isoWeek from 'dayjs/plugin/isoWeek';
import weekOfYear from 'dayjs/plugin/weekOfYear';
import weekYear from 'dayjs/plugin/weekYear';
import 'dayjs/locale/en-gb';
import 'dayjs/locale/fr';
import { expect, it, onTestFinished } from 'vitest';
import { getMoment } from './dates.ts';
import { setPatternZone } from './patternTokens.ts';

const i18nIn = (code: string) => ({ currentLanguageCode: code, currentDateDisplayLanguageCode: code });

it('names the time zone of the event', () => {
  setPatternZone('Europe/Paris');
  // The zone is module state and would otherwise carry over to the next test.
  onTestFinished(() => setPatternZone(null));
  const date = getMoment(i18nIn('en'), '2026-06-12T10:00:00');
  expect(date.format('HH:mm z, zzz')).toBe('10:00 GMT+2, Central European Summer Time');
  // Tokens are left alone for an invalid date, since Intl throws a RangeError when asked to format
  // one.
  expect(getMoment(i18nIn('en'), 'soon').format('W z')).toBe('Invalid Date');
});

it('formats as the plug-ins of dayjs do, around each new year', () => {
  const pattern = '[Week] W WW w ww wo gggg GGGG Q Do k kk X x [z]';
  // Each run goes from 25 December to 9 January, for the years 2019 to 2030, so that the new year
  // falls on different weekdays.
  const dates = Array.from({ length: 12 }, (_, year) =>
    Array.from({ length: 16 }, (_none, day) => dayjs(`${2019 + year}-12-25T00:30`).add(day, 'day')),
  ).flat();
  const format = () =>
    ['en', 'en-gb', 'fr'].flatMap((code) =>
      dates.map((date) => getMoment(i18nIn(code), date).format(pattern)),
    );
  // Has to be computed before the plug-ins are added, because extending dayjs changes its shared
  // prototype for good.
  const own = format();
  // They wrap the formatting that is there, so what they leave is theirs.
  for (const plugin of [isoWeek, weekOfYear, weekYear, advancedFormat]) dayjs.extend(plugin);
  expect(own).toEqual(format());
  // Pins real values as well, since two equally wrong results would pass the comparison. At 00:30
  // the hour is 0, which "k" and "kk" show as 24.
  expect(own[0]).toMatch(/^Week 52 52 52 52 52nd 2019 2019 4 25th 24 24 \d+ \d+ z$/);
});
