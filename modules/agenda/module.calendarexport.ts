export { CalendarEventGenerator } from './export/CalendarEventGenerator.tsx';
export { CalendarSessionsGenerator } from './export/CalendarSessionsGenerator.tsx';
export { MyCalendarGenerator } from './export/MyCalendarGenerator.tsx';
