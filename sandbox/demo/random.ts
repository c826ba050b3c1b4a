/** Seeded randomness: the same seed, such as "session:12", always gives the same values. */

const SEED = 'rive-neuve';

/** Four 32-bit words that depend on every character of the text. */
function hash(text: string): [number, number, number, number] {
  let a = 1779033703;
  let b = 3144134277;
  let c = 1013904242;
  let d = 2773480762;
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    a = b ^ Math.imul(a ^ code, 597399067);
    b = c ^ Math.imul(b ^ code, 2869860233);
    c = d ^ Math.imul(c ^ code, 951274213);
    d = a ^ Math.imul(d ^ code, 2716044179);
  }
  a = Math.imul(c ^ (a >>> 18), 597399067);
  b = Math.imul(d ^ (b >>> 22), 2869860233);
  c = Math.imul(a ^ (c >>> 17), 951274213);
  d = Math.imul(b ^ (d >>> 19), 2716044179);
  const all = a ^ b ^ c ^ d;
  return [all >>> 0, (b ^ all) >>> 0, (c ^ all) >>> 0, (d ^ all) >>> 0];
}

const hex = (word: number) => word.toString(16).padStart(8, '0');

/** A lower-case GUID that only depends on the name. */
export function guid(name: string): string {
  const [a, b, c, d] = hash(`${SEED}/${name}`);
  const second = hex(b);
  const third = hex(c);
  return `${hex(a)}-${second.slice(0, 4)}-4${second.slice(5)}-a${third.slice(1, 4)}-${third.slice(4)}${hex(d)}`;
}

export interface Random {
  /** From 0 up to, not including, 1. */
  (): number;
  /** A whole number from min to max, both included. */
  int(min: number, max: number): number;
  pick<T>(items: readonly T[]): T;
  /** Several different items, in the order of the list. */
  some<T>(items: readonly T[], count: number): T[];
  chance(probability: number): boolean;
}

export function randomFor(name: string): Random {
  let state = hash(`${SEED}#${name}`)[0];
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
  const int = (min: number, max: number) => min + Math.floor(next() * (max - min + 1));
  return Object.assign(next, {
    int,
    pick: <T>(items: readonly T[]) => items[int(0, items.length - 1)] as T,
    some: <T>(items: readonly T[], count: number) => {
      const chosen = new Set<number>();
      while (chosen.size < Math.min(count, items.length)) chosen.add(int(0, items.length - 1));
      return items.filter((_, index) => chosen.has(index));
    },
    chance: (probability: number) => next() < probability,
  });
}
