import type { ContentConfig } from '../stepDocuments.ts';

export interface CloudWord {
  /** Stays the same from one result to the next. */
  key: string;
  text: string;
  count: number;
}

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** `x` and `y` are the word's centre, relative to the cloud's. Its text may have several lines. */
export interface PlacedWord extends CloudWord, Box {
  fontSize: number;
  degrees: number;
}

/** More would be too small to read from the hall. */
const maxWords = 80;
const minSpiralStep = 9;
/** In characters. A sentence in one line would shrink the whole cloud. */
const lineLength = 18;

const scales = new Map([
  ['sqrt', Math.sqrt],
  ['log', Math.log],
]);

/** A number from 0 to 1 that depends on the text alone, so that a word keeps its angle and its colour. */
export function hashOf(text: string): number {
  let hash = 7;
  for (let index = 0; index < text.length; index++)
    hash = Math.imul(hash ^ text.charCodeAt(index), 2654435761);
  return (hash >>> 0) / 2 ** 32;
}

/** Without the line breaks that people type or paste. Each would stand the word upright across the others. */
export const inOneLine = (text: string): string => text.trim().replace(/\s+/g, ' ');

/** Breaks a text between words, into lines of about the same length. */
function linesOf(text: string): string[] {
  if (text.length <= lineLength) return [text];
  const lines: string[][] = Array.from({ length: Math.ceil(text.length / lineLength) }, () => []);
  let end = 0;
  for (const word of text.split(' ')) {
    const middle = end + word.length / 2;
    lines[Math.floor((middle / text.length) * lines.length)]?.push(word);
    end += word.length + 1;
  }
  return lines.filter((words) => words.length).map((words) => words.join(' '));
}

const overlap = (a: Box, b: Box) =>
  Math.abs(a.x - b.x) * 2 < a.width + b.width && Math.abs(a.y - b.y) * 2 < a.height + b.height;

/** Moves the box outwards along a spiral until it touches no other. */
function moveToFreePlace(box: Box, placed: Box[], aspectRatio: number, startAngle: number): void {
  // This runs for each word at each state, so a larger word takes larger steps.
  const spiralStep = Math.max(minSpiralStep, Math.min(box.width, box.height) / 3);
  let obstacle: Box | undefined;
  for (let angle = 0; ; ) {
    const distance = (angle * spiralStep) / (2 * Math.PI);
    box.x = Math.cos(startAngle + angle) * distance * aspectRatio;
    box.y = Math.sin(startAngle + angle) * distance;
    // The last obstacle is most often still in the way.
    if (!obstacle || !overlap(box, obstacle)) obstacle = placed.find((other) => overlap(box, other));
    if (!obstacle) return;
    angle += Math.min(0.5, spiralStep / distance);
  }
}

/**
 * Places the most frequent words first, from the centre outwards, and returns the size that they cover.
 * `measure` gives a text's width at a font size of 1.
 */
export function layOutCloud(
  words: CloudWord[],
  config: ContentConfig | null | undefined,
  aspectRatio: number,
  measure: (text: string) => number,
): { words: PlacedWord[]; width: number; height: number } {
  const minSize = Number(config?.minFontSize) || 30;
  const maxSize = Number(config?.maxFontSize) || 120;
  const maxDegrees = Number(config?.maxRotateBy) || 0;
  const scale = scales.get(config?.scale?.trim().toLowerCase() ?? '') ?? ((count: number) => count);

  const shown = words
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count)
    .slice(0, maxWords);
  const [most, least] = [scale(shown[0]?.count ?? 1), scale(shown.at(-1)?.count ?? 1)];
  const placed: PlacedWord[] = [];
  for (const word of shown) {
    // Equal counts take the middle size, unless a word is alone.
    const rank = most > least ? (scale(word.count) - least) / (most - least) : 1 / Math.min(shown.length, 2);
    const lines = linesOf(inOneLine(word.text));
    // Several lines stand out by their height already, and the others need the room.
    const fontSize = minSize + (rank * (maxSize - minSize)) / Math.sqrt(lines.length);
    const degrees = (hashOf(word.key) * 2 - 1) * maxDegrees;
    const [cos, sin] = [Math.cos, Math.sin].map((of) => Math.abs(of((degrees * Math.PI) / 180))) as [
      number,
      number,
    ];
    const length = (Math.max(...lines.map(measure)) + 0.3) * fontSize;
    const thickness = (lines.length + 0.1) * fontSize;
    const box = { x: 0, y: 0, width: length * cos + thickness * sin, height: length * sin + thickness * cos };
    moveToFreePlace(box, placed, aspectRatio, hashOf(word.key) * 2 * Math.PI);
    // Written out, because objects made by spreading are several times slower to read in the spiral's loop.
    const { x, y, width, height } = box;
    placed.push({
      key: word.key,
      text: lines.join('\n'),
      count: word.count,
      x,
      y,
      width,
      height,
      fontSize,
      degrees,
    });
  }

  const span = (centre: 'x' | 'y', size: 'width' | 'height') => {
    const start = Math.min(0, ...placed.map((word) => word[centre] - word[size] / 2));
    const end = Math.max(0, ...placed.map((word) => word[centre] + word[size] / 2));
    return { length: end - start, middle: (start + end) / 2 };
  };
  const [across, down] = [span('x', 'width'), span('y', 'height')];
  return {
    words: placed.map((word) => ({ ...word, x: word.x - across.middle, y: word.y - down.middle })),
    width: across.length,
    height: down.length,
  };
}
