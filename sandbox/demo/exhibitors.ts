/*
 * Produces the requested number of exhibitors, first from the written table and then from
 * generated rows. Both kinds of row pass through the same mapping, which derives ids, logo file,
 * web address and mail from the name, and the stand from the position. Names must therefore be
 * unique.
 */
import type { Entity } from '../model.ts';
import { activities, type ExhibitorRow, exhibitorsTable, nameHeads, nameTails } from './exhibitorsTable.ts';
import type { Media, Picture } from './media.ts';
import { logo, markNames } from './pictures/logos.ts';
import { guid, randomFor } from './random.ts';
import type { Bag } from './text.ts';
import { themes } from './themes.ts';

export interface Exhibitor extends Entity {
  name: string;
  tagline: Bag;
  description: Bag;
  logo: Picture;
  level: string;
  activity: string[];
  stand: string;
  website: string;
  eventThemes: { id: string }[];
  sessions: { id: string }[];
}

/** A generated company; it reuses the texts of a company in the table with the same trade. */
function invented(index: number): ExhibitorRow {
  const random = randomFor(`exhibitor:${index}`);
  const model = random.pick(exhibitorsTable);
  // Twelve heads and twenty tails give 240 names. Index 13 is "Maison Verdier-Bas"; index 240
  // starts round 1 and becomes "Atelier Solane 2", which keeps names unique.
  const round = Math.floor(index / (nameHeads.length * nameTails.length));
  const name = `${nameHeads[index % nameHeads.length]} ${nameTails[Math.floor(index / nameHeads.length) % nameTails.length]}`;
  return {
    ...model,
    name: round ? `${name} ${round + 1}` : name,
    level: 'exhibitor',
    mark: random.pick(markNames),
    theme: random.pick(themes).key,
    activity: random.pick(Object.keys(activities)),
  };
}

/** Aisles A, B, C ... of ten stands each, then AA, AB ... */
function standOf(index: number): string {
  const aisle = Math.floor(index / 10);
  const letter = (value: number) => String.fromCharCode(65 + (value % 26));
  // Index 37 is in aisle 3 and gives "D8"; index 260 is in aisle 26 and gives "AA1".
  return `${aisle < 26 ? '' : letter(Math.floor(aisle / 26) - 1)}${letter(aisle)}${(index % 10) + 1}`;
}

/**
 * NFD splits "É" into a letter and an accent, and the accent is then stripped: "Rivoire Énergies"
 * becomes "rivoire-energies". Spaces are joined last, so the gap left by "&" makes one hyphen.
 */
const slugOf = (name: string) =>
  name
    .normalize('NFD')
    .replace(/[^\w\s-]/g, '')
    .trim()
    .toLowerCase()
    .replace(/\s+/g, '-');

export function exhibitors(count: number, media: Media): Exhibitor[] {
  return Array.from({ length: count }, (_, index) => {
    // Past the end of the table, generated rows count from 0 again.
    const row = exhibitorsTable[index] ?? invented(index - exhibitorsTable.length);
    const slug = slugOf(row.name);
    return {
      id: guid(`exhibitor:${row.name}`),
      name: row.name,
      tagline: row.tagline,
      description: row.description,
      logo: media.add(`logos/${slug}.svg`, () => logo(row.name, row.mark, index)),
      level: row.level,
      activity: [row.activity],
      stand: standOf(index),
      standnumber: standOf(index),
      website: `https://${slug}.example`,
      mail: `contact@${slug}.example`,
      eventThemes: [{ id: guid(`eventtheme:${row.theme}`) }],
      sessions: [],
      badgeQuotaInfos: [{ id: guid(`badges:${row.name}`), kind: 'exhibitor', quota: 6, used: 2 }],
    };
  });
}
