/*
 * Measures the longest main-thread task of each step that a user takes through the discussions.
 * `run` fills the sandbox before the page opens, then `measureSteps` walks through the list, the
 * thread on the chat page and the same thread in a modal. Each step is traced by `longestTask` and
 * driven by the helpers of `stepsOn`. The order matters, because a step starts on the screen that
 * the previous one left.
 */
import { type Browser, chromium, type Page } from 'playwright-core';
import { describe } from 'vitest';
import { camille, ines } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { phone, signIn, waitForApp } from '../e2e/browser.ts';
import { findChromium } from '../tools/setup.mjs';
import { benchOnce, buildApp } from './browserBench.ts';

/** A user with many threads, one of them very long, reads and writes on a phone. No frame may exceed 50 ms. */

const buildFolder = buildApp('discussions');
/** The demo's thread between Camille and Inès. */
const longThread = guid('thread:0');
/** Time for transitions and deferred renders to end, in milliseconds. */
const settleTime = 800;

const eventOf = (sandbox: Sandbox) => sandbox.platform.events[0]!;

function putMessage(
  sandbox: Sandbox,
  discussionThreadId: string,
  personId: string,
  text: string,
  age: number,
) {
  // `age` is in milliseconds before now; 0 gives a message sent at this moment.
  const date = new Date(Date.now() - age).toISOString();
  const dates = { messageDate: date, userMessageDate: date };
  eventOf(sandbox).put('discussionmessage', { discussionThreadId, personId, text, ...dates });
}

function addDiscussions(sandbox: Sandbox, threadCount: number, messageCount: number): void {
  // Leaves out both people of the long thread, so that Camille gets no thread with herself and no
  // second one with Inès.
  const people = eventOf(sandbox)
    .all('person')
    .filter(({ id }) => id !== camille && id !== ines);
  for (let index = 0; index < threadCount; index += 1) {
    // Starts again from the first person when there are more threads than people, so a person can
    // have several threads.
    const { id } = people[index % people.length]!;
    const thread = eventOf(sandbox).put('discussionthread', { participants: [{ id: camille }, { id }] });
    // One thread per 400 seconds into the past: the first message is 400 seconds old, and the
    // 2,000th 800,000 seconds, about nine days.
    putMessage(sandbox, thread.id, id, `Bonjour ${index}`, (index + 1) * 400_000);
  }
  // Counts down, so that messages are stored from old to new. With 5,000 of them the first is 50
  // seconds old and the last 10 ms, so each is newer than any message of the threads above. Odd
  // numbers are by Camille, even ones by Inès.
  for (let left = messageCount; left > 0; left -= 1) {
    putMessage(
      sandbox,
      longThread,
      left % 2 ? camille : ines,
      `Un message de taille ordinaire, ${left}`,
      left * 10,
    );
  }
}

interface TraceEvent {
  name: string;
  tid: number;
  /** Durations in microseconds: on the clock, and of CPU. */
  dur?: number;
  tdur?: number;
  /**
   * On the events that name a thread, this holds the thread's name.
   */
  args?: { name?: string };
}

/** The longest task of the page's thread during a step. Other programs don't inflate its CPU time much. */
async function longestTask(browser: Browser, page: Page, step: () => Promise<unknown>) {
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline'] });
  await step();
  // Still inside the trace, so that work which the step defers counts too.
  await page.waitForTimeout(settleTime);
  const events: TraceEvent[] = JSON.parse(String(await browser.stopTracing())).traceEvents;
  // The trace covers many threads. Those named as a renderer's main thread give the ids by which
  // the tasks are then filtered.
  const threads = new Set(events.filter(({ args }) => args?.name === 'CrRendererMain').map(({ tid }) => tid));
  const tasks = events.filter(({ name, tid }) => name === 'RunTask' && threads.has(tid));
  // Converts microseconds to rounded milliseconds: 48,600 becomes 49. The longest by clock and the
  // longest by CPU can be two different tasks.
  const longest = (key: 'dur' | 'tdur') =>
    Math.round(Math.max(...tasks.map((task) => task[key] ?? 0)) / 1000);
  return `${longest('dur')} ms (${longest('tdur')} ms of CPU)`;
}

/** Playwright's own actions and text searches would run in the measured thread. */
function stepsOn(page: Page, sandbox: Sandbox) {
  // Clicks the first match that contains the text; an empty text fits any element. Without a match
  // it does nothing and reports no error, so callers first wait for what they click.
  const click = (selector: string, text = '') =>
    page.evaluate(
      ([all, wanted]) =>
        [...document.querySelectorAll<HTMLElement>(all)]
          .find(({ textContent }) => textContent?.includes(wanted))
          ?.click(),
      [selector, text] as const,
    );
  // Looks every 100 ms instead of at each frame, to add little work to the thread being measured.
  const shown = (selector: string, text = '') =>
    page.waitForFunction(
      ([all, wanted]) =>
        [...document.querySelectorAll(all)].some(({ textContent }) => textContent?.includes(wanted)),
      [selector, text] as const,
      { polling: 100 },
    );
  const scroll = (selector: string, top: number) =>
    page.evaluate(
      async ([scroller, distance]) => {
        // Moves once per frame for 60 frames: a `top` of 300 asks for 18,000 pixels down, and -60
        // for 3,600 up. The instant behaviour keeps smooth scrolling from spreading a move over
        // later frames.
        for (let frame = 0; frame < 60; frame += 1) {
          document.querySelector(scroller)!.scrollBy({ top: distance, behavior: 'instant' });
          await new Promise(requestAnimationFrame);
        }
      },
      [selector, top] as const,
    );
  const receive = (text: string) => {
    // Stored before the notification goes out, so that a page which fetches on hearing it finds
    // the message.
    putMessage(sandbox, longThread, ines, text, 0);
    sandbox.hub.send(`${eventOf(sandbox).detail.id}/${camille}`, 'usernotification');
    return shown('.received', text);
  };
  return { click, shown, scroll, receive };
}

async function measureSteps(browser: Browser, page: Page, sandbox: Sandbox): Promise<string[]> {
  const { click, shown, scroll, receive } = stepsOn(page, sandbox);
  const lines: string[] = [];
  const measure = async (name: string, step: () => Promise<unknown>) =>
    lines.push(`${name}: ${await longestTask(browser, page, step)}`);
  // Navigation isn't measured. It waits for the content, a quiet network and the settling time, so
  // that leftovers of the page load don't count towards the next step.
  const goTo = async (path: string, selector: string, text?: string) => {
    await page.goto(`${sandbox.url}/en/${path}`);
    await waitForApp(page);
    await shown(selector, text);
    await page.waitForLoadState('networkidle');
    await page.waitForTimeout(settleTime);
  };
  // The view's name goes into the texts, so that waiting for the message in the modal can't end
  // early on the one received on the chat page.
  async function measureThread(view: string, open: () => Promise<unknown>) {
    await measure(`${view}, open the thread`, () => open().then(() => shown('.currentthread .message')));
    await measure(`${view}, scroll it`, () => scroll('.currentthread-messages', -60));
    // Filled in outside `measure`, which keeps Playwright's typing out of the trace.
    await page.locator('.sendmessage textarea').fill(`Un message, ${view}`);
    await measure(`${view}, send`, () => click('.btnsend').then(() => page.waitForResponse(/front\/send/)));
    await measure(`${view}, receive`, () => receive(`Un message neuf, ${view}`));
  }

  // Among the generated messages, only those of the long thread contain this text; the other
  // threads say "Bonjour".
  await goTo('chat', '.discussion', 'Un message');
  // Leaves the list and waits until it is gone from the document, so that going back has to render
  // it again.
  await click('.mobile-footer a[href*=partners]');
  await page.locator('.discussions').waitFor({ state: 'detached' });
  await measure('open the list', () => page.goBack().then(() => shown('.discussion')));
  await measure('scroll it down', () => scroll('.discussions-items', 300));
  await measure('scroll it up', () => scroll('.discussions-items', -300));
  await measureThread('chat page', () => click('.discussion button', 'Un message'));
  // The profile of Inès opens the same long thread, now in a modal.
  await goTo(`attendee/${ines}`, 'button', 'Message');
  await measureThread('modal', () => click('button', 'Message'));
  return lines;
}

async function run(threadCount: number, messageCount: number): Promise<void> {
  const sandbox = await startSandbox({ pages: 'built', buildFolder });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    addDiscussions(sandbox, threadCount, messageCount);
    const page = await browser.newPage({ viewport: phone, locale: 'en-GB' });
    await page.goto(`${sandbox.url}/en`);
    await waitForApp(page);
    await signIn(page, 'Camille');
    const lines = await measureSteps(browser, page, sandbox);
    console.log(
      [`Longest task with ${threadCount} threads and ${messageCount} messages`, ...lines].join('\n  '),
    );
  } finally {
    await browser.close();
    await sandbox.close();
  }
}

describe('discussions on a phone', () => {
  benchOnce('2,000 threads, one of 5,000 messages', () => run(2000, 5000));
  benchOnce('yardstick: 40 threads, one of 100 messages', () => run(40, 100));
});
