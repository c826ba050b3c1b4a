// @vitest-environment jsdom
import '../../../scripts/icsgeneration/ics.ts';
import '../../../scripts/icsgeneration/timezones.ts';
import '../module.calendarexport.ts';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import ICAL from 'ical.js';
import readExcelFile from 'read-excel-file/universal';
import { beforeEach, expect, test, vi } from 'vitest';
import { saveFile } from '#app/data/saveFile.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import {
  CalendarEventGenerator,
  CalendarSessionsGenerator,
  MyCalendarGenerator,
} from '#app/pages/links/calendarExport.tsx';
import { linkRole } from '#app/pages/links/linkRole.ts';
import { type AppOptions, renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import { eventDays } from '../shared/schedule.ts';
import { juneEvent, meeting, registered, session, slot } from '../testing/agendaRecords.ts';

// The mock keeps files from being saved and records the blob and the name, from which the tests
// read the result.
vi.mock('#app/data/saveFile.ts');
beforeEach(() => vi.mocked(saveFile).mockClear());

/**
 * Paris is two hours ahead of UTC in June, so a session at 14:30 is expected at 12:30 in the
 * calendar files below.
 */
const event = { ...juneEvent, timeZone: 'Europe/Paris', city: 'Nantes' };

/**
 * Clicks the first button with this name and returns the one file that it saves. Clearing the mock
 * first lets a test save several files in turn, each counted from zero. The wait may last 20
 * seconds, far beyond Testing Library's default of one.
 */
async function save(button: string) {
  vi.mocked(saveFile).mockClear();
  fireEvent.click((await screen.findAllByRole('button', { name: button }))[0]!);
  await waitFor(() => expect(saveFile).toHaveBeenCalledOnce(), { timeout: 20_000 });
  const [blob, name] = vi.mocked(saveFile).mock.calls[0]!;
  return { name, blob: blob as Blob };
}

/** The file's name, then the UID, start, summary, location and description of each event. */
async function saveCalendar(button: string) {
  const { name, blob } = await save(button);
  const events = new ICAL.Component(ICAL.parse(await blob.text()))
    .getAllSubcomponents('vevent')
    .map((component) => {
      const { uid, startDate, summary, location, description } = new ICAL.Event(component);
      // The slice keeps the day and the UTC time: "2026-06-12T12:30:00.000Z" becomes "12T12:30".
      return [uid, startDate.toJSDate().toISOString().slice(8, 16), summary, location, description].join('|');
    });
  return [name, ...events];
}

test('a menu link saves the event', async () => {
  const items = [{ label: { en: 'Save' }, link: { action: 'addEventToCalendar' } }];
  await renderBloc('menuitems', { event, properties: { items } });
  // A UID joins the record's id and the event's id, which are both "e1" when the event itself is
  // saved. Its city serves as the location.
  expect(await saveCalendar('Save')).toEqual(['Fair.ics', 'e1@e1|12T07:00|Fair|Nantes|']);
});

// The button sits inside a row that is itself clickable, so its click must not reach the row's
// handler. The only description is French although the interface is in English, and it must still
// end up in the file.
test('a session is saved without opening its row, with a description in any language', async () => {
  const open = vi.fn();
  const talk = session('talk', 12, '14:30', { description: { fr: 'Bonjour' } });
  await renderInApp(
    <div {...linkRole(open)}>
      <CalendarSessionsGenerator items={talk} itemAction />
    </div>,
    { event },
  );
  expect(await saveCalendar('Add the session to your calendar')).toEqual([
    'session-talk.ics',
    'talk@e1|12T12:30|talk|Hall|Bonjour',
  ]);
  expect(open).not.toHaveBeenCalled();
});

test('a session without dates has no calendar button', async () => {
  const sessions = [session('planned', 12, '14:30'), { id: 'unplanned', title: 'Later' }];
  await renderInApp(
    sessions.map((each) => <CalendarSessionsGenerator key={each.id} items={each} label={each.id} />),
    {
      event,
    },
  );
  // Before the export is ready, no session has its button. Waiting for the planned one makes the
  // count below meaningful.
  await screen.findByRole('button', { name: 'planned' });
  expect(screen.getAllByRole('button')).toHaveLength(1);
});

test('without items, the sessions that the user may see come from the server and their rooms from the device', async () => {
  // Session "a" differs between its two sources: the server gives the title "A" and 10:00 without
  // a room, the device 09:00 with a room. The expected line has the server's title and time, 08:00
  // in UTC, with the device's "Hall".
  const { requests } = await renderInApp(
    <CalendarEventGenerator type="addSessionsToCalendar" title="All" />,
    {
      event,
      eventData: { sessions: [session('a', 12, '09:00')] },
      // Two of these must not reach the file: "unplanned" has no time slot, and "dinner" is meant
      // for a kind of visitor that this user is not.
      api: () => [
        { id: 'unplanned' },
        session('dinner', 12, '20:00', { forKinds: ['vip'] }),
        { id: 'a', title: 'A', timeslots: [slot(12, '10:00')] },
      ],
    },
  );
  expect(await saveCalendar('All')).toEqual(['Sessions-Fair.ics', 'a@e1|12T08:00|A ---- Fair|Hall|']);
  // The query is sent without a filter, hence the body "null", and asks for the time slots to be
  // expanded.
  expect(requests).toMatchObject([
    { path: expect.stringMatching(/session\/front\/query\?expand=timeslots$/), body: 'null' },
  ]);
});

// The server knows only "every" and the device only the other two, so the saved title tells where
// the sessions came from. With favorites only, the link saves what the teaser lists; otherwise it
// asks the server for all sessions, whatever `maxItems` says.
test.each([
  [{ onlyFavorites: true, maxItems: 1 }, 'own'],
  [{ maxItems: 1 }, 'every'],
])('the link of a teaser with %j saves the session "%s"', async (properties, saved) => {
  await renderBloc('teasersessions', {
    event,
    properties: { template: { type: 'p' }, showAllSessions: true, ...properties },
    content: { actions: [{ label: 'Save', link: { action: 'addSessionsToCalendar' } }] },
    eventData: { sessions: [session('own', 12, '09:00'), session('other', 12, '10:00')] },
    userData: { registeredSessions: registered('own') },
    api: () => [session('every', 12, '09:00')],
  });
  expect(await saveCalendar('Save')).toEqual([
    'Sessions-Fair.ics',
    expect.stringContaining(`${saved} ---- Fair`),
  ]);
});

test('a link is busy until the server responds, and saves one file however often it is clicked', async () => {
  // The response is held back until `resolve` is called, which keeps the export running during
  // both clicks.
  const response = withResolvers<unknown>();
  const { requests } = await renderInApp(
    <CalendarEventGenerator type="addSessionsToCalendar" title="All" />,
    {
      event,
      api: () => response.promise,
    },
  );
  const link = await screen.findByRole('button');
  fireEvent.click(link);
  fireEvent.click(link);
  expect(link.ariaBusy).toBe('true');
  response.resolve([session('a', 12, '09:00')]);
  // The attribute disappears once the export has ended, so the counts below also cover anything
  // that the second click might have started.
  await waitFor(() => expect(link.ariaBusy).toBeNull(), { timeout: 20_000 });
  expect(requests).toHaveLength(1);
  expect(saveFile).toHaveBeenCalledOnce();
});

test('the export of an empty agenda says that there is nothing in it', async () => {
  // A user without any data has no agenda items on any day, and the click must then lead to a
  // message instead of an empty file.
  await renderInApp(<MyCalendarGenerator days={eventDays(event)} />, { event, user: {} });
  fireEvent.click(await screen.findByRole('button', { name: 'Export to your calendar' }));
  await screen.findByText('There is nothing to export yet.');
  expect(saveFile).not.toHaveBeenCalled();
});

// The canceled meeting must be missing from both files, while the declined one stays and is marked
// as such in its title. "deal" starts at 30 seconds past the minute, to show that the spreadsheet
// keeps seconds.
test("the user's agenda holds each session once, and meetings with their participants", async () => {
  const options: AppOptions = {
    event,
    eventData: {
      speakers: [{ id: 'p1', firstname: 'Ada', lastname: 'Byron' }],
      sessions: [session('own', 13, '14:30', { speakers: [{ id: 'p1' }], description: { en: 'About' } })],
    },
    userData: {
      registeredSessions: registered('own'),
      meetings: [
        meeting('deal', 12, '10:00:30'),
        meeting('off', 12, '11:00', { status: 'Canceled' }),
        meeting('no', 12, '12:00', { status: 'Declined' }),
      ],
    },
  };
  await renderInApp(<MyCalendarGenerator days={eventDays(event)} />, options);
  // The entries follow the order of days and times. The helper cuts off seconds, so 10:00:30
  // appears as 08:00 in UTC.
  expect(await saveCalendar('Export to your calendar')).toEqual([
    'Sessions-Fair.ics',
    'deal@e1|12T08:00|deal (A, B) ---- Fair|Café| Ada Byron : A; Bob Roe : B',
    'no@e1|12T10:00|Declined - no (A, B) ---- Fair|Café| Ada Byron : A; Bob Roe : B',
    'own@e1|13T12:30|own ---- Fair|Hall|About',
  ]);

  const { name, blob } = await save('Export to Excel');
  const [sheet] = await readExcelFile(await blob.arrayBuffer());
  expect([name, sheet?.sheet, sheet?.data[0]?.[0]]).toEqual([
    'my-sessions.xlsx',
    'agenda',
    'Title of the session',
  ]);
  // Unlike the UTC times read from the calendar file, the spreadsheet holds the event's local
  // times as text. The last column is empty for a session.
  expect(sheet?.data.slice(1)).toEqual([
    ['Meeting', 'deal', 'Café', '2026-06-12, 10:00:30', '2026-06-12, 10:30:30', 'Ada Byron;Bob Roe', 'B'],
    [
      'Declined - Meeting',
      'no',
      'Café',
      '2026-06-12, 12:00:00',
      '2026-06-12, 12:30:00',
      'Ada Byron;Bob Roe',
      'B',
    ],
    ['own', 'About', 'Hall', '2026-06-13, 14:30:00', '2026-06-13, 15:00:00', 'Ada Byron', null],
  ]);
});
