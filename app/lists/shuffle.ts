/** FNV-1a, with a final mix so that ids that only differ in their last character still scatter. */
function hash(text: string): number {
  let value = 0x811c9dc5;
  for (let index = 0; index < text.length; index++)
    value = Math.imul(value ^ text.charCodeAt(index), 0x01000193);
  return Math.imul(value ^ (value >>> 15), 0x85ebca6b);
}

/** A random order that only depends on the seed, so that items stay in place when a list is selected again. */
export function shuffle<T extends { id?: unknown }>(records: readonly T[], seed: number): T[] {
  return records
    .map((record) => ({ record, rank: hash(`${seed}:${record.id}`) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ record }) => record);
}
