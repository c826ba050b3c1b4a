/**
 * Icons that the first page always loads, because menus and names composed at run time need them at once: class name
 * (without "velmar-") to lucide icon; "+" fills it. A feature's icons belong in featureIcons.ts.
 */
export const startupIcons: Record<string, string> = {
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
  'down-arrow': 'chevron-down',
  email: 'mail',
  exhibitor: 'store',
  group: 'users',
  heart: 'heart',
  'heart.checked': '+heart',
  help: 'circle-question-mark',
  hourglass: 'hourglass',
  human: '+user-round',
  listitems: 'list',
  menu: 'menu',
  monitor: 'monitor',
  networking: 'handshake',
  placeholder: 'map-pin',
  search: 'search',
  settings: 'settings',
  star: '+star',
  'star-outline': 'star',
  sync: 'refresh-cw',
  time: 'clock',
  user: 'user-round',
  'user-badge': 'id-card-lanyard',
  visibility: 'eye',
  warning: 'triangle-alert',
  web: 'globe',
};

/**
 * Two strokes that cross: one from 4,4 to 20,20, the other from 20,4 to 4,20, as a second pair of
 * numbers after "M" draws a line. Two names below share this text, so iconCss gets the same data
 * URL for both and writes one rule with two selectors. Like the other brand icons it is only the
 * inside of a picture: iconCss adds the svg element with its view box, line width and colour, so
 * none of these belong here. A "+" has no meaning in these values either, as brand icons are never
 * filled from outside.
 */
const crossedLetter = '<path d="M4 4l16 16M20 4 4 20"/>';
/**
 * A square from 3 to 21 with corners of radius 5, a circle around the centre that reaches from 8
 * to 16, and a dot at 17,7. The dot is a line of length 0.01: the round line ends that iconCss
 * sets make it a spot about 2 wide. With lines of 2, the square's outer edge lies at 2 and 22,
 * inside the view box of 24. Both spellings of the name below use this constant, so a change to
 * the drawing reaches both, and they stay together in one CSS rule.
 */
const roundedCamera =
  '<rect x="3" y="3" width="18" height="18" rx="5"/><circle cx="12" cy="12" r="4"/><path d="M17 7v.01"/>';

/** Brand icons, which lucide lacks, in its style: a 24 × 24 view box with strokes of 2. The first page loads them. */
export const brandIcons: Record<string, string> = {
  'facebook-logo': '<path d="M17 3h-2.5A4.5 4.5 0 0 0 10 7.500V21M6.500 12.500H16"/>',
  'twitter-logo': crossedLetter,
  'twitter-letter-logo': crossedLetter,
  'linkedin-big-logo': '<path d="M5 10v10M5 5v.01M10.500 20V10M10.500 15a4.500 4.500 0 0 1 9 0v5"/>',
  'instagram-logo': roundedCamera,
  // Stored templates hold this spelling too.
  'instragram-logo': roundedCamera,
  youtube: '<rect x="2" y="5" width="20" height="14" rx="4"/><path d="m10 9 5 3-5 3z" fill="#000"/>',
  'github-logo': '<path d="m8 7-5 5 5 5M16 7l5 5-5 5M13.500 5l-3 14"/>',
  'velmar-logo': '<path d="M3 5l6.500 14L16 5M12.500 12.500 15.500 19 21 7"/>',
};

/** The lucide icons that organisers' templates may use, under their lucide names. */
export const templateIcons = `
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
  heart-pulse history home hospital hotel house ice-cream-cone id-card image images inbox infinity info key keyboard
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
