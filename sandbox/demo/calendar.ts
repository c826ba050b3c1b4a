/** Dates of the demo: local wall-clock texts without offset, counted from the first day of the event. */

const pad = (value: number) => String(value).padStart(2, '0');

export class Calendar {
  private readonly firstDay: Date;

  constructor(firstDay: Date) {
    this.firstDay = firstDay;
  }

  /** Midnight is `at(0)`; `at(1, '09:30')` is half past nine on the second day. */
  at(day: number, time = '00:00'): string {
    const date = new Date(
      this.firstDay.getFullYear(),
      this.firstDay.getMonth(),
      this.firstDay.getDate() + day,
    );
    return `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}T${time}:00`;
  }
}

/** "09:30" and 45 minutes give "10:15". */
export function later(time: string, minutes: number): string {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  const total = hour * 60 + minute + minutes;
  return `${pad(Math.floor(total / 60) % 24)}:${pad(total % 60)}`;
}

/** Discussions and requests have UTC dates, unlike the programme. */
export const toIsoDate = (local: string) => new Date(local).toISOString();
