// @vitest-environment jsdom
import '../module.eventmessages.teaser.ts';
import '../module.eventmessageswall.ts';
import { screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { advanceTimers, click, textsOf } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';

afterEach(() => {
  // The size getters are replaced on `Element.prototype`, which all tests here share, so they must
  // be restored along with the clock.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const message = (number: number) => ({ id: `m${number}`, text: `Text ${number}`, status: 'Published' });

/** A wall of 1,000 by 330 pixels with messages of 100: three fit in a column. */
function startClock() {
  // The clock must be replaced before a bloc renders, or the timers it starts would be real ones.
  vi.useFakeTimers();
  // jsdom does no layout and reports 0 for these sizes, so a column would have no height to fill.
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(1000);
  // A `function` and not an arrow, because `this` is the element being measured: 100 for an item,
  // 330 for anything else. Three items with two gaps of 10 take 320.
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockImplementation(function (this: Element) {
    return this.classList.contains('messagewallitem') ? 100 : 330;
  });
}

/** React only renders between two `act` calls, so time passes in steps. */
async function run(seconds: number, step = 5) {
  // The time is rounded up to whole steps: `run(1)` would pass five seconds, which is why short
  // waits give a step of 1.
  for (let passed = 0; passed < seconds; passed += step) await advanceTimers(step * 1000);
}

// The first wall shows 12 because it has four columns by default, with three messages in each.
it.each([
  ['eventmessageswall', '.messagewallitem', 12],
  ['eventmessageswallmaple', '.eventmessage-item', 4],
])('%s holds no more after eight hours of new messages than after ten minutes', async (type, item, shown) => {
  startClock();
  let newest = 100;
  // Every request brings one new message and drops the oldest of the hundred, so the ids keep
  // changing for as long as the test runs.
  const api = () => {
    newest += 1;
    return Array.from({ length: 100 }, (_, index) => message(newest - index));
  };
  // One poll and one move of the window per minute. Each move renders an item, which is what takes the time.
  const properties = { displayMode: 'wall', refreshInterval: 60_000, cycledelay: 60_000 };
  await renderBloc(type, { api, properties });
  const measureAfter = async (seconds: number) => {
    await run(seconds, 60);
    // Two short steps after the long ones give React the chance to finish what the last minute has
    // set off before anything is counted.
    await run(2, 1);
    const count = (selector: string) => document.querySelectorAll(selector).length;
    return { items: count(item), elements: count('*'), timers: vi.getTimerCount() };
  };
  const early = await measureAfter(600);
  expect(early.items).toBe(shown);
  // Equal counts of elements and timers show that neither piles up with the hundreds of messages
  // that have passed.
  expect(await measureAfter(8 * 3600 - 600)).toEqual(early);
  // Eight hours hold about 480 polls. Without this check, a wall that had stopped polling would
  // pass as well.
  expect(newest).toBeGreaterThan(100 + 470);
});

it.each([
  ['eventmessageswall', '.messagewallitem'],
  ['eventmessageswallmaple', '.eventmessage-item'],
])(
  '%s offers a retry after a failure, waits without a loader, and shows the first message',
  async (type, item) => {
    startClock();
    // `api` reads this variable at each request, so a new value takes effect with the next poll or
    // retry.
    let response: unknown = new Response(null, { status: 500 });
    // The two blocs read different names for the poll delay, so both are set. 10,000 is the
    // shortest that `readWallSettings` accepts.
    const properties = {
      displayMode: 'wall',
      refreshInterval: 10_000,
      refreshdelay: 10_000,
      cycledelay: 1000,
    };
    await renderBloc(type, { api: () => response, properties });
    await run(1, 1);
    response = [];
    await click(screen.getByRole('button', { name: 'Retry' }));
    await run(4, 1);
    expect(document.querySelector('.loader, .errorstate')).toBeNull();
    response = [message(1)];
    await run(15);
    expect(textsOf(item)).toEqual(['Text 1']);
  },
);

it('keeps a still wall while newer messages wait for moderation, without those that are refused', async () => {
  startClock();
  const statuses = (status: string, ...numbers: number[]) =>
    numbers.map((number) => ({ ...message(number), status }));
  let response = statuses('Published', 3, 2, 1);
  await renderBloc('eventmessageswallmaple', {
    api: () => response,
    properties: { displayMode: 'grid', nbmessage: 3, refreshInterval: 10_000 },
  });
  await run(1, 1);
  // Three messages make a request of 3 + 10 = 13. Twelve waiting ones and one more fill that page,
  // so the absence of 2 and 1 doesn't withdraw them.
  const waiting = Array.from({ length: 12 }, (_, index) => 20 - index);
  response = [...statuses('Waiting', ...waiting), ...statuses('Refused', 3)];
  await run(10);
  expect(textsOf('.eventmessage-item')).toEqual(['Text 2', 'Text 1']);
  response = [...statuses('Waiting', ...waiting), ...statuses('Published', 4)];
  await run(10);
  expect(textsOf('.eventmessage-item')).toEqual(['Text 4', 'Text 2', 'Text 1']);
  // Three messages don't fill the page of 13, but here each one on screen is refused by name
  // anyway.
  response = statuses('Refused', 4, 2, 1);
  await run(10);
  expect(textsOf('.eventmessage-item')).toEqual([]);
});

it('keeps the wall through a failed poll, tops it with a new message and drops a withdrawn one', async () => {
  startClock();
  let response: unknown = [message(1), message(2), { ...message(3), status: 'Refused' }];
  await renderBloc('eventmessageswall', {
    api: () => response,
    properties: { nbcolumns: 1, refreshdelay: 10_000 },
  });
  await run(1, 1);
  response = new Response(null, { status: 500 });
  await run(10);
  expect(textsOf('.messagewallitem')).toEqual(['Text 2', 'Text 1']);

  // Two messages are fewer than the default page of 100, so the missing 1 is withdrawn.
  response = [message(4), message(2)];
  await run(15);
  // The top message comes last in the document: 4 is above 2, which therefore moves down by 100 +
  // 10 pixels.
  expect(textsOf('.messagewallitem')).toEqual(['Text 2', 'Text 4']);
  expect(document.querySelector<HTMLElement>('[data-itemid="m2"]')?.style.transform).toBe(
    'translateY(110px)',
  );
});
