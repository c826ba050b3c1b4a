/*
 * Checks over HTTP how an exhibitor's staff deal with attendees: a request becomes a meeting that
 * staff can accept, and session leads are exported as a spreadsheet. One server serves both tests,
 * with camille as the attendee and noe as the staff member.
 */
import { readSheet } from 'read-excel-file/node';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { camille, noe } from '../demo/people.ts';
import { guid } from '../demo/random.ts';
import { type Sandbox, startSandbox } from '../server.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none' });
});
afterAll(() => sandbox.close());

/**
 * The id is computed from this text, so the text must match the exhibitor of the demo data
 * exactly.
 */
const exhibitorId = guid('exhibitor:Seconde Poutre');

const post = async (personId: string, api: string, path: string, body: object) =>
  fetch(`${sandbox.url}/api/${api}/${guid('event:rive-neuve')}/${path}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${await sandbox.issueToken(personId)}` },
    body: JSON.stringify(body),
  });

it('turns a request to an exhibitor into a meeting with its staff', async () => {
  const ask = (request: unknown) => post(camille, 'front', 'meeting/exhibitor', { exhibitorId, request });
  const request = { type: 'meetingrequest', payload: { location: 'A4' } };
  // Sent as an object instead of JSON text, the request can't be parsed and is refused.
  expect((await ask(request)).status).toBe(400);
  const meeting = await (await ask(JSON.stringify(request))).json();
  expect(meeting).toMatchObject({
    location: 'A4',
    meetingPersons: [
      { personId: camille, status: 'Requested' },
      { personId: noe, status: 'Requested' },
    ],
  });

  // requestMeeting lists the caller first and the staff member second, so index 1 is noe's entry,
  // the one with an exhibitor account.
  const exhibitorAccounts = [{ id: meeting.meetingPersons[1].exhibitorAccountId, isOptional: false }];
  const path = `partner/${exhibitorId}/meeting/${meeting.id}/accept`;
  expect(await (await post(noe, 'front', path, { exhibitorAccounts })).json()).toMatchObject({
    meetingPersons: [
      { personId: noe, status: 'Accepted' },
      { personId: camille, status: 'Accepted' },
    ],
  });
});

it("exports the leads of an exhibitor's sessions to its staff only", async () => {
  const download = (personId: string) =>
    post(personId, 'event', `partnerscans/${exhibitorId}/front/session/leads?offset=-60`, {
      ColumnLabels: { PersonFirstname: 'Prénom' },
    });
  // camille attends but is not on the staff.
  expect((await download(camille)).status).toBe(403);
  const [header, ...rows] = await readSheet(Buffer.from(await (await download(noe)).arrayBuffer()));
  // Only one column was given a label, and only that column is exported.
  expect(header).toEqual(['Prénom']);
  expect(rows).toContainEqual(['Camille']);
});
