// @vitest-environment jsdom
import { describe, expect, it, vi } from 'vitest';
import type { ShellDirectory } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import type { AppConfig } from '#app/types/config.ts';
import { type BadgeInfo, badgeLink } from './badgeInfo.ts';
import { getBadgeInfo, saveFile } from './utilities.ts';

// The tests cover both directions: codes are read into event and badge ids or a reference, and the
// link built from the same ids must equal the one that is read.
describe('a badge code', () => {
  // The host is looked up at each call and not at import, so setting it after the imports is early
  // enough.
  window.velmar = { config: { shortLinkHost: 'go.event.test' } as AppConfig };
  const event = '0123abcd-1234-4abc-9abc-0123456789ab';
  // The identifier pattern accepts any word characters, not just hexadecimal digits, and this id
  // has letters beyond f and an underscore to prove it.
  const badge = 'XYZ_wxyz-1234-4abc-9abc-0123456789zz';
  const link = `http://go.event.test/e/${event}/${badge}`;
  // `elsewhere` has the host `gooevent.test`, which differs from the real one only where the dot
  // was. It would pass if the host were used as a pattern with an unescaped dot.
  const [secure, elsewhere] = [link.replace('http:', 'https:'), link.replace('go.', 'goo')];
  const long = 'r'.repeat(50);

  // The order of attempts matters. The route row ends in eight word characters and accepts labels,
  // yet the route wins. A dash and fifty letters give all fifty without labels, but only the last
  // eight with them.
  it.each<[code: string, acceptLabelId: boolean, BadgeInfo]>([
    [`${link}?from=print`, false, { eventId: event, badgeId: badge }],
    [secure, false, { badgeRef: secure }],
    [elsewhere, false, { badgeRef: elsewhere }],
    [secure, true, { badgeRef: '456789zz' }],
    [`/vqr/${badge}?id=abcdefgh`, true, { eventId: 'current', badgeId: badge }],
    [`-${long}`, false, { badgeRef: long }],
    [`-${long}`, true, { badgeRef: 'rrrrrrrr' }],
    ['abc-12345678', false, { badgeRef: 'abc-12345678' }],
  ])('%s with labels %s', (code, acceptLabelId, info) => {
    expect(getBadgeInfo(code, 'current', acceptLabelId)).toEqual(info);
  });

  it('is the one that this installation reads', () => expect(badgeLink(event, badge)).toBe(link));
});

describe('a generated file', () => {
  const data = new Blob(['BEGIN:VCALENDAR']);

  it('is downloaded by a browser', () => {
    // The fake clock must be in place before `saveFile` starts its timer, or the timer could not
    // be advanced below.
    vi.useFakeTimers();
    // jsdom does not implement object URLs, so both functions are supplied here.
    URL.createObjectURL = () => 'blob:calendar';
    URL.revokeObjectURL = vi.fn();
    const clicked: string[] = [];
    // Notes the name and address that the link has at the moment of the click. It must be a
    // `function`, because an arrow function would not receive the anchor as `this`.
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      clicked.push(`${this.download} ${this.href}`);
    });
    saveFile(data, 'Leads 12/06/2026 #1.xlsx', 'text/calendar');
    expect(clicked).toEqual(['Leads 12-06-2026 #1.xlsx blob:calendar']);
    // The URL must stay valid for 40 seconds after the click: it still exists one millisecond
    // before that and is revoked on the next.
    vi.advanceTimersByTime(39_999);
    expect(URL.revokeObjectURL).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(URL.revokeObjectURL).toHaveBeenCalledWith('blob:calendar');
    vi.useRealTimers();
  });

  it('is opened on a phone by an app of the user’s choice', async () => {
    const written: string[] = [];
    const open = vi.fn(async () => {});
    const directory: Pick<ShellDirectory, 'getFile'> = {
      getFile: async (name) => ({
        name,
        url: `file:///${name}`,
        write: async () => void written.push(name),
        readText: async () => '',
        rename: async () => {},
        remove: async () => {},
      }),
    };
    fakeShell('android', {
      device: { platform: 'Android' },
      files: {
        directories: { externalData: 'file:///data' },
        resolveDirectory: async () => directory as ShellDirectory,
      },
      fileOpener: { open },
    });
    // Names are changed more strictly here than in the browser: spaces become underscores, and the
    // slash, colon, percent sign and question mark become dashes.
    saveFile(data, 'Sessions/2024 list: 50%?.ics', 'text/calendar');
    // `saveFile` is not awaited, so the test polls until the file has been opened.
    await vi.waitFor(() =>
      expect(open).toHaveBeenCalledWith('file:///Sessions-2024_list-_50--.ics', 'text/calendar'),
    );
    expect(written).toEqual(['Sessions-2024_list-_50--.ics']);
  });
});
