/*
 * Shows the time left until the event starts as columns of digits. A timer refreshes the current
 * time each second, the difference to the start is split into groups of digit columns, and each
 * column renders its whole range with the current digit marked active. Without a start date, or
 * once the time has passed, a hidden placeholder is rendered instead.
 */
import './EventCountDown.css';
import { useEffect, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';

const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
const day = 24 * hour;

/** One digit position: a column of all its possible digits, of which the style sheet shows one. */
interface Column {
  /**
   * Combined with each digit to form a DOM id such as "hd-1", so it must be unique across the
   * groups.
   */
  id: string;
  /**
   * The column renders the digits from 0 up to this one, so `digit` must not exceed it.
   */
  highest: number;
  digit: number;
}

interface Group {
  /**
   * Also used as a CSS class and as the end of the label's text key.
   */
  name: 'days' | 'hours' | 'minutes' | 'secondes';
  columns: Column[];
}

/**
 * Expects a whole number from 0 to 99: 47 gives the digits 4 and 7.
 */
const twoDigits = (value: number, prefix: string, highestTen: number): Column[] => [
  { id: `${prefix}d`, highest: highestTen, digit: Math.floor(value / 10) },
  { id: `${prefix}u`, highest: 9, digit: value % 10 },
];

function getDayColumns(days: number): Column[] {
  const digits = [...String(days)].map(Number);
  // A single digit gets a leading column that holds only 0, so 5 days show as 05.
  if (digits.length === 1) {
    return [
      { id: 'de', highest: 0, digit: 0 },
      { id: 'dd', highest: 9, digit: days },
    ];
  }
  // Ids are given from the left: 12 fills "de" and "dd", while 123 also fills "du".
  return ['de', 'dd', 'du'].flatMap((id, place) => {
    const digit = digits[place];
    return digit === undefined ? [] : [{ id, highest: 9, digit }];
  });
}

/** Splits the remaining time into digits. Returns undefined once it has elapsed. */
export function getCountDown(remaining: number): Group[] | undefined {
  // Written as a negation so that NaN is rejected too; exactly 0 still gives a countdown of zeros.
  if (!(remaining >= 0)) return undefined;
  // Each remainder drops the larger units: 93,784,000 ms gives 1 day, 2 hours, 3 minutes and 4
  // seconds.
  return [
    { name: 'days', columns: getDayColumns(Math.floor(remaining / day)) },
    { name: 'hours', columns: twoDigits(Math.floor((remaining % day) / hour), 'h', 2) },
    { name: 'minutes', columns: twoDigits(Math.floor((remaining % hour) / minute), 'm', 6) },
    { name: 'secondes', columns: twoDigits(Math.floor((remaining % minute) / second), 's', 6) },
  ];
}

/** Countdown to the start of the event. */
export function EventCountDown() {
  const detail = useAppSelector((state) => state.event.detail);
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    // Reading the clock again, instead of subtracting a second, keeps late ticks from adding up to
    // a drift.
    const timer = setInterval(() => setNow(Date.now()), second);
    return () => clearInterval(timer);
  }, []);
  const { startDate, timeZone } = detail ?? {};
  const groups = startDate ? getCountDown(eventInstant(startDate, timeZone) - now) : undefined;
  if (!groups) return <div className="itemsbloccountdown countdown bloc-accent hidden" />;
  return (
    <div className="itemsbloccountdown" role="timer">
      {groups.map(({ name, columns }) => (
        <div key={name} className={`countdown ${name}`}>
          <div className="bloc-accent">
            {columns.map(({ id, highest, digit }) => (
              <div key={id}>
                {Array.from({ length: highest + 1 }, (_, value) => (
                  <p
                    // biome-ignore lint/suspicious/noArrayIndexKey: the position is the digit
                    key={value}
                    id={`${id}-${value}`}
                    className={value === digit ? 'active' : undefined}
                    aria-hidden={value !== digit}
                  >
                    {value}
                  </p>
                ))}
              </div>
            ))}
          </div>
          <AppTextLabel i18n={`countdown.${name}`} component="p" />
        </div>
      ))}
    </div>
  );
}
