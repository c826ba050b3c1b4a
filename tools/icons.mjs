/**
 * `node tools/icons.mjs`: writes the icon classes "velmar-<name>" of assets/ from the pictures of lucide-static.
 *
 * An icon is a mask, so that it takes the colour of the text around it. The icons that the app itself draws are in
 * icons.css, which the first page loads. Organisers' templates name icons too: the rest is in templateIcons.css,
 * which follows when the app is idle.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root, runTool } from './setup.mjs';

/** The app's own names, each with its picture; "+" fills it. */
const appIcons = {
  accessibility: 'accessibility',
  add: 'plus',
  'arrow-down': 'arrow-down',
  'arrow-up': 'arrow-up',
  bell: 'bell',
  'box-blank': 'square',
  'box-checked': 'square-check-big',
  calendar: 'calendar-days',
  cancel: 'x',
  chat: 'messages-square',
  checked: 'check',
  'chevron-down': 'chevron-down',
  'chevron-left': 'chevron-left',
  'chevron-right': 'chevron-right',
  'chevron-up': 'chevron-up',
  'chevronsmall-down': 'chevron-down',
  'chevronsmall-left': 'chevron-left',
  'chevronsmall-right': 'chevron-right',
  'chevronsmall-up': 'chevron-up',
  clock: 'clock',
  'close-button': 'x',
  'delete-thin': 'x',
  'dialog-cancel': 'x',
  doc: 'file-text',
  'down-arrow': 'chevron-down',
  email: 'mail',
  exhibitor: 'store',
  export: 'download',
  file: 'file',
  group: 'users',
  heart: 'heart',
  help: 'circle-question-mark',
  hourglass: 'hourglass',
  human: '+user-round',
  import: 'upload',
  jpg: 'image',
  listitems: 'list',
  mailattachment: 'paperclip',
  menu: 'menu',
  monitor: 'monitor',
  networking: 'handshake',
  'pause-button': '+pause',
  pdf: 'file-text',
  pencil: 'pencil',
  placeholder: 'map-pin',
  'player-play': '+play',
  'player-stop': '+square',
  png: 'image',
  ppt: 'presentation',
  'purchasestep-1': 'ticket',
  'purchasestep-2': 'users',
  'purchasestep-3': 'clipboard-list',
  'purchasestep-4': 'credit-card',
  'purchasestep-5': 'circle-check-big',
  reply: 'reply',
  search: 'search',
  send: 'send',
  settings: 'settings',
  star: '+star',
  'star-outline': 'star',
  sync: 'refresh-cw',
  time: 'clock',
  trash: 'trash-2',
  user: 'user-round',
  'user-badge': 'id-card-lanyard',
  visibility: 'eye',
  warning: 'triangle-alert',
  web: 'globe',
  xls: 'file-spreadsheet',
};

/** Signs that the picture set leaves out, in its manner: a square of 24, lines of 2. */
const signs = {
  'facebook-logo': '<path d="M17 3h-2.5A4.5 4.5 0 0 0 10 7.500V21M6.500 12.500H16"/>',
  'twitter-logo': '<path d="M4 4l16 16M20 4 4 20"/>',
  'linkedin-big-logo': '<path d="M5 10v10M5 5v.01M10.500 20V10M10.500 15a4.500 4.500 0 0 1 9 0v5"/>',
  'instagram-logo':
    '<rect x="3" y="3" width="18" height="18" rx="5"/><circle cx="12" cy="12" r="4"/><path d="M17 7v.01"/>',
  youtube: '<rect x="2" y="5" width="20" height="14" rx="4"/><path d="m10 9 5 3-5 3z" fill="#000"/>',
  'github-logo': '<path d="m8 7-5 5 5 5M16 7l5 5-5 5M13.500 5l-3 14"/>',
  'velmar-logo': '<path d="M3 5l6.500 14L16 5M12.500 12.500 15.500 19 21 7"/>',
};

/** What people need for events, under the pictures' own names. */
const templateIcons = `
  activity alarm-clock ambulance anchor archive armchair arrow-left arrow-right arrow-up-right at-sign atom award
  baby badge badge-check badge-euro badge-info badge-percent ban banknote bath battery-charging bed beer bike
  binoculars bird blocks bluetooth bone book book-open bookmark bot box brain briefcase brush bug building building-2
  bus cable-car cake calculator calendar-check calendar-clock calendar-days calendar-heart calendar-plus camera car castle cat
  chart-bar chart-line chart-no-axes-column chart-pie check check-check chef-hat church cigarette-off circle-alert circle-check circle-parking
  circle-play circle-user clapperboard clipboard-check cloud cloud-rain cloud-sun coffee cog coins compass
  concierge-bell contact cookie copy cpu credit-card croissant crown cup-soda database diamond dices dna dog door-open droplets
  drum dumbbell ear earth euro eye eye-off factory ferris-wheel fingerprint-pattern fish flag flame flask-conical
  flower folder folder-open footprints forklift fuel gamepad-2 gavel gem ghost gift glass-water glasses globe-lock
  graduation-cap guitar hammer hand-heart hand-helping handshake hard-hat hash headphones headset heart-handshake
  heart-pulse history hospital hotel house ice-cream-cone id-card image images inbox infinity info key keyboard
  lamp landmark languages laptop laptop-minimal layers layout-grid leaf library life-buoy lightbulb link list list-checks
  locate lock lock-open log-in log-out luggage mail mail-open map map-pin map-pin-house martini medal megaphone message-circle
  message-square mic microscope milestone moon mountain mouse-pointer-click move music navigation network newspaper
  notebook-pen nut octagon-alert package palette panels-top-left parking-meter party-popper pen pen-tool percent
  person-standing phone phone-call piano piggy-bank pill pin pizza plane presentation plane-landing plane-takeoff plug plus podcast
  popcorn printer projector puzzle qr-code quote radio rainbow receipt recycle ribbon rocket route rss ruler sailboat
  salad sandwich satellite save scale scan scan-line school scissors scroll-text server share share-2 shield
  shield-check ship shirt shopping-bag shopping-cart signpost smartphone smile snowflake sofa soup sparkles speaker
  speech sprout square-arrow-out-up-right stethoscope sticky-note stamp store sun sunrise sunset swords syringe tablet
  tag tags target telescope tent test-tube theater thermometer thumbs-up ticket ticket-check timer toilet tractor
  traffic-cone train-front tram-front tree-deciduous tree-pine trending-up trophy truck tv umbrella university users
  user-check user-plus utensils video volleyball volume-2 vote wallet wand-sparkles watch waves wheat wifi wind wine
  wrench x zap
`
  .trim()
  .split(/\s+/);

/**
 * The pictures are read from the installed package, so the packages must be in place before this
 * script runs.
 */
const pictures = join(root, 'node_modules', 'lucide-static', 'icons');

/**
 * Splits the optional "+" from the file name: '+user-round' reads user-round.svg and gives the
 * fill '#000', while 'x' reads x.svg and gives 'none'. A name without a picture makes the read
 * throw, which ends the script.
 */
function draw(picture) {
  const [, isFilled, name] = /^(\+?)(.*)$/.exec(picture);
  const svg = readFileSync(join(pictures, `${name}.svg`), 'utf8');
  // Looks for the end of the opening tag only from `<svg` on, so that a ">" in a comment before it
  // is passed over. What remains is the content without its svg element, as toUrl adds its own.
  const shapes = svg.slice(svg.indexOf('>', svg.indexOf('<svg')) + 1, svg.lastIndexOf('</svg>'));
  return { shapes, fill: isFilled ? '#000' : 'none' };
}

/**
 * Puts every picture into the same svg element, so that lucide's shapes and the signs above get
 * the same lines. The signs come without a fill and take 'none'. Equal shapes with an equal fill
 * give equal text, which toRules needs to find names that share a picture.
 */
function toUrl({ shapes, fill = 'none' }) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="${fill}" stroke="#000" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>`;
  // The order matters: line breaks and indents first become single spaces, so that the next step
  // finds every gap between tags as "> <". Thus `<path d="M5 12h14" />`, a line break and `<path`
  // end up as `<path d='M5 12h14'/><path`. Double quotes have to go, because the URL itself stands
  // in double quotes.
  const small = svg
    .replaceAll('currentColor', '#000')
    .replace(/\s+/g, ' ')
    .replace(/> </g, '><')
    .replace(/ ?\/>/g, '/>')
    .replaceAll('"', "'");
  // Only the characters that would break the URL are escaped, which keeps it shorter than encoding
  // everything. An unescaped "#" would start a fragment and cut the picture off, so '#000' becomes
  // '%23000'; "%" is escaped because it starts an escape itself.
  return `url("data:image/svg+xml,${small.replace(/[<>#%]/g, encodeURIComponent)}")`;
}

/** One rule per picture, however many names it has. */
function toRules(icons) {
  // Keyed by the URL, with the selectors as values. 'cancel', 'close-button', 'delete-thin' and
  // 'dialog-cancel' all draw 'x', so they end in one rule with four selectors. A Map keeps the
  // order of insertion, so the same lists give the same file on each run.
  const names = new Map();
  for (const [name, url] of Object.entries(icons))
    names.set(url, [...(names.get(url) ?? []), `.velmar-${name}`]);
  return [...names].map(([url, selectors]) => `${selectors.join(',')}{--icon:${url}}`).join('\n');
}

/**
 * Takes pairs of class name and picture name, and gives an object from class name to URL.
 */
const drawn = (names) => Object.fromEntries(names.map(([name, picture]) => [name, toUrl(draw(picture))]));
/**
 * The key 'heart.checked' becomes the selector `.velmar-heart.checked`, which matches an element
 * with both classes. With two classes it outranks `.velmar-heart`, so the filled heart wins
 * wherever the two rules stand.
 */
const own = {
  ...drawn(Object.entries(appIcons)),
  ...Object.fromEntries(Object.entries(signs).map(([name, shapes]) => [name, toUrl({ shapes })])),
  'heart.checked': toUrl(draw('+heart')),
};
/**
 * A name that the app has already is left out. Both sheets would otherwise define the same class
 * with equal weight, and the one that loads later would replace the app's picture. Only names are
 * compared: 'store' is here although 'exhibitor' draws the same picture in the other sheet.
 */
const general = drawn(templateIcons.filter((name) => !(name in own)).map((name) => [name, name]));

/**
 * The "!" marks a comment that CSS minifiers keep by convention, so the licence notice stays in
 * the built sheets.
 */
const notice = '/*! Made by tools/icons.mjs. Pictures: lucide, ISC licence. */';
// All pictures are drawn by now, so a missing one has stopped the script before either file is
// touched.
for (const [file, icons] of [
  ['icons.css', own],
  ['templateIcons.css', general],
]) {
  // The log below counts class names, not rules, of which there are fewer where names share a
  // picture.
  writeFileSync(join(root, 'assets', file), `${notice}\n${toRules(icons)}\n`);
  console.log(`assets/${file}: ${Object.keys(icons).length} icons`);
}
// Runs after the loop, as it rewrites both finished files in place: toRules puts each rule on one
// line, and the formatter lays them out.
runTool('biome', ['format', '--write', '--log-level=warn', 'assets/icons.css', 'assets/templateIcons.css']);
