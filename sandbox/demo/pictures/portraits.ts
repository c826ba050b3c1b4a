/** Flat SVG portraits, combined at random from a few parts. */
import type { Random } from '../random.ts';

/**
 * A new cut needs a drawing in cuts and, to turn up at random, a place in femaleCuts or maleCuts.
 * The scarf is in neither list, so it takes a face written by hand.
 */
export type HairCut =
  | 'crop'
  | 'parted'
  | 'quiff'
  | 'curls'
  | 'afro'
  | 'bald'
  | 'receding'
  | 'bob'
  | 'fringe'
  | 'long'
  | 'waves'
  | 'bun'
  | 'pony'
  | 'pixie'
  | 'locs'
  | 'scarf';

export interface Face {
  cut: HairCut;
  /** 0 is the lightest, 5 the darkest. */
  skin: number;
  hair: 'black' | 'brown' | 'chestnut' | 'copper' | 'blond' | 'grey' | 'white';
  glasses?: 'round' | 'square';
  beard?: 'full' | 'stubble' | 'moustache';
  earrings?: boolean;
}

/**
 * Indexed by Face.skin. The shade is for what lies behind or on the face: neck, ears and nose.
 */
const skins = [
  { face: '#f6d3bd', shade: '#e9b89c' },
  { face: '#eebd98', shade: '#dba179' },
  { face: '#d99f73', shade: '#c1855a' },
  { face: '#b97b50', shade: '#9f6540' },
  { face: '#8f5a3b', shade: '#78492e' },
  { face: '#6b4230', shade: '#573425' },
];

const hairs: Record<Face['hair'], string> = {
  black: '#22202a',
  brown: '#46302a',
  chestnut: '#7a4a31',
  copper: '#b5562f',
  blond: '#d9a95b',
  grey: '#8f949e',
  white: '#d9dadd',
};

const backgrounds = ['#dfe4fb', '#fbe3d6', '#d9ece4', '#f8ebc8', '#eadff0', '#d8eaf3', '#f6dcdd', '#e6e8dc'];
const clothes = [
  '#2440d0',
  '#1d2433',
  '#d9573f',
  '#2f7d6b',
  '#e0a234',
  '#6f5aa8',
  '#f4f1ea',
  '#35618f',
  '#8c3b4a',
];

/**
 * Two layers, as long hair has to fall behind the neck and shoulders while the fringe covers the
 * forehead.
 */
interface Hair {
  back?: string;
  front: string;
}

/**
 * An open outline over the head, from (66, 88) to (134, 88). The crop continues it with relative
 * curves along the hairline back to the start, so closing it here or moving its end would distort
 * that cut.
 */
const cap = 'M66 88C62 52 80 38 101 38s38 13 33 50';

/**
 * Coordinates belong to the canvas of 200 by 200 that portrait() fills, with the face centred on x
 * = 100 and the eyes at y = 91.
 */
const cuts: Record<HairCut, (colour: string) => Hair> = {
  crop: (c) => ({ front: `<path fill="${c}" d="${cap}c-2-10-5-18-10-22-14 4-34 4-47 0-6 5-9 12-11 22Z"/>` }),
  parted: (c) => ({
    front: `<path fill="${c}" d="M65 90C58 50 82 34 104 36c24 2 36 20 31 54-3-12-7-20-15-25-12 0-25-3-33-9-3 8-15 12-18 20-2 5-2 9-4 14Z"/>`,
  }),
  quiff: (c) => ({
    front: `<path fill="${c}" d="M67 88C62 66 66 50 78 44c4-12 26-18 42-10 16 7 19 28 14 54-2-11-5-18-10-23-16 2-32 0-44-5-7 6-11 16-13 28Z"/>`,
  }),
  curls: (c) => ({
    front: `<g fill="${c}"><circle cx="72" cy="68" r="12"/><circle cx="79" cy="52" r="13"/><circle cx="94" cy="43" r="14"/><circle cx="111" cy="44" r="14"/><circle cx="124" cy="54" r="13"/><circle cx="130" cy="69" r="11"/><circle cx="101" cy="54" r="14"/><circle cx="86" cy="58" r="9"/><circle cx="116" cy="58" r="9"/></g>`,
  }),
  afro: (c) => ({
    back: `<circle cx="100" cy="74" r="49" fill="${c}"/>`,
    front: `<path fill="${c}" d="M67 84c0-30 16-40 33-40s33 10 33 40c-4-14-12-20-33-20s-29 6-33 20Z"/>`,
  }),
  // An empty string is falsy, so portrait() filters this layer out.
  bald: () => ({ front: '' }),
  receding: (c) => ({
    front: `<path fill="${c}" d="M67 92c-6-22-1-38 11-46-5 9-6 22-7 32-1 6-3 9-4 14Zm66 0c6-22 1-38-11-46 5 9 6 22 7 32 1 6 3 9 4 14Z"/>`,
  }),
  bob: (c) => ({
    back: `<path fill="${c}" d="M58 122C50 60 66 34 100 34s50 26 42 88c-8 6-76 6-84 0Z"/>`,
    front: `<path fill="${c}" d="M66 92C62 56 78 38 101 38c24 0 38 18 33 54-3-14-9-22-22-28-13 8-28 9-38 10-4 4-6 10-8 18Z"/>`,
  }),
  fringe: (c) => ({
    back: `<path fill="${c}" d="M56 134C50 62 64 34 100 34s50 28 44 100c-10 7-78 7-88 0Z"/>`,
    front: `<path fill="${c}" d="M65 90C60 52 78 38 100 38s40 14 35 52c-2-6-4-10-6-14-18 4-40 4-58 0-3 4-5 8-6 14Z"/>`,
  }),
  long: (c) => ({
    back: `<path fill="${c}" d="M52 176c2-30 2-52 4-84C58 52 72 34 100 34s42 18 44 58c2 32 2 54 4 84-14 8-82 8-96 0Z"/>`,
    front: `<path fill="${c}" d="M66 100C60 58 76 38 100 38s40 20 34 62c-4-20-14-34-32-42-16 10-32 20-36 42Z"/>`,
  }),
  waves: (c) => ({
    back: `<path fill="${c}" d="M54 150c-8-10 2-18-2-30s6-16 4-30C56 54 72 34 100 34s44 20 44 56c-2 14 8 18 4 30s6 20-2 30c-16 10-76 10-92 0Z"/>`,
    front: `<path fill="${c}" d="M66 96c-6-34 8-58 36-58 26 0 38 22 32 58-4-16-8-26-20-36-12 12-30 12-40 16-4 6-6 12-8 20Z"/>`,
  }),
  bun: (c) => ({
    back: `<circle cx="100" cy="28" r="17" fill="${c}"/>`,
    front: `<path fill="${c}" d="M66 90C62 54 78 38 100 38s38 16 34 52c-4-16-14-28-34-28s-30 12-34 28Z"/>`,
  }),
  pony: (c) => ({
    back: `<path fill="${c}" d="M122 50c26-6 40 14 36 40-2 18-4 34-14 44 0-20-6-40-22-54Z"/>`,
    front: `<path fill="${c}" d="M66 92C60 54 78 38 101 38c24 0 38 16 33 52-6-14-16-22-30-28-10 8-26 12-32 16-3 4-5 8-6 14Z"/>`,
  }),
  pixie: (c) => ({
    front: `<path fill="${c}" d="M64 98C56 54 78 34 104 36c24 2 36 22 31 58-3-8-5-14-9-18-14 2-28-4-36-14-4 10-12 14-17 18-4 4-6 10-9 18Z"/>`,
  }),
  locs: (c) => ({
    back: `<g stroke="${c}" stroke-width="11" stroke-linecap="round" fill="none"><path d="M66 62c-10 20-8 50-10 78"/><path d="M76 54c-12 26-8 64-8 92"/><path d="M134 62c10 20 8 50 10 78"/><path d="M124 54c12 26 8 64 8 92"/></g>`,
    front: `<path fill="${c}" d="M64 92C58 52 78 36 100 36s42 16 36 56c-4-14-10-22-18-28-10 4-26 4-36 0-8 6-14 14-18 28Z"/>`,
  }),
  // The colour is that of a cloth here, not of hair. The even-odd rule turns the inner outline of
  // the front into a hole through which the face shows.
  scarf: (c) => ({
    back: `<path fill="${c}" d="M56 168c-6-30-4-50 0-82C60 48 76 32 100 32s40 16 44 54c4 32 6 52 0 82-18 12-70 12-88 0Z"/>`,
    front: `<path fill="${c}" fill-rule="evenodd" d="M58 96c0-42 16-62 42-62s42 20 42 62c0 30-18 46-42 46s-42-16-42-46Zm13-4c0 24 12 40 29 40s29-16 29-40c0-20-12-34-29-34s-29 14-29 34Z"/>`,
  }),
};

/**
 * The round lenses are centred on the eyes, 86 and 114 across and 91 down; move them together with
 * the eyes in portrait().
 */
const glassesOf = {
  round:
    '<g fill="none" stroke="#22202a" stroke-width="2.6"><circle cx="86" cy="91" r="10"/><circle cx="114" cy="91" r="10"/><path d="M96 90q4-3 8 0M76 89l-8-3M124 89l8-3"/></g>',
  square:
    '<g fill="none" stroke="#22202a" stroke-width="2.8"><rect x="75" y="82" width="21" height="17" rx="4"/><rect x="104" y="82" width="21" height="17" rx="4"/><path d="M96 89h8M75 88l-7-2M125 88l7-2"/></g>',
};

/**
 * Stubble is nearly the shape of the full beard at 22% opacity, so that skin shows through.
 */
const beardOf = (colour: string) => ({
  full: `<path fill="${colour}" d="M68 94c2 30 12 44 32 44s30-14 32-44c-4 10-10 14-16 13-8-4-24-4-32 0-6 1-12-3-16-13Z"/>`,
  stubble: `<path fill="${colour}" opacity=".22" d="M68 94c2 30 12 42 32 42s30-12 32-42c-4 10-10 13-16 12-8-4-24-4-32 0-6 1-12-2-16-12Z"/>`,
  moustache: `<path fill="${colour}" d="M84 110c4-6 12-7 16-4 4-3 12-2 16 4-6 3-12 3-16 0-4 3-10 3-16 0Z"/>`,
});

const mouths = [
  (lips: string) =>
    `<path d="M90 115q10 8 20 0" fill="none" stroke="${lips}" stroke-width="2.8" stroke-linecap="round"/>`,
  () => '<path d="M89 113h22q-2 10-11 10t-11-10Z" fill="#fff"/>',
  (lips: string) =>
    `<path d="M92 116q9 5 17-2" fill="none" stroke="${lips}" stroke-width="2.8" stroke-linecap="round"/>`,
];

/**
 * The skin colour fills the open neck of the first and third; the other two do without it.
 */
const collars = [
  (c: string, skin: string) =>
    `<path fill="${c}" d="M28 202c2-34 26-48 58-52l14 10 14-10c32 4 56 18 58 52Z"/><path fill="${skin}" d="M86 149l14 13 14-13v-6H86Z"/>`,
  (c: string) => `<path fill="${c}" d="M28 202c2-34 28-50 58-54 8 10 20 10 28 0 30 4 56 20 58 54Z"/>`,
  (c: string, skin: string) =>
    `<path fill="#f4f1ea" d="M70 152l30 50 30-50-16-6H86Z"/><path fill="${skin}" d="M86 146h28l-14 20Z"/><path fill="${c}" d="M28 202c2-34 26-48 56-54l16 54Zm144 0c-2-34-26-48-56-54l-16 54Z"/>`,
  (c: string) =>
    `<path fill="${c}" d="M28 202c2-34 28-50 56-54v-6c10 6 22 6 32 0v6c28 4 54 20 56 54Z"/><path d="M84 144c10 8 22 8 32 0" stroke="#000" stroke-opacity=".15" stroke-width="3" fill="none"/>`,
];

/**
 * The draws come in a fixed order: background, cloth, scarf, collar, mouth. Adding one before the
 * end changes what the later ones yield for the same random source.
 */
export function portrait(face: Face, random: Random): string {
  // A skin outside 0 to 5 falls back to the second lightest.
  const skin = skins[face.skin] ?? skins[1]!;
  const hairColour = hairs[face.hair];
  const background = random.pick(backgrounds);
  const cloth = random.pick(clothes);
  // Drawn even if no scarf is worn, so that the cut doesn't shift the draws after it. It leaves
  // out the colour of the clothes, from which it must stand out, and the darkest one.
  const scarf = random.pick(clothes.filter((colour) => colour !== cloth && colour !== '#1d2433'));
  const hair = cuts[face.cut](face.cut === 'scarf' ? scarf : hairColour);
  // Brows in white or blond would hardly show on the skin, so these get a fixed brown.
  const brow = face.hair === 'white' || face.hair === 'blond' ? '#8a6a45' : hairColour;
  // Painted from back to front: the hair's back layer goes under neck and clothes, the beard under
  // the mouth, and the front hair over ears and brows. Entries that are false, undefined or empty
  // drop out at the join. The moustache skips the mouth draw, which is the last one, so nothing
  // after it shifts.
  const parts = [
    `<rect width="200" height="200" fill="${background}"/>`,
    hair.back,
    `<path fill="${skin.shade}" d="M86 116h28v36q-14 14-28 0Z"/>`,
    random.pick(collars)(cloth, skin.shade),
    face.cut !== 'scarf' &&
      `<circle cx="67" cy="94" r="7" fill="${skin.shade}"/><circle cx="133" cy="94" r="7" fill="${skin.shade}"/>`,
    `<path fill="${skin.face}" d="M68 84c0-26 14-40 32-40s32 14 32 40v8c0 26-14 42-32 42S68 118 68 92Z"/>`,
    face.beard && beardOf(hairColour)[face.beard],
    `<g fill="#22202a"><circle cx="86" cy="91" r="3.4"/><circle cx="114" cy="91" r="3.4"/></g>`,
    `<g fill="none" stroke="${brow}" stroke-width="3" stroke-linecap="round"><path d="M79 80q7-5 13-1M108 79q6-4 13 1"/></g>`,
    `<path d="M100 92q-5 10 1 11" fill="none" stroke="${skin.shade}" stroke-width="3" stroke-linecap="round"/>`,
    face.beard === 'moustache' ? '' : random.pick(mouths)(face.skin > 3 ? '#3b1a1c' : '#8d3f37'),
    hair.front,
    face.glasses && glassesOf[face.glasses],
    face.earrings &&
      '<g fill="#e0a234"><circle cx="67" cy="104" r="3.6"/><circle cx="133" cy="104" r="3.6"/></g>',
  ];
  // Shows 16 to 184 across and 5 to 173 down, so the shoulders, which reach down to 202, run off
  // the lower edge instead of ending in view.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="16 5 168 168">${parts.filter(Boolean).join('')}</svg>`;
}

const femaleCuts: HairCut[] = ['bob', 'fringe', 'long', 'waves', 'bun', 'pony', 'pixie', 'curls', 'afro'];
const maleCuts: HairCut[] = ['crop', 'parted', 'quiff', 'curls', 'bald', 'receding', 'locs'];

export function randomFace(random: Random, feminine: boolean): Face {
  const cut = random.pick(feminine ? femaleCuts : maleCuts);
  const skin = cut === 'afro' || cut === 'locs' ? random.int(3, 5) : random.int(0, 4);
  // Repeats are weights: black is twice as likely as brown on the darker skins, and brown leads
  // with two in seven on the others.
  const hair = random.pick(
    skin > 2
      ? (['black', 'black', 'brown'] as const)
      : (['black', 'brown', 'brown', 'chestnut', 'copper', 'blond', 'grey'] as const),
  );
  // Beards go to 45% of the men, so about 15% for each of the three kinds. The gender is tested
  // first, so women use up no draw for a beard, nor men for earrings.
  return {
    cut,
    skin,
    hair,
    glasses: random.chance(0.25) ? random.pick(['round', 'square'] as const) : undefined,
    beard:
      !feminine && random.chance(0.45) ? random.pick(['full', 'stubble', 'moustache'] as const) : undefined,
    earrings: feminine && random.chance(0.3),
  };
}
