import type { BlocTheme, StyleRecord, VisualConfiguration } from '#app/types/config.ts';
import { contrast, fillFor, pageRatio, readable, seen, surfaceOn, textOn } from './contrast.ts';

type Colour = StyleRecord[string];
type StateStyles = NonNullable<BlocTheme['buttons']>;

/** A theme with what is seen of its backgrounds on its page, since they may be translucent. */
export interface AppliedTheme extends BlocTheme {
  background: Colour;
  cardBackground: Colour;
  /** What its texts are on: its own background, or the page's. */
  ground: Colour;
  textColour: Colour;
  accentColour: Colour;
}

/** What is behind the blocs and bars of an event or a website. */
export const pageGround = ({ defaultTheme, global }: VisualConfiguration): Colour =>
  [defaultTheme?.style?.backgroundColor, global?.backgroundColor].reduce<Colour>(
    (behind, colour) => (colour ? seen(colour, behind) : behind),
    '#fff',
  );

const accentOf = ({ colors, accent, accentBg, style }: BlocTheme) =>
  colors?.accentColor ?? accent?.color ?? accentBg?.backgroundColor ?? style?.color;

export function applyTheme(theme: BlocTheme, page: VisualConfiguration): AppliedTheme {
  const { style, colors, card } = theme;
  const behind = pageGround(page);
  const text = style?.color ?? colors?.defaultColor;
  const isPicture = style?.background ?? style?.backgroundImage;
  const given = style?.backgroundColor ?? colors?.bgColor ?? (isPicture && 'transparent');
  const own = text ? given : fillFor(given, pageRatio);
  // The page has the default theme's background too, behind that of its blocs.
  const isPage = theme === page.defaultTheme;
  const background = seen(own, isPage ? (page.global?.backgroundColor ?? '#fff') : behind, text);
  const ground = seen(own, behind, text) ?? behind;
  const textColour = text ?? textOn(background);
  const cardBackground = seen(card?.style?.backgroundColor, ground, card?.style?.color ?? textColour);
  // The accent around the theme may be unreadable on its background, so it is worked out again.
  const accentColour = accentOf(theme) ?? accentOf(page.defaultTheme ?? {});
  return { ...theme, background, cardBackground, ground, textColour, accentColour };
}

/** False for values that could end the declaration and corrupt the rest of the sheet. */
export const isValue = (value: unknown) => value != null && value !== '' && !/[{};]/.test(String(value));

const isInvisible = (colour: Colour, background: Colour) => contrast(colour, background) < 1.3;

/**
 * Fills ticked boxes. Unticked ones are white, and so is the accent of many dark themes: the colour of the text on it
 * takes its place.
 */
const controlColour = ({ accentColour, accentBg }: AppliedTheme): Colour =>
  isInvisible(accentColour, '#fff') ? accentBg?.color : accentColour;

/**
 * The colours that the app's own styles read, by their custom properties. The base styles derive those that the theme
 * leaves out from the others.
 */
export function themeColours(theme: AppliedTheme): Record<string, string> {
  const { ground, textColour, accentColour: accent, accentBg } = theme;
  const onAccent = (accentBg?.backgroundColor ?? accent) === accent ? accentBg?.color : undefined;
  const fill = onAccent ? accent : fillFor(accent);
  const mutedText = textColour && `color-mix(in srgb, ${textColour} 76%, ${ground})`;
  const colours = {
    '--color-bg': theme.background,
    '--color-text': textColour,
    '--color-text-light': theme.lightText?.color ?? readable(mutedText, ground, textColour),
    '--color-bg-light': theme.lightBg?.backgroundColor,
    '--color-line': theme.lightBorder?.borderColor ?? theme.border?.borderColor,
    '--color-primary': fill,
    '--color-primary-text': readable(accent, ground, textColour),
    '--color-on-primary': onAccent ?? textOn(seen(fill, ground)),
    '--color-control': controlColour(theme),
  };
  return Object.fromEntries(
    Object.entries(colours).map(([name, value]) => [name, isValue(value) ? String(value) : 'revert-layer']),
  );
}

/** The theme adjusted for use on a card. */
export function onCard(theme: AppliedTheme): AppliedTheme {
  const { card, cardBackground: background } = theme;
  const textColour = card?.style?.color ?? (background ? textOn(background) : theme.textColour);
  const onThisCard = {
    ...theme,
    background,
    ground: background ?? surfaceOn(String(theme.ground)),
    textColour,
    lightText: card?.lightText,
  };
  return isInvisible(theme.accentColour, background)
    ? { ...onThisCard, accentColour: textColour, accentBg: { color: background } }
    : onThisCard;
}

/*
 * A card has its own background, on which a dark bloc's colours can be unreadable. Such text takes the card's text
 * colour, and such buttons swap their foreground and background.
 */

export const textOnCard = ({ card, cardBackground }: AppliedTheme, color: Colour): StyleRecord | undefined =>
  contrast(cardBackground, color) < 3 ? { color: card?.style?.color } : undefined;

export function buttonsOnCard({ cardBackground, buttons }: AppliedTheme): StateStyles | undefined {
  const { backgroundColor, color } = buttons?.standard ?? {};
  if (!isInvisible(backgroundColor, cardBackground)) return undefined;
  const inverted = { backgroundColor: color, color: backgroundColor };
  return { standard: inverted, hover: inverted };
}

export function lightButtonsOnCard(theme: AppliedTheme): StateStyles | undefined {
  if (theme.card?.lightButtons) return theme.card.lightButtons;
  const text = textOnCard(theme, theme.lightButtons?.standard?.color);
  if (!text) return undefined;
  const inverted = { backgroundColor: text.color, color: theme.cardBackground };
  return { standard: { ...text, borderColor: text.color }, hover: inverted, checked: inverted };
}
