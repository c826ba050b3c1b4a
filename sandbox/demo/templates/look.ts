/** The look of the event: one strong blue on warm white, with brick red for the rare second accent. */
import type { Picture } from '../media.ts';
import type { Config } from './parts.ts';

export const blue = '#2440d0';
const deepBlue = '#1a2f9f';
const red = '#b4472b';
const ink = '#17181c';
const grey = '#5a5f6b';
const white = '#ffffff';
const paper = '#f7f5f0';
const line = '#e2dccf';

const on = (backgroundColor: string, color: string) => ({ backgroundColor, color });

interface Tones {
  ground: string;
  text: string;
  quiet: string;
  accent: string;
  line: string;
  light: string;
}

const theme = ({ ground, text, quiet, accent, line: border, light }: Tones): Config => {
  const onAccent = accent === white ? deepBlue : white;
  return {
    style: on(ground, text),
    colors: { bgColor: ground, defaultColor: text, accentColor: accent, lightColor: light },
    accent: { color: accent },
    accent2: { color: ground === white || ground === paper ? red : '#f6c25b' },
    accentBg: on(accent, onAccent),
    accent2Bg: on(red, white),
    lightBg: on(light, text),
    extraLightBg: on(light, text),
    accentBorder: { borderColor: accent },
    border: { borderColor: border },
    lightBorder: { borderColor: border },
    pretitle: { fontSize: '15px', fontWeight: '700', color: accent },
    title: { fontWeight: '800' },
    lightText: { color: quiet },
    card: { style: { ...on(white, ink), borderRadius: '14px' }, lightText: { color: grey } },
    links: { standard: { color: accent }, hover: { textDecoration: 'underline' }, active: {} },
    buttons: {
      standard: { ...on(accent, onAccent), borderRadius: '999px', border: 'none', fontWeight: '700' },
      hover: on(accent === white ? '#e6eafc' : deepBlue, onAccent),
      active: {},
    },
    lightButtons: {
      standard: {
        backgroundColor: 'transparent',
        color: accent,
        border: `1px solid ${accent}`,
        borderRadius: '999px',
        fontWeight: '700',
      },
      hover: on(accent, onAccent),
      active: {},
      checked: on(accent, onAccent),
    },
  };
};

const themes = {
  whitebloc: theme({ ground: white, text: ink, quiet: grey, accent: blue, line, light: '#eef1fd' }),
  lightgreybloc: theme({ ground: paper, text: ink, quiet: grey, accent: blue, line, light: '#ece8de' }),
  primarycolorbloc: theme({
    ground: blue,
    text: white,
    quiet: '#dfe4fb',
    accent: white,
    line: '#5c74ea',
    light: deepBlue,
  }),
  darkbloc: theme({
    ground: '#1d2433',
    text: white,
    quiet: '#c3c8d4',
    accent: white,
    line: '#3c4557',
    light: '#2b3446',
  }),
};

const names: Record<keyof typeof themes, string> = {
  whitebloc: 'white bloc',
  lightgreybloc: 'light grey bloc',
  primarycolorbloc: 'primary color bloc',
  darkbloc: 'dark bloc',
};

export const visualConfiguration = (sign: Picture, splashSign: Picture): Config => ({
  primaryColor: blue,
  global: {
    mainColor: blue,
    colorPalette: [
      { name: 'Blue', colorCode: blue },
      { name: 'Brick', colorCode: red },
      { name: 'Ink', colorCode: ink },
      { name: 'Paper', colorCode: paper },
    ],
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
  blocThemes: Object.entries(themes).map(([id, tones]) => ({
    id,
    name: names[id as keyof typeof themes],
    ...tones,
  })),
  appHeader: { ...themes.whitebloc, activeColor: true, logo: sign.url, companylogo: null },
  appMenu: themes.whitebloc,
  appFooter: { ...themes.whitebloc, activeColor: true },
  splashscreen: { ...on(blue, white), spinnerColor: white, logo: splashSign.url, trads: {} },
  icons: { favicon: null, appleicon: null },
  fonts: { fonts: [], defaultFontFamily: 'Lato', headlineFontFamily: 'Lato' },
});
