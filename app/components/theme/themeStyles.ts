import { fontFamilies } from '#app/helpers/styles.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import type { BlocTheme, StyleRecord, VisualConfiguration } from '#app/types/config.ts';
import { contrast, fillFor, pageRatio, seen, textOn } from './contrast.ts';
import {
  type AppliedTheme,
  applyTheme,
  buttonsOnCard,
  isValue,
  lightButtonsOnCard,
  onCard,
  textOnCard,
  themeColours,
} from './themeColours.ts';

/**
 * Generates CSS from an organiser's visual configuration. Each theme only sets custom properties on its own
 * elements, and one shared set of rules reads them, so a nested bloc gets its own theme's colours.
 */

type StateStyles = NonNullable<BlocTheme['buttons']>;

const buttons =
  ':is(button, .btn, .bloc-actions [role="button"], [role="button"]:not([class])):not(.lightbtn)';

const states = (name: string, selector: string, styles: (theme: AppliedTheme) => StateStyles | undefined) =>
  [
    [name, selector, (theme: AppliedTheme) => styles(theme)?.standard],
    [`${name}-hover`, `:is(${selector}):hover`, (theme: AppliedTheme) => styles(theme)?.hover],
    [`${name}-active`, `:is(${selector}):active`, (theme: AppliedTheme) => styles(theme)?.active],
    [`${name}-checked`, `:is(${selector}).checked`, (theme: AppliedTheme) => styles(theme)?.checked],
  ] as const;

type Part = readonly [
  name: string,
  selector: string,
  styleOf: (theme: AppliedTheme) => StyleRecord | undefined,
];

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

const hyphenate = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

const rule = (selector: string, declarations: Iterable<readonly [string, unknown]>) => {
  const lines = [...declarations].filter(([, value]) => isValue(value));
  return lines.length ? `${selector}{${lines.map(([name, value]) => `${name}:${value}`).join(';')}}` : '';
};

/** Parts whose text isn't the bloc's. */
const isFill = (part: string) => /^(style|buttons|(dark)?accent.*bg)/.test(part);

function propertiesOf(theme: AppliedTheme): Map<string, unknown> {
  const properties = new Map<string, unknown>();
  for (const [part, , styleOf] of parts) {
    const style = { ...styleOf(theme) };
    if (style.backgroundColor && !style.color) {
      const ratio = part === 'style' ? pageRatio : undefined;
      if (isFill(part)) style.backgroundColor = fillFor(style.backgroundColor, ratio);
      const background = seen(style.backgroundColor, theme.ground);
      if (isFill(part) || contrast(background, theme.textColour) < 4.5) style.color = textOn(background);
    }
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
  const all: [string, BlocTheme | undefined][] = [
    [`${prefix.trim() || ':root'}, ${prefix}:is(.bloctheme, .app-header)`, config.defaultTheme],
    [`${appPrefix}.app-header`, config.appHeader],
    [`${appPrefix}:is(.appmenu, .blocmenu)`, config.appMenu],
    [`${appPrefix}.mobile-footer`, config.appFooter],
    ...(config.blocThemes ?? []).map((theme): [string, BlocTheme] => [
      `${prefix}.bloctheme-${CSS.escape(theme.id ?? '')}`,
      theme,
    ]),
  ];
  const themes = all.flatMap(([selector, given]) => {
    const theme = given && applyTheme(given, config);
    return theme ? [{ selector, theme, properties: propertiesOf(theme) }] : [];
  });
  const names = new Set(themes.flatMap(({ properties }) => [...properties.keys()]));

  const values = themes.flatMap(({ selector, theme, properties }) => [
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
  const family = (name: string | undefined) => name && `${fontFamilies(name)}, var(--font-family)`;
  return [
    ...faces.map(({ fontFamily, fontUrl }) =>
      rule('@font-face', [
        ['font-family', fontFamilies(fontFamily)],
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
