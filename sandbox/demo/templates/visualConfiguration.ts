/** The theme: one strong colour on warm white, with brick red as the second accent. */

import type { Branding, Colours } from '../branding.ts';
import { splashTexts } from '../ownTexts.ts';
import type { Config } from './parts.ts';

/**
 * Builds the theme settings from an event's branding. The three brand colours go through themesOf,
 * which completes them to one palette per bloc theme, and `theme` expands each palette into the
 * styles of text, buttons, links and cards. visualConfiguration then uses the results as the
 * default, as the list of bloc themes and for the header, menu and footer. The constants here are
 * the colours that stay the same for every branding.
 */
const red = '#b4472b';
const amber = '#f6c25b';
const ink = '#17181c';
const grey = '#5a5f6b';
const white = '#ffffff';
const paper = '#f7f5f0';
const line = '#e2dccf';

const on = (backgroundColor: string, color: string) => ({ backgroundColor, color });

interface Palette {
  background: string;
  text: string;
  mutedText: string;
  accent: string;
  accent2: string;
  /** The text colour on an accent background. */
  onAccent: string;
  line: string;
  /**
   * Background of both the light and the extra light areas, with the normal text colour on it, so
   * the two must contrast.
   */
  light: string;
  /**
   * Background of a standard button under the pointer; its text stays onAccent.
   */
  hover: string;
}

/**
 * Two parts ignore the palette: cards are white with dark ink, and the second accent background is
 * brick red with white text, even where accent2 is amber. Light buttons are outlined in the accent
 * and fill with it when hovered or checked.
 */
const theme = (palette: Palette): Config => {
  const { background, text, mutedText, accent, accent2, onAccent, light, hover } = palette;
  const border = { borderColor: palette.line };
  const button = { borderRadius: '999px', fontWeight: '700' };
  return {
    style: on(background, text),
    colors: {
      bgColor: background,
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
    lightText: { color: mutedText },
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

const themesOf = ({ main, deep, pale }: Colours) => {
  // Leaves out `background` and `light`, which differ between the two light themes.
  const light = {
    text: ink,
    mutedText: grey,
    accent: main,
    accent2: red,
    onAccent: white,
    hover: deep,
    line,
  };
  // The accent turns white here, so a standard button is white with the deep brand colour as its
  // text, and pale when hovered.
  const dark = { text: white, accent: white, accent2: amber, onAccent: deep, hover: pale };
  return {
    whitebloc: theme({ ...light, background: white, light: pale }),
    lightgreybloc: theme({ ...light, background: paper, light: white }),
    primarycolorbloc: theme({ ...dark, background: main, mutedText: pale, line: pale, light: deep }),
    darkbloc: theme({
      ...dark,
      background: '#1d2433',
      mutedText: '#c3c8d4',
      line: '#3c4557',
      light: '#2b3446',
    }),
  };
};

/**
 * Needs the same keys as themesOf, because each theme's label is looked up by its id.
 */
const names = {
  whitebloc: 'White',
  lightgreybloc: 'Light grey',
  primarycolorbloc: 'Main colour',
  darkbloc: 'Dark',
};

/**
 * Modal, popover and notification panel refer to a theme by id, so renaming 'whitebloc' in
 * themesOf means changing them too.
 */
export function visualConfiguration({ colours, logo, whiteLogo }: Branding): Config {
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
      eventLogo: logo.url,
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
    appHeader: { ...themes.whitebloc, activeColor: true, logo: logo.url, companylogo: null },
    appMenu: themes.whitebloc,
    appFooter: { ...themes.whitebloc, activeColor: true },
    splashscreen: { ...on(main, white), spinnerColor: white, logo: whiteLogo.url, trads: splashTexts },
    icons: { favicon: null, appleicon: null },
    fonts: { fonts: [], defaultFontFamily: 'Lato', headlineFontFamily: 'Lato' },
  };
}
