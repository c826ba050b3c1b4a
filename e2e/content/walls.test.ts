/*
 * Fills the message walls with ordinary and awkward texts, then checks at several screen sizes
 * that each card shown is whole. `publish` writes to the sandbox's platform, and `cutOff` measures
 * the cards in the page and returns the start of each one that fails, so an empty list means
 * success.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startJourney } from '../browser.ts';

const journey = startJourney();

const screens = [
  { width: 1280, height: 720 },
  { width: 1920, height: 1080 },
  { width: 1024, height: 768 },
  { width: 1080, height: 1920 },
];

const usual =
  'The river that runs under our town should come back to light, with room to swim, to picnic and to rest';
const unusual = [
  'Donaudampfschifffahrtsgesellschaftskapitänskajüte'.repeat(3),
  `${usual}. `.repeat(12),
  'line\n'.repeat(40),
  'هل يمكن أن يعود النهر إلى النور؟ 🏊‍♀️🏊‍♀️🏊‍♀️ 川は町に戻るべきです。'.repeat(2),
];

/**
 * The number sets both the likes and the minute, so the highest is the newest and the most liked.
 * Number 60 rolls over to 09:00, and the slice leaves `2030-01-01T09:00:00`, without milliseconds
 * or zone.
 */
function publish(number: number, text = usual): void {
  const event = journey.sandbox.platform.event('rive-neuve')!;
  event.put('eventmessage', {
    id: `message${number}`,
    text: `#${number} ${text}`,
    status: 'Published',
    likes: 1000 + number,
    messageDate: new Date(Date.UTC(2030, 0, 1, 8, number)).toISOString().slice(0, 19),
  });
}

/** The messages that a hall can't read as a whole. */
const cutOff = (wall: Page): Promise<string[]> =>
  wall.evaluate(() => {
    const first = document.querySelector('.messageboard .wall, .messagewall');
    const cards = [
      ...(first?.querySelectorAll('.eventmessage-item, .messagewallitem.loaded > .eventmessage') ?? []),
    ]
      .filter((card) => !card.closest('.messagetransition-exit-active'))
      .map((card) => ({ card, box: card.getBoundingClientRect() }));
    // Past the bottom or right edge, or with more text than the card shows. One pixel is allowed
    // for rounding.
    const leaves = ({ card, box }: (typeof cards)[number]) =>
      box.bottom > innerHeight || box.right > innerWidth || card.scrollHeight > card.clientHeight + 1;
    const covers = ({ box: a }: (typeof cards)[number], { box: b }: (typeof cards)[number]) =>
      a.left < b.right && b.left < a.right && a.top < b.bottom - 1 && b.top < a.bottom - 1;
    // Without this, a wall with no cards would count as a success.
    return cards.length === 0
      ? ['There is no message.']
      : cards
          .filter((card) => leaves(card) || cards.some((other) => other !== card && covers(card, other)))
          .map(({ card }) => card.textContent?.slice(0, 40) ?? '');
  });

test.each([
  ['/messageswall', '.messagewallitem.loaded'],
  ['/content/most-liked', '.eventmessage-item'],
])('%s shows whole messages on every screen, the newest or most liked first', async (path, message) => {
  for (let number = 1; number <= 60; number++) publish(number);
  // The four unusual texts go to numbers 56 to 59, near the top of the wall, while 60 keeps the
  // usual text.
  for (const [index, text] of unusual.entries()) publish(56 + index, text);
  const wall = await journey.open(path, { viewport: screens[0]! });
  for (const screen of screens) {
    await wall.setViewportSize(screen);
    await wall.locator(message, { hasText: '#60' }).waitFor();
    // The message names the screen size that failed.
    await expect.poll(() => cutOff(wall), { message: JSON.stringify(screen) }).toEqual([]);
  }
});
