import { getColorBrightness, hexToRgb } from '#app/helpers/styles.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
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

type Part = readonly [name: string, selector: string, styleOf: (theme: BlocTheme) => StyleRecord | undefined];

/** The styles that apply to a class of their name: "lightText" to "bloc-lighttext". */
const classStyles = [
  'text',
  'lightText',
  'accent',
  'accent2',
  'lightBg',
  'extraLightBg',
  'accentBg',
  'accent2Bg',
  'darkAccentBg',
  'border',
  'lightBorder',
  'darkBorder',
  'accentBorder',
  'accent2Border',
] as const;

const classPart = (style: (typeof classStyles)[number]): Part => {
  const name = style.toLowerCase();
  return [name, `.bloc-${name}`, (theme) => theme[style]];
};

const headingPart = (name: 'h3' | 'h4' | 'h6'): Part => [name, name, (theme) => theme[name]];

/** What a theme can style: custom property prefix, selector, and a getter for the theme's style. */
const parts: readonly Part[] = [
  ['style', '.bloctheme, .bloc-defaultbg, .app-header, .mobile-footer', (theme) => theme.style],
  ...classStyles.map(classPart),
  ['lightbg', '.bloc-lightbghover:hover', (theme) => theme.lightBg],
  ...(['h3', 'h4', 'h6'] as const).map(headingPart),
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

/** White or black, whichever has the higher contrast. */
const readableOn = (background: string | number | undefined) =>
  background && `oklch(from color(from ${background} xyz y y y) calc((0.566 - l) * 999) 0 0)`;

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

const accentOf = ({ colors, accent, accentBg }: BlocTheme) =>
  colors?.accentColor ?? accent?.color ?? accentBg?.backgroundColor;

/** The colours that the app's own styles read, by their custom properties. */
const colours: Record<string, (theme: BlocTheme) => unknown> = {
  '--color-bg': ({ style, colors }) => style?.backgroundColor ?? colors?.bgColor,
  '--color-text': ({ style, colors }) =>
    style?.color ?? colors?.defaultColor ?? readableOn(style?.backgroundColor),
  '--color-text-light': (theme) => theme.lightText?.color,
  '--color-bg-light': (theme) => theme.lightBg?.backgroundColor,
  '--color-line': (theme) => theme.lightBorder?.borderColor ?? theme.border?.borderColor,
  // The accent of an enclosing theme may be unreadable on this one's background.
  '--color-primary': (theme) => accentOf(theme) ?? theme.style?.color,
  '--color-on-primary': (theme) => {
    const { backgroundColor = accentOf(theme), color } = theme.accentBg ?? {};
    return backgroundColor === accentOf(theme) ? color : undefined;
  },
  '--color-control': controlColour,
};

/**
 * Returns those properties as an inline style, for elements outside the event's container. The base styles derive
 * those that the theme leaves out from the others.
 */
export const themeColours = (theme: BlocTheme): Record<string, string> =>
  Object.fromEntries(
    Object.entries(colours).map(([name, colourOf]) => {
      const value = colourOf(theme);
      return [name, isValue(value) ? String(value) : 'revert-layer'];
    }),
  );

/** The theme adjusted for use on a card. */
function onCard(theme: BlocTheme): BlocTheme {
  const { style, lightText } = theme.card ?? {};
  const accent = accentOf(theme);
  const isInvisible = hasLowContrast(style?.backgroundColor, accent, 30);
  return {
    ...theme,
    colors: undefined,
    style,
    lightText,
    accent: { color: isInvisible ? style?.color : accent },
    accentBg: isInvisible ? { color: style?.backgroundColor } : theme.accentBg,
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
    const style = { ...styleOf(theme) };
    const { backgroundColor } = style;
    if (hasLowContrast(backgroundColor, theme.style?.color, 100)) style.color ??= readableOn(backgroundColor);
    for (const [name, value] of Object.entries(style)) {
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
    [`${prefix.trim() || ':root'}, ${prefix}:is(.bloctheme, .app-header)`, config.defaultTheme],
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
    rule(`:is(${selector}) .card`, Object.entries(themeColours(onCard(theme)))),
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
