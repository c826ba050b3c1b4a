/*
 * Runs the cloud's layout with a simple measure of half an em per character, so that sizes, places
 * and line breaks can be checked without a browser.
 */
import { expect, test } from 'vitest';
import type { ContentConfig } from '../stepDocuments.ts';
import { layOutCloud } from './cloudLayout.ts';

const layOut = (counts: number[], config?: ContentConfig) =>
  layOutCloud(
    counts.map((count, index) => ({ key: `k${index}`, text: 'w'.repeat(2 + (index % 11)), count })),
    config,
    1.5,
    (text) => text.length / 2,
  );

// By count, 4 lies at (4 - 1) / (9 - 1) = 0.375 between the sizes, which gives 30 + 0.375 * 90 =
// 63.75. By root it lies halfway from 1 to 3, which gives 30.
test.each<[ContentConfig, number[]]>([
  [{ minFontSize: '', scale: 'constructor' }, [120, 63.75, 30]],
  [{ minFontSize: '10', maxFontSize: '50', scale: 'Sqrt' }, [50, 30, 10]],
])('sizes the words that have votes by %o', (config, sizes) => {
  expect(layOut([1, 9, 0, 4], config).words.map(({ fontSize }) => fontSize)).toEqual(sizes);
});

test('keeps the most frequent of 5,000 words, apart from each other and inside the cloud', () => {
  const { words, width, height } = layOut(
    Array.from({ length: 5000 }, (_none, index) => index),
    { maxRotateBy: '45' },
  );
  expect(words.map(({ count }) => count)).toEqual(Array.from({ length: 80 }, (_none, index) => 4999 - index));
  for (const a of words) {
    expect(Math.abs(a.x) * 2 + a.width).toBeLessThan(width + 0.01);
    expect(Math.abs(a.y) * 2 + a.height).toBeLessThan(height + 0.01);
    const touched = words.filter(
      (b) => Math.abs(a.x - b.x) * 2 < a.width + b.width && Math.abs(a.y - b.y) * 2 < a.height + b.height,
    );
    // A word overlaps itself, so a free one finds itself and no other.
    expect(touched).toEqual([a]);
  }
});

// The last text has 42 characters, so it gets ceil(42 / 18) = 3 lines. The middle of "and" is at
// 17.5, and 17.5 / 42 * 3 = 1.25 puts it on the second.
test.each([
  ['', ['']],
  ['\n slow\r\n\tboats \n', ['slow boats']],
  ['Rindfleischetikettierung', ['Rindfleischetikettierung']],
  ['a place to swim and to picnic with friends', ['a place to swim', 'and to picnic', 'with friends']],
])('breaks "%s" between words', (text, lines) => {
  const { words } = layOutCloud([{ key: 'k', text, count: 1 }], undefined, 1.5, ({ length }) => length / 2);
  expect(words[0]?.text.split('\n')).toEqual(lines);
});
