// @vitest-environment jsdom
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import type { ApiRequest } from '#app/testing/renderInApp.tsx';
import type { MeetingStatus } from '#app/types/records.ts';
import { renderWorkspaceBloc } from '../testing/renderWorkspace.tsx';
import { attendee, attendeeRequest, member, ownRequest, slotAt, zoe } from './testMeetings.ts';

// Toasts become mock calls, which the tests read instead of looking for a toast in the page.
vi.mock('#app/components/overlays/renderToast.ts');
// Calls left by an earlier test would satisfy `errorToast` at once. `void` matters too: Vitest
// runs a function returned by `beforeEach` as a cleanup, and `mockClear` returns the mock, which
// is a function.
beforeEach(() => void vi.mocked(renderToast).mockClear());

/**
 * The accounts take their persons from `member`, so that the pickers offer the names, such as
 * "Member a1", that the tests press.
 */
const team = ['a1', 'a2'].map((id) => ({ id, person: member(id).person }));
/**
 * Returns a function because `open` calls functions anew for each request, so that every refused
 * request gets a `Response` of its own.
 */
const refusal = (status: number) => () => new Response(null, { status });

/** `responses` are keyed by the path under the exhibitor, and may be changed while the bloc is open. */
async function open(type: string, responses: Record<string, unknown>, properties = {}) {
  // Keeps what follows the exhibitor, so a path ending in `/partner/x1/meeting/query` becomes
  // `meeting/query`. The lookahead splits before `fieldstemplate` without consuming it, which
  // keeps the word in the key. A path that matches neither is its own key.
  const operationOf = ({ path }: ApiRequest) => path.split(/\/partner\/x1\/|(?=fieldstemplate)/)[1] ?? path;
  // Enough for both blocs to render: one attendee, two team members, no meetings, and invitations
  // and slots left. A test passes only what differs.
  const defaults: Record<string, unknown> = {
    'businessmeeting/status': {
      available: 3,
      freeTimeslots: 2,
      quota: 5,
      selectedTimeslots: 0,
      timeslotQuota: 2,
    },
    'businessmeeting/query': { data: [] },
    'businessmeeting/person/query': { data: [zoe] },
    'businessmeeting/person/count': 1,
    'businessmeeting/account/query': { data: team.map((exhibitorAccount) => ({ exhibitorAccount })) },
    'account/query': { data: team },
  };
  const businessMeetingConfig = {
    enabled: true,
    timeslotAssignMode: 1,
    sendRequestAgainMailTemplateId: 't1',
  };
  const { requests } = await renderWorkspaceBloc(type, {
    properties,
    event: { configuration: { exhibitors: { businessMeetingConfig } } },
    // The merge happens at each request, not once at the start. That is why a test can assign to
    // or delete from its `responses` object midway and see the next request answered differently.
    // Its entries win over the defaults.
    api(request) {
      const response = { ...defaults, ...responses }[operationOf(request)];
      // A function can count its calls, change later responses or give a fresh `Response`; other
      // values are returned as they are.
      return typeof response === 'function' ? response() : response;
    },
  });
  // Gives the parsed bodies sent to an operation so far, in order. The requests are filtered at
  // each call, so later ones are included. A request without a body keeps its place with a falsy
  // entry, so the length still counts requests.
  return (operation: string) =>
    requests
      .filter((request) => operationOf(request) === operation)
      .map(({ body }) => body && JSON.parse(String(body)));
}

/**
 * Waits for the button to appear, and fails if several match. A string has to be the whole name:
 * "Member a1" does not match "Remove Member a1".
 */
const button = (name: string | RegExp) => screen.findByRole<HTMLButtonElement>('button', { name });
const press = async (name: string | RegExp) => click(await button(name));
/**
 * Looks at the latest toast only, so an earlier error can't hide a missing or different one.
 */
const errorToast = (text: string) =>
  waitFor(() => expect(renderToast).toHaveBeenLastCalledWith(expect.stringContaining(text), 'error'));
/**
 * A popover that is closing stays in the page for a while with the class `dismiss`, and must not
 * be taken for the one just opened. The lookup doesn't wait, so the picker has to be open already.
 */
const openPicker = () =>
  within(document.querySelector<HTMLElement>('.popover-shell:not(.dismiss) .pickerpanel')!);

describe('the meetings list', () => {
  it.each([
    ['at one of the proposed slots', [zoe], false],
    ["without the attendee's record, or a word on who is optional", [], undefined],
  ])("accepts an attendee's request %s", async (_case, people, isOptional) => {
    // The owner comes first in the record and keeps its fields; only the other participants get
    // the `isOptional` of the case.
    const [owner, ...others] = attendeeRequest('m1').meetingPersons ?? [];
    const meetingPersons = [owner, ...others.map((participant) => ({ ...participant, isOptional }))];
    const responses: Record<string, unknown> = {
      'meeting/query': { data: [{ ...attendeeRequest('m1'), meetingPersons }] },
      'businessmeeting/person/query': { data: people },
      'meeting/m1/accept'() {
        // The list loaded after the acceptance has to show the new status, so the reply to this
        // request also changes the reply to the next query.
        responses['meeting/query'] = { data: [{ ...attendeeRequest('m1'), status: 'Accepted' }] };
        return {};
      },
    };
    const sent = await open('partnermeetings', responses);
    await press('Accept');
    // Several slots are proposed, so none is chosen in advance and the form can't be sent yet.
    expect((await button('Validate')).disabled).toBe(true);
    // In the second case the person query returns nobody, so the name has to come from the
    // meeting's own participant.
    expect(textsOf('.attendee .name')).toContain('Zoé Lefèvre');
    await press(/14:00 - 14:30/);
    await press('Validate');
    await waitFor(() => expect(textsOf('[role=tab]')).toEqual(['Accepted (1)', 'All (1)']));
    // Both cases must send the same body: `isOptional` is an explicit false even where the records
    // leave it undefined.
    expect(sent('meeting/m1/accept')).toEqual([
      { ...slotAt('14'), location: 'Café', exhibitorAccounts: [{ id: 'a1', isOptional: false }] },
    ]);
    expect(textsOf('.partnermeeting .actions button')).toEqual(['Cancel']);
  });

  it('changes the team of a meeting, which needs a mandatory member', async () => {
    const sent = await open('partnermeetings', {
      'meeting/query': { data: [ownRequest('m1')] },
      'businessmeeting/m1': {},
    });
    await press('Update');
    await press(/^Optional team members/);
    // Member a1 is mandatory already, so the optional picker offers only a2.
    expect(textsOf('.pickerpanel .name')).toEqual(['Member a2']);
    await click(openPicker().getByRole('button', { name: 'Member a2' }));
    await press('Remove Member a1');
    // With a1 removed, the team consists of the optional a2 alone, which is not enough to send.
    expect((await button('Validate')).disabled).toBe(true);

    await press(/^Mandatory team members/);
    await click(openPicker().getByRole('button', { name: 'Member a1' }));
    await press('Validate');
    // Member a1 was added back last but is sent first, and the comparison depends on the order.
    const exhibitorAccounts = [
      { id: 'a1', isOptional: false },
      { id: 'a2', isOptional: true },
    ];
    await waitFor(() => expect(sent('businessmeeting/m1')).toEqual([{ exhibitorAccounts }]));
  });

  it('cancels only after a confirmation, reports a refusal, and keeps the list if the reload fails', async () => {
    const responses: Record<string, unknown> = {
      'meeting/query': { data: [ownRequest('m1')] },
      'meeting/m1/cancel': refusal(400),
    };
    const sent = await open('partnermeetings', responses);
    await press('Cancel');
    await press('No');
    // Once the dialog has gone, the answer "No" has been handled, so the absence of a request
    // means something.
    await waitFor(() => expect(document.querySelector('.confirmmodal')).toBeNull());
    expect(sent('meeting/m1/cancel')).toEqual([]);

    await press('Cancel');
    await press('Yes');
    await errorToast('Data not saved');
    // The first dialog must be gone before the next "Cancel" and "Yes", or the test could press a
    // button of the old one.
    await waitFor(() => expect(document.querySelector('.confirmmodal')).toBeNull());

    // Now the cancellation succeeds and only the reload after it fails.
    responses['meeting/m1/cancel'] = {};
    responses['meeting/query'] = refusal(500);
    await press('Cancel');
    await press('Yes');
    await errorToast('Cannot load data');
    // Two bodies, for the refused attempt and the successful one; the answer "No" sent none. The
    // meeting is still listed from the earlier load.
    expect([sent('meeting/m1/cancel'), textsOf('.partnermeeting .title')]).toEqual([
      [{}, {}],
      ['Business meeting : m1'],
    ]);
  });

  it('reminds an attendee of an own request only, after a pause, and gives no reason but for a refusal', async () => {
    const requested = (id: string, meetingCreationDate: string) =>
      ownRequest(id, { meetingCreationDate, meetingPersons: [attendee({ notes: 'Perhaps' })] });
    // One request is old enough for a reminder, one was created just now, and the third is as old
    // as the first but comes from the attendee.
    const data = [
      requested('old', '2020-01-01T10:00:00Z'),
      requested('new', new Date().toISOString()),
      { ...attendeeRequest('theirs'), meetingCreationDate: '2020-01-01T10:00:00Z' },
    ];
    await open('partnermeetings', { 'meeting/query': { data } });
    await screen.findByText(/theirs/);
    // The texts come in document order, and `:enabled` leaves out disabled buttons. "Send request
    // again" appears for "old" alone, and the note "Perhaps" is missing because these requests are
    // not declined.
    expect(textsOf('.partnermeeting :is(.title, .attendeeanswer, .actions button:enabled)')).toEqual([
      'Free meeting : theirs',
      'Accept',
      'Cancel',
      'Business meeting : old',
      'Update',
      'Send request again',
      'Cancel',
      'Business meeting : new',
      'Update',
      'Cancel',
    ]);
  });

  it('shows all meetings when the last one of the chosen status has left it', async () => {
    const responses: Record<string, unknown> = {
      'meeting/query': { data: [ownRequest('m1'), ownRequest('m2', { status: 'Declined' })] },
      'meeting/m1/cancel': {},
    };
    await open('partnermeetings', responses);
    await click(await screen.findByRole('tab', { name: 'Requested (1)' }));
    expect(textsOf('.partnermeeting')).toHaveLength(1);
    // With m1 gone no requested meeting remains, so the chosen tab has nothing to show and "All"
    // takes over.
    responses['meeting/query'] = { data: [ownRequest('m2', { status: 'Declined' })] };
    await press('Cancel');
    await press('Yes');
    await screen.findByRole('tab', { name: 'All (1)', selected: true });
    expect(textsOf('.partnermeeting')).toHaveLength(1);
  });

  it('shows a status that this version does not know', async () => {
    // The cast lets a status outside the type through. The tab then shows the status itself, the
    // fallback that `statusText` passes to `translate`.
    const status = 'Postponed' as MeetingStatus;
    await open('partnermeetings', { 'meeting/query': { data: [ownRequest('m1', { status })] } });
    await screen.findByRole('tab', { name: 'Postponed (1)' });
  });

  it('counts and pages what the search finds, and lets the server filter by team member', async () => {
    const declined = ownRequest('doors 3', {
      status: 'Declined',
      meetingPersons: [attendee({ notes: 'Too late' })],
    });
    const data = [ownRequest('doors 1'), ownRequest('beams'), ownRequest('doors 2'), declined];
    const sent = await open('partnermeetings', { 'meeting/query': { data } }, { pageSize: 2 });
    await fill(await screen.findByRole('searchbox'), 'DOORS');
    // The search ignores case and finds three of the four meetings; the tabs count these, not the
    // whole list.
    await waitFor(() => expect(textsOf('[role=tab]')).toEqual(['Requested (2)', 'Declined (1)', 'All (3)']));
    await click('.pager .next');
    // With two meetings a page, the second page holds only "doors 3". It is declined, so it shows
    // its reason and no action button.
    expect(textsOf('.partnermeeting .attendeeanswer p, .partnermeeting .actions button')).toEqual([
      'Too late',
    ]);

    await press('Filter by team member');
    await click(await openPicker().findByRole('button', { name: 'Member a2' }));
    // The page before showed a single meeting, so two titles tell that the list has moved on from
    // it.
    await waitFor(() => expect(textsOf('.partnermeeting .title')).toHaveLength(2));
    await press('Remove Member a2');
    // One query for the first load, one with the filter and one after its removal. The text search
    // adds none, as it works on the loaded meetings.
    await waitFor(() =>
      expect(sent('meeting/query').map(({ filters }) => filters)).toEqual([
        undefined,
        { meetingPersons: { $any: { exhibitorAccountId: { $in: ['a2'] } } } },
        undefined,
      ]),
    );
  });

  it('reports a failed download', async () => {
    await open('partnermeetings', { 'meeting/query': { data: [] } });
    await click('.header-actions button');
    await errorToast('Cannot load data');
  });

  it('offers to retry a failed first load', async () => {
    const responses: Record<string, unknown> = { 'meeting/query': refusal(500) };
    await open('partnermeetings', responses);
    const retry = await button('Retry');
    // Set before the click, so that the retry gets an empty list instead of the refusal.
    responses['meeting/query'] = { data: [] };
    await click(retry);
    await screen.findByText('No meetings');
  });
});

describe('the attendees grid', () => {
  it('sends a request, keeps it after a failure and a slip of the finger, and then shows it as pending', async () => {
    const responses: Record<string, unknown> = { businessmeeting: refusal(500) };
    const sent = await open('partnerbusinessmeetings', responses);
    await press('Meet');
    await fill(await screen.findByRole('textbox', { name: 'Description' }), 'Hello');
    await press('Validate');
    await errorToast('check your connection');
    // The description has been changed, so closing asks for confirmation, and "No" keeps the form
    // with its text for the second attempt.
    await press('Close');
    await press('No');

    // The server returns only the selected fields, which do not include `isOptional`.
    const meetingPersons = [{ personId: zoe.id }];
    // The record has no title, so the comparison of titles in `findRequested` can't take it for
    // the result of the first attempt.
    responses['businessmeeting/query'] = { data: [{ id: 'm1', status: 'Requested', meetingPersons }] };
    responses.businessmeeting = {};
    await press('Validate');
    await waitFor(() => expect(textsOf('td.send')).toEqual(['(Requested : 1)Send request again']));
    // The characters `&` and `<` of the title are sent as they are, without escaping.
    const request = {
      title: 'Meeting Acme/R&D <b>Lab</b>',
      description: 'Hello',
      personId: zoe.id,
      exhibitorAccounts: [{ id: 'a1', isOptional: false }],
    };
    // The second attempt repeats the first body, so nothing typed was lost.
    expect(sent('businessmeeting')).toEqual([request, request]);
  });

  it('without invitations left, still sends a pending request again', async () => {
    const sent = await open('partnerbusinessmeetings', {
      'businessmeeting/status': { available: 0, quota: 5 },
      'businessmeeting/person/query': { data: [zoe, { id: 'p2' }] },
      'businessmeeting/query': { data: [ownRequest('m1', { meetingCreationDate: '2020-01-01T10:00:00Z' })] },
      'businessmeeting/m1/send-request-again': {},
    });
    await screen.findByText('Your business meeting quota is exceeded (5 max)');
    // `button` needs a single match, so only p2 has "Meet"; the attendee with the pending request
    // gets "Send request again" instead.
    expect(await button('Meet')).toMatchObject({ disabled: true, title: expect.stringContaining('5 max') });
    await press('Send request again');
    await press('Yes');
    await waitFor(() =>
      expect(renderToast).toHaveBeenCalledWith(expect.stringContaining('A new request'), 'success'),
    );
    expect(sent('businessmeeting/m1/send-request-again')).toEqual([{}]);
  });

  it('returns to the first page for a search, once the typing pauses', async () => {
    const properties = { filters: { textsearch: ['lastname'] } };
    const sent = await open('partnerbusinessmeetings', { 'businessmeeting/person/count': 45 }, properties);
    await screen.findByText('45');
    // Moves to page index 1; the click on the selected page number then loads that same page
    // again.
    await click('.pager .next');
    await click('.pager .selected');
    await fill(screen.getByRole('searchbox'), 'le');
    const filters = { lastname: { $contains: 'le' } };
    // The count is asked for once at the start and once for the search; changing pages doesn't
    // repeat it. The first body is empty because JSON drops undefined fields.
    await waitFor(() => expect(sent('businessmeeting/person/count')).toEqual([{}, { filters }]));
    const pages = sent('businessmeeting/person/query').map((query) => [query.page.index, query.filters]);
    // The first load, the next page, the same page again, and then index 0 with the filter:
    // staying on index 1 could miss the few rows a search finds.
    expect(pages).toEqual([
      [0, undefined],
      [1, undefined],
      [1, undefined],
      [0, filters],
    ]);
  });

  it('keeps the chosen slots when the booking fails', async () => {
    const slots = [slotAt('14')];
    // Taken in order, one per request: two reads, the failed booking, two more reads, the
    // successful booking. An additional or missing request shifts all later replies.
    const replies = [slots, slots, new Response(null, { status: 500 }), slots, slots, {}];
    const sent = await open('partnerbusinessmeetings', {
      'businessmeeting/timeslots': () => replies.shift(),
    });
    await press('0 selected time-slots on 2');
    await press(/^2:00 PM/);
    await press('Validate');
    await errorToast('check your connection');
    await press('Validate');
    await waitFor(() => expect(document.querySelector('.timeslotpicker')).toBeNull());
    // Reads have no body and are filtered out. Both bookings carry the same slot, although it was
    // picked only once.
    expect(sent('businessmeeting/timeslots').filter(Boolean)).toMatchObject([slots, slots]);
  });

  it('stays on its page when the next one fails to load', async () => {
    const responses: Record<string, unknown> = { 'businessmeeting/person/count': 45 };
    await open('partnerbusinessmeetings', responses);
    await screen.findByText('45');
    // Changed only after the first page has loaded, so that the failure hits the next one.
    responses['businessmeeting/person/query'] = refusal(500);
    await click('.pager .next');
    await errorToast('Cannot load data');
    expect(textsOf('.pager .selected')).toEqual(['1']);
  });

  it('asks again for its rows and for the fields of its filters', async () => {
    const failed = { 'businessmeeting/person/query': refusal(500), 'fieldstemplate/person': refusal(500) };
    const responses: Record<string, unknown> = { ...failed };
    const sent = await open('partnerbusinessmeetings', responses);
    // Deleting the entries brings back the default rows. The filter fields have no default, so
    // their request simply gets no data.
    for (const operation of Object.keys(failed)) delete responses[operation];
    await press('Retry');
    await button('Meet');
    // One press of "Retry" repeats both requests: the fields were asked for at the start and once
    // more.
    expect(sent('fieldstemplate/person')).toHaveLength(2);
  });

  it('tells an account that has no access', async () => {
    // A 403 gets a message of its own, unlike the 500 of the test above, which offers a retry.
    await open('partnerbusinessmeetings', { 'businessmeeting/person/query': refusal(403) });
    await screen.findByText("You don't have access to this feature.");
  });
});
