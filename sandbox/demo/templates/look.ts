/** The look: one strong colour on warm white, with brick red for the rare second accent. */
import type { Colours, Dress } from '../dress.ts';
import type { Config } from './parts.ts';

const red = '#b4472b';
const amber = '#f6c25b';
const ink = '#17181c';
const grey = '#5a5f6b';
const white = '#ffffff';
const paper = '#f7f5f0';
const line = '#e2dccf';

/**
 * Background and text colour are set together, so that a change of one brings the other to mind.
 */
const on = (backgroundColor: string, color: string) => ({ backgroundColor, color });

interface Tones {
  ground: string;
  text: string;
  quiet: string;
  accent: string;
  accent2: string;
  /** What stands on the accent colour. */
  onAccent: string;
  line: string;
  light: string;
  hover: string;
}

/**
 * Spells out a full bloc theme from a handful of tones. Two parts ignore the tones: cards are
 * white with ink text in every theme, and accent2Bg is red with white even where accent2 is amber.
 * The card therefore sets its own text colour, as the white text of a dark theme would vanish on
 * it.
 */
const theme = (tones: Tones): Config => {
  const { ground, text, quiet, accent, accent2, onAccent, light, hover } = tones;
  const border = { borderColor: tones.line };
  const button = { borderRadius: '999px', fontWeight: '700' };
  return {
    style: on(ground, text),
    colors: {
      bgColor: ground,
      defaultColor: text,
      accentColor: accent,
      accent2Color: accent2,
      lightColor: light,
    },
    accent: { color: accent },
    accent2: { color: accent2 },
    accentBg: on(accent, onAccent),
    accent2Bg: on(red, white),
    lightBg: on(light, text),
    extraLightBg: on(light, text),
    accentBorder: { borderColor: accent },
    border,
    lightBorder: border,
    pretitle: { fontSize: '.9375rem', fontWeight: '700', color: accent },
    title: { fontWeight: '900' },
    lightText: { color: quiet },
    card: { style: { ...on(white, ink), borderRadius: '14px' }, lightText: { color: grey } },
    links: { standard: { color: accent }, hover: { textDecoration: 'underline' }, active: {} },
    buttons: {
      standard: { ...on(accent, onAccent), ...button, border: 'none' },
      hover: on(hover, onAccent),
      active: {},
    },
    lightButtons: {
      standard: { ...on('transparent', accent), ...button, border: `1px solid ${accent}` },
      hover: on(accent, onAccent),
      active: {},
      checked: on(accent, onAccent),
    },
  };
};

/**
 * Turns an event's three colours into the four bloc themes. On light grounds the main colour is
 * the accent. On dark grounds white takes that role with the deep colour on top, because in
 * primarycolorbloc the main colour is already the ground and an accent of the same colour couldn't
 * be seen.
 */
const themesOf = ({ main, deep, pale }: Colours) => {
  const bright = { text: ink, quiet: grey, accent: main, accent2: red, onAccent: white, hover: deep, line };
  // Leaves out quiet and line, which differ between the two dark themes. Each adds its own below,
  // and theme doesn't compile without them.
  const dark = { text: white, accent: white, accent2: amber, onAccent: deep, hover: pale };
  return {
    whitebloc: theme({ ...bright, ground: white, light: pale }),
    lightgreybloc: theme({ ...bright, ground: paper, light: white }),
    primarycolorbloc: theme({ ...dark, ground: main, quiet: pale, line: pale, light: deep }),
    darkbloc: theme({ ...dark, ground: '#1d2433', quiet: '#c3c8d4', line: '#3c4557', light: '#2b3446' }),
  };
};

/**
 * Looked up by theme id in visualConfiguration, so a theme added to themesOf needs a name here as
 * well.
 */
const names = {
  whitebloc: 'white bloc',
  lightgreybloc: 'light grey bloc',
  primarycolorbloc: 'primary color bloc',
  darkbloc: 'dark bloc',
};

/**
 * The splash screen stands on the main colour and takes the white sign; the header and the event
 * logo use the ordinary one.
 */
export function visualConfiguration({ colours, sign, whiteSign }: Dress): Config {
  // Header and footer spread the white theme into new objects, which keeps their activeColor out
  // of the theme that the menu and the list of bloc themes also use.
  const themes = themesOf(colours);
  const { main } = colours;
  return {
    primaryColor: main,
    global: {
      mainColor: main,
      colorPalette: Object.entries({ Main: main, Brick: red, Ink: ink, Paper: paper }).map(
        ([name, colorCode]) => ({
          name,
          colorCode,
        }),
      ),
      eventLogo: sign.url,
      modalTheme: 'whitebloc',
      popoverTheme: 'whitebloc',
      notifPanelTheme: 'whitebloc',
      statusbar: 'default',
      allowBackBtn: false,
      preferredLanguage: null,
      appTheme: 'riveneuve',
      backgroundColor: paper,
      backgroundImage: null,
    },
    defaultTheme: themes.lightgreybloc,
    blocThemes: (Object.keys(themes) as (keyof typeof themes)[]).map((id) => ({
      id,
      name: names[id],
      ...themes[id],
    })),
    appHeader: { ...themes.whitebloc, activeColor: true, logo: sign.url, companylogo: null },
    appMenu: themes.whitebloc,
    appFooter: { ...themes.whitebloc, activeColor: true },
    splashscreen: { ...on(main, white), spinnerColor: white, logo: whiteSign.url, trads: {} },
    icons: { favicon: null, appleicon: null },
    fonts: { fonts: [], defaultFontFamily: 'Lato', headlineFontFamily: 'Lato' },
  };
}
