/*
 * Times how fast a burst of votes reaches a live session's screens. Each run starts its own
 * sandbox and browser, opens a board and a wall, joins bare sockets as phones, and has each phone
 * vote once. The watchers start before the first vote and are read after the last, and a run fails
 * if the wall doesn't show exactly one vote per phone.
 */
import { once } from 'node:events';
import { setTimeout as delay } from 'node:timers/promises';
import { chromium, type Page } from 'playwright-core';
import { io, type Socket } from 'socket.io-client';
import { describe } from 'vitest';
import type { LiveSessionState } from '#modules/livesession/shared/liveRecords.ts';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { desktop, signIn, waitForApp } from '../e2e/browser.ts';
import { callLive } from '../e2e/live/liveCalls.ts';
import { findChromium } from '../tools/setup.mjs';
import { benchOnce, buildApp, startCpuClock } from './browserBench.ts';

/** A hall votes within five seconds, in front of a real second screen and a real board. */

const votingTime = 5000;
const buildFolder = buildApp('live');
const liveid = liveIds.opening;
const poll = openingSteps.travel;
const choices = poll.template?.items ?? [];

async function joinPhones(sandbox: Sandbox, count: number): Promise<Socket[]> {
  // `forceNew` gives each phone a connection of its own rather than a shared one. The join is
  // emitted before the connection is up; the client holds it back until then.
  const phones = Array.from({ length: count }, () =>
    io(`${sandbox.url}/companion`, { transports: ['websocket'], forceNew: true }).emit('joinlive', {
      eventid: 'rive-neuve',
      liveid,
    }),
  );
  // The listeners are attached in the same turn as the sockets are made, so no first state can be
  // missed. A phone that hears nothing for 30 seconds fails the run.
  await Promise.all(
    phones.map((phone) => once(phone as never, 'livesessionstate', { signal: AbortSignal.timeout(30_000) })),
  );
  return phones;
}

/** Resolves when the second screen shows that many votes, with the time and the gaps between its frames until then. */
const watchScreen = (wall: Page, votes: number) =>
  wall.evaluate(async (expected) => {
    const gaps: number[] = [];
    const deadline = Date.now() + 30_000;
    let shown = 0;
    // Ends at the expected count or after 30 seconds. A timeout still resolves, with the lower
    // count, and `vote` then throws.
    for (let last = await new Promise(requestAnimationFrame); shown < expected && Date.now() < deadline; ) {
      const now = await new Promise(requestAnimationFrame);
      gaps.push(now - last);
      last = now;
      // Each answer shows its own count, so the sum is the number of votes: 167, 167 and 166 make
      // 500.
      shown = [...document.querySelectorAll('.liveanswer-votes')].reduce(
        (sum, { textContent }) => sum + Number(textContent),
        0,
      );
    }
    // Wall-clock time, because it is compared with times taken in Node; `performance.now()` has
    // another origin in each process.
    return { shown, shownAt: Date.now(), gaps };
  }, votes);

async function vote(sandbox: Sandbox, wall: Page, phones: Socket[]): Promise<string> {
  const token = await sandbox.issueToken();
  let heardAt = 0;
  // The first phone also serves as the bare socket. `||=` keeps the first time at which the total
  // was complete, even if later states repeat it.
  phones[0]?.on('livesessionstate', ({ detail }: LiveSessionState) => {
    if (detail?.data?.total === phones.length) heardAt ||= Date.now();
  });
  // Drops the requests made while the pages opened, so that the count below covers the voting
  // alone.
  sandbox.requests.length = 0;
  const cpuTime = await startCpuClock(wall);
  // Not awaited here: the screen has to be watched while the votes come in.
  const screen = watchScreen(wall, phones.length);
  await Promise.all(
    phones.map(async (_phone, index) => {
      // Spreads the votes evenly: with 500 phones the first waits 10 ms, the next 20 ms and the
      // last 5000 ms; with 20 phones they are 250 ms apart.
      await delay((votingTime * (index + 1)) / phones.length);
      const selected = [choices[index % choices.length]?.id];
      await callLive(sandbox, liveid, `POST ${poll.id}/phone${index}/en`, { selected }, token);
    }),
  );
  // Taken when all calls have resolved. The wall may have shown the last vote before that, which
  // makes the difference negative.
  const lastVoteAt = Date.now();
  const { shown, shownAt, gaps } = await screen;
  if (shown !== phones.length) throw new Error(`${shown} votes are shown for ${phones.length} phones`);
  const boardRequests = sandbox.requests.filter(
    ({ method, url }) => method === 'GET' && url.includes(liveid),
  );
  return [
    `${shown} votes counted once`,
    `on the second screen ${shownAt - lastVoteAt} ms after the last (on a bare socket: ${heardAt - lastVoteAt} ms)`,
    `longest frame ${Math.round(Math.max(...gaps))} ms, ${gaps.filter((gap) => gap > 51).length} of ${gaps.length} over 50 ms`,
    `${await cpuTime()} ms of CPU for all frames`,
    `${boardRequests.length} requests by the board`,
  ].join('; ');
}

async function runHall(phoneCount: number): Promise<void> {
  const sandbox = await startSandbox({ pages: 'built', buildFolder });
  const browser = await chromium.launch({ executablePath: findChromium() });
  // Declared outside the `try` so that `finally` can close them; it stays empty if a page fails to
  // open first.
  let phones: Socket[] = [];
  const open = async (path: string, viewport: typeof desktop) => {
    const page = await browser.newPage({ viewport, locale: 'en-GB' });
    await page.goto(sandbox.url + path);
    await waitForApp(page);
    return page;
  };
  try {
    // The poll is reset and made current before the board and the wall load.
    await callLive(sandbox, liveid, 'POST reset');
    await callLive(sandbox, liveid, `POST setcurrent/${poll.id}`);
    const board = await open('/', desktop);
    await signIn(board, 'Inès');
    await board.goto(`${sandbox.url}/livesessionboard/${liveid}`);
    await board
      .getByText(poll.title ?? '')
      .first()
      .click();
    const wall = await open(`/livesessionwall/${liveid}?_chromeless=1`, { width: 1920, height: 1080 });
    // Voting must not start during the step's transition, whose frames would count among the gaps.
    await wall.locator('.livesession-stepholder:not([class*="transition"]) .liveanswers').waitFor();
    phones = await joinPhones(sandbox, phoneCount);
    console.log(await vote(sandbox, wall, phones));
  } finally {
    for (const phone of phones) phone.close();
    await browser.close();
    await sandbox.close();
  }
}

describe('a poll in a live session', () => {
  benchOnce('500 phones vote', () => runHall(500));
  benchOnce('yardstick: 20 phones vote', () => runHall(20));
});
