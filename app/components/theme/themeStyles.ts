import { getColorBrightness, hexToRgb } from '#app/helpers/styles.ts';
import { cssUrl } from '#app/helpers/urls.ts';
import type { BlocTheme, StyleRecord, VisualConfiguration } from '#app/types/config.ts';

/**
 * Generates CSS from an organiser's visual configuration. Each theme only sets custom properties on its own
 * elements, and one shared set of rules reads them, so a nested bloc gets its own theme's colours.
 */

type StateStyles = NonNullable<BlocTheme['buttons']>;

const buttons =
  ':is(button, .btn, .bloc-actions [role="button"], [role="button"]:not([class])):not(.lightbtn)';

const states = (name: string, selector: string, styles: (theme: BlocTheme) => StateStyles | undefined) =>
  [
    [name, selector, (theme: BlocTheme) => styles(theme)?.standard],
    [`${name}-hover`, `:is(${selector}):hover`, (theme: BlocTheme) => styles(theme)?.hover],
    [`${name}-active`, `:is(${selector}):active`, (theme: BlocTheme) => styles(theme)?.active],
    [`${name}-checked`, `:is(${selector}).checked`, (theme: BlocTheme) => styles(theme)?.checked],
  ] as const;

/** What a theme can style: custom property prefix, selector, and a getter for the theme's style. */
const parts: readonly (readonly [string, string, (theme: BlocTheme) => StyleRecord | undefined])[] = [
  ['style', '.bloctheme, .bloc-defaultbg, .app-header, .mobile-footer', (theme) => theme.style],
  ['text', '.bloc-text', (theme) => theme.text],
  ['lighttext', '.bloc-lighttext', (theme) => theme.lightText],
  ['accent', '.bloc-accent', (theme) => theme.accent],
  ['accent2', '.bloc-accent2', (theme) => theme.accent2],
  ['lightbg', '.bloc-lightbg, .bloc-lightbghover:hover', (theme) => theme.lightBg],
  ['extralightbg', '.bloc-extralightbg', (theme) => theme.extraLightBg],
  ['accentbg', '.bloc-accentbg', (theme) => theme.accentBg],
  ['accent2bg', '.bloc-accent2bg', (theme) => theme.accent2Bg],
  ['darkaccentbg', '.bloc-darkaccentbg', (theme) => theme.darkAccentBg],
  ['border', '.bloc-border', (theme) => theme.border],
  ['lightborder', '.bloc-lightborder', (theme) => theme.lightBorder],
  ['darkborder', '.bloc-darkborder', (theme) => theme.darkBorder],
  ['accentborder', '.bloc-accentborder', (theme) => theme.accentBorder],
  ['accent2border', '.bloc-accent2border', (theme) => theme.accent2Border],
  ['h3', 'h3', (theme) => theme.h3],
  ['h4', 'h4', (theme) => theme.h4],
  ['h6', 'h6', (theme) => theme.h6],
  ['title', '.bloc-title', (theme) => theme.title],
  ['pretitle', '.bloc-title .pretitle', (theme) => theme.pretitle],
  ...states('links', 'a:not([class])', (theme) => theme.links),
  ...states('buttons', buttons, (theme) => theme.buttons),
  ...states('lightbuttons', '.lightbtn', (theme) => theme.lightButtons),
  ['card', '.card', (theme) => theme.card?.style],
  ['card-lighttext', '.card .bloc-lighttext', (theme) => theme.card?.lightText],
  ['card-accent', '.card .bloc-accent', (theme) => textOnCard(theme, theme.accent?.color)],
  ['card-h3', '.card h3', (theme) => theme.card?.h3],
  ['card-h6', '.card h6', (theme) => theme.card?.h6],
  ...states('card-buttons', `.card ${buttons}`, buttonsOnCard),
  ...states('card-lightbuttons', '.card .lightbtn', lightButtonsOnCard),
];

/**
 * A card has its own background, on which a dark bloc's colours can be unreadable. Such text takes the card's text
 * colour, and such buttons swap their foreground and background.
 */
function hasLowContrast(background: unknown, colour: unknown, minDifference: number): boolean {
  const [a, b] = [background, colour].map((hex) => hexToRgb(String(hex)));
  if (!a || !b) return false;
  return Math.abs(getColorBrightness(a.r, a.g, a.b) - getColorBrightness(b.r, b.g, b.b)) < minDifference;
}

const textOnCard = ({ card }: BlocTheme, color: unknown): StyleRecord | undefined =>
  hasLowContrast(card?.style?.backgroundColor, color, 100) ? { color: card?.style?.color } : undefined;

function buttonsOnCard({ card, buttons: own }: BlocTheme): StateStyles | undefined {
  const { backgroundColor, color } = own?.standard ?? {};
  if (!hasLowContrast(card?.style?.backgroundColor, backgroundColor, 30)) return undefined;
  const inverted = { backgroundColor: color, color: backgroundColor };
  return { standard: inverted, hover: inverted };
}

function lightButtonsOnCard(theme: BlocTheme): StateStyles | undefined {
  if (theme.card?.lightButtons) return theme.card.lightButtons;
  const text = textOnCard(theme, theme.lightButtons?.standard?.color);
  if (!text) return undefined;
  const inverted = { backgroundColor: text.color, color: theme.card?.style?.backgroundColor };
  return { standard: { ...text, borderColor: text.color }, hover: inverted, checked: inverted };
}

/**
 * Fills ticked boxes. Unticked ones are white, and so is the accent of many dark themes: the colour of the text on it
 * takes its place.
 */
function controlColour({ accent, accentBg, colors }: BlocTheme): unknown {
  const colour = colors?.accentColor ?? accent?.color;
  return hasLowContrast('#ffffff', colour, 25) ? accentBg?.color : colour;
}

/** The colours that the app's own styles read, by their custom properties. */
const colours: Record<string, (theme: BlocTheme) => unknown> = {
  '--color-bg': (theme) => theme.style?.backgroundColor,
  '--color-text': (theme) => theme.style?.color,
  '--color-text-light': (theme) => theme.lightText?.color,
  '--color-bg-light': (theme) => theme.lightBg?.backgroundColor,
  '--color-line': (theme) => theme.lightBorder?.borderColor ?? theme.border?.borderColor,
  '--color-primary': (theme) => theme.colors?.accentColor ?? theme.accent?.color,
  '--color-on-primary': (theme) => theme.accentBg?.color,
  '--color-control': controlColour,
};

/** Returns those properties as an inline style, for elements outside the event's container. */
export function themeColours(theme: BlocTheme): Record<string, string> {
  const given = Object.entries(colours).map(([name, colourOf]) => [name, colourOf(theme)] as const);
  return Object.fromEntries(
    given.filter(([, value]) => isValue(value)).map(([name, value]) => [name, String(value)]),
  );
}

/** The theme adjusted for use on a card. */
function onCard(theme: BlocTheme): BlocTheme {
  const accent = theme.colors?.accentColor ?? theme.accent?.color;
  const readable = textOnCard(theme, accent);
  return {
    style: theme.card?.style,
    lightText: theme.card?.lightText,
    accent: readable ?? { color: accent },
    accentBg: readable ? { color: theme.card?.style?.backgroundColor } : theme.accentBg,
  };
}

const hyphenate = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

// Reject values that could end the declaration and corrupt the rest of the sheet.
const isValue = (value: unknown) => value != null && value !== '' && !/[{};]/.test(String(value));

const rule = (selector: string, declarations: Iterable<readonly [string, unknown]>) => {
  const lines = [...declarations].filter(([, value]) => isValue(value));
  return lines.length ? `${selector}{${lines.map(([name, value]) => `${name}:${value}`).join(';')}}` : '';
};

function propertiesOf(theme: BlocTheme): Map<string, unknown> {
  const properties = new Map<string, unknown>();
  for (const [part, , styleOf] of parts) {
    for (const [name, value] of Object.entries(styleOf(theme) ?? {})) {
      if (isValue(value)) properties.set(`--bloc-${part}--${hyphenate(name)}`, value);
    }
  }
  return properties;
}

export interface StylePrefixes {
  /** A selector with a trailing space that scopes the rules. */
  prefix: string;
  /** The same for the header, the menu and the footer. */
  appPrefix?: string | undefined;
  fontPrefix?: string | undefined;
}

export function themeStyles(config: VisualConfiguration, prefixes: StylePrefixes): string {
  const { prefix, appPrefix = prefix } = prefixes;
  const themes: [string, BlocTheme | undefined][] = [
    [`${prefix.trim() || ':root'}, ${prefix}.bloctheme`, config.defaultTheme],
    [`${appPrefix}.app-header`, config.appHeader],
    [`${appPrefix}:is(.appmenu, .blocmenu)`, config.appMenu],
    [`${appPrefix}.mobile-footer`, config.appFooter],
    ...(config.blocThemes ?? []).map((theme): [string, BlocTheme] => [
      `${prefix}.bloctheme-${CSS.escape(theme.id ?? '')}`,
      theme,
    ]),
  ];
  const given = themes.flatMap(([selector, theme]) =>
    theme ? [{ selector, theme, properties: propertiesOf(theme) }] : [],
  );
  const names = new Set(given.flatMap(({ properties }) => [...properties.keys()]));

  const values = given.flatMap(({ selector, theme, properties }) => [
    rule(selector, [
      ...Object.entries(themeColours(theme)),
      // Reset what this theme leaves unset, so that it isn't inherited from the enclosing theme.
      ...[...names].map((name) => [name, properties.get(name) ?? 'initial'] as const),
    ]),
    theme.card?.style ? rule(`:is(${selector}) .card`, Object.entries(themeColours(onCard(theme)))) : '',
  ]);
  const consumerRules = parts.map(([part, selector]) => {
    const own = [...names].filter((name) => name.startsWith(`--bloc-${part}--`));
    // :where() gives all rules the same specificity, so the order of the parts decides.
    const consumerRule = rule(
      `:where(${prefix.trim() || ':root'}) :where(${selector})`,
      own.map((name) => [name.slice(`--bloc-${part}--`.length), `var(${name}, revert-layer)`]),
    );
    // On touch screens the hover style would stick after a tap.
    return consumerRule && selector.endsWith(':hover')
      ? `@media(hover:hover){${consumerRule}}`
      : consumerRule;
  });
  return `@layer theme{${[...values, ...consumerRules].filter(Boolean).join('\n')}}\n${fontStyles(config, prefixes)}`;
}

function fontStyles({ fonts }: VisualConfiguration, { prefix, fontPrefix = prefix }: StylePrefixes): string {
  const faces = (fonts?.fonts ?? []).filter(({ fontUrl }) => isFontFile(fontUrl));
  const family = (name: string | undefined) => name && `"${name.replace(/["\\]/g, '')}", var(--font-family)`;
  return [
    ...faces.map(({ fontFamily, fontUrl }) =>
      rule('@font-face', [
        ['font-family', `"${fontFamily}"`],
        ['src', cssUrl(fontUrl)],
        ['font-display', 'swap'],
      ]),
    ),
    rule(fontPrefix.trim() || ':root', [['font-family', family(fonts?.defaultFontFamily)]]),
    rule(`${fontPrefix}:is(h1, h2, h3, .bloc-title)`, [['font-family', family(fonts?.headlineFontFamily)]]),
  ].join('');
}

const isFontFile = (url: string) => /\.(woff2?|ttf|otf)(\?|$)/i.test(url);

/** Returns the font URLs that are style sheets, which need a <link> instead of @font-face. */
export function fontSheets({ fonts }: VisualConfiguration): string[] {
  return (fonts?.fonts ?? []).map(({ fontUrl }) => fontUrl).filter((url) => url && !isFontFile(url));
}
