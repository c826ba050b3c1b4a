import type { TextResources } from './texts.ts';

export interface ClientConfig {
  clientId: string;
  clientSecret?: string;
  scopes: string[];
  authMode?: string;
  responseTypes: string[];
  /** Base of the sign-in callback pages; the page's own origin when absent. */
  callbacksBaseUrl?: string;
  execModes?: { signin?: string; signout?: string };
  tenant?: string;
  clearcache?: boolean;
}

/** One build's endpoints and start-up ids, set by its configuration script. */
export interface AppConfig {
  version?: string;
  apiUrl: string;
  frontApiUrl: string;
  authority: string;
  authUrl?: string;
  clientConfig: ClientConfig;
  appinsight?: string;
  realtime?: string;
  /** Where the platform publishes files, among them the newest version's number. */
  storageUrl?: string;
  /** The app's own host. */
  companionUrl?: string;
  /** Where the "powered by" credit leads. */
  poweredByUrl?: string;
  /** The host of the links in badges' QR codes. */
  shortLinkHost?: string;
  /** The origin of the reCAPTCHA service, for forms with such a field. */
  recaptchaUrl?: string;
  /** The host of the indoor map's outdoor style. Without it, venues are not downloaded for offline use. */
  indoorMapStyleHost?: string;
  /** The social network that the mentions and hashtags of tweets link to, without a trailing slash. */
  tweetSiteUrl?: string;
  googleanalytics?: string;
  defaultPage?: string;
  startupEventId?: string;
  startupCustomerId?: string;
  startupWebsiteId?: string;
  startupTenantId?: string;
  senderId?: string;
  android?: { notification?: { icon?: string; iconColor?: string } };
  isExhibitorApp?: boolean;
}

/** CSS property names in camel case, with their values. */
export type StyleRecord = Record<string, string | number | undefined>;

interface StateStyles {
  standard?: StyleRecord;
  hover?: StyleRecord;
  active?: StyleRecord;
  checked?: StyleRecord;
}

/** The theme of a bloc, the header, the menu or the footer. */
export interface BlocTheme {
  id?: string;
  name?: string;
  style?: StyleRecord;
  colors?: {
    lightColor?: string;
    darkColor?: string;
    defaultColor?: string;
    bgColor?: string;
    accentColor?: string;
    accent2Color?: string;
    extralightColor?: string;
  };
  accent?: StyleRecord;
  accent2?: StyleRecord;
  accentBg?: StyleRecord;
  accent2Bg?: StyleRecord;
  lightBg?: StyleRecord;
  extraLightBg?: StyleRecord;
  darkAccentBg?: StyleRecord;
  accentBorder?: StyleRecord;
  accent2Border?: StyleRecord;
  darkBorder?: StyleRecord;
  border?: StyleRecord;
  lightBorder?: StyleRecord;
  pretitle?: StyleRecord;
  title?: StyleRecord;
  text?: StyleRecord;
  lightText?: StyleRecord;
  h3?: StyleRecord;
  h4?: StyleRecord;
  h6?: StyleRecord;
  card?: {
    style?: StyleRecord;
    h3?: StyleRecord;
    h6?: StyleRecord;
    lightText?: StyleRecord;
    lightButtons?: StateStyles;
  };
  buttons?: StateStyles;
  lightButtons?: StateStyles;
  links?: StateStyles;
  activeColor?: boolean;
}

export interface SplashTheme {
  backgroundColor?: string;
  color?: string;
  textTransform?: string;
  spinnerColor?: string;
  logo?: string | null;
  trads?: TextResources | null;
}

/** The theme of the app itself, of an event or of a root website. */
export interface VisualConfiguration {
  primaryColor?: string;
  global?: {
    mainColor?: string;
    colorPalette?: { name: string; colorCode: string }[];
    eventLogo?: string;
    modalTheme?: string;
    popoverTheme?: string;
    notifPanelTheme?: string;
    statusbar?: string;
    allowBackBtn?: boolean;
    preferredLanguage?: string | null;
    appTheme?: string;
    backgroundColor?: string | null;
    backgroundImage?: string | null;
  };
  defaultTheme?: BlocTheme;
  blocThemes?: BlocTheme[];
  splashscreen?: SplashTheme;
  appHeader?: BlocTheme & { logo?: string | null; companylogo?: { url?: string; logo?: string } };
  appMenu?: BlocTheme;
  appFooter?: BlocTheme;
  icons?: { favicon?: string | null; appleicon?: string | null };
  fonts?: {
    fonts?: { fontUrl: string; fontFamily: string }[];
    defaultFontFamily?: string;
    headlineFontFamily?: string;
  };
  config?: { splashscreen?: { trads?: TextResources }; spinnerColor?: string };
}
