import type { CSSProperties } from 'react';
import type { LanguageBag } from '#app/types/texts.ts';

/**
 * The JSON documents of a step and of a live: the editors write them, the player and the second screen render them.
 * An absent field and a null one mean the same. Editors change a document by copying it, so a record keeps its
 * identity exactly as long as it is unchanged.
 */

export type StepKind =
  'Display' | 'Poke' | 'ClosedQuestion' | 'OpenTextQuestion' | 'OpenTextKeyword' | 'Keywords';

/** One choice of a closed question or of a keywords step. */
export interface StepItem {
  id: string;
  title?: LanguageBag | null;
  color?: string | null;
}

export interface StepTemplate {
  question?: LanguageBag | null;
  items?: StepItem[] | null;
  /** One colour per item: its own, else the default colour of its position, else null. */
  itemsColors?: (string | null)[] | null;
  multiselect?: boolean | null;
  /** With `multiselect`, how many items can be picked. Absent or below 1, there is no limit. */
  maxSelected?: number | null;
  minSelection?: number | null;
  /** Exclusive: a selection of this size cannot be sent. */
  maxSelection?: number | null;
  /** The keyword input refuses the space key. */
  nospace?: boolean | null;
  /** Rendered for a step that has no attendee display. */
  html?: LanguageBag | null;
}

export type TransitionName =
  'grow' | 'shrink' | 'slidetoleft' | 'slidetoright' | 'slidetotop' | 'slidetobottom';

/** An empty or absent name is a fade. */
export interface StepTransition {
  enter?: { name?: TransitionName | '' | null; timeout?: number | null } | null;
  leave?: { name?: TransitionName | '' | null } | null;
}

export type DisplayName = 'display' | 'afterAnswer' | 'afterEnd';

export interface StepBehavior extends Partial<Record<DisplayName, StepDisplay | null>> {
  transition?: StepTransition | null;
  config?: { showPersonName?: boolean | null } | null;
}

export type AreaName = 'header' | 'section' | 'background';

export interface CustomCss {
  customCSSClass?: string | null;
  customCSS?: string | null;
}

export interface StepDisplay extends Partial<Record<AreaName, StepDisplayArea | null>>, CustomCss {
  /** The header as a column of 30% or 50% beside the section; without a layout it is above. */
  layout?: { type?: 'split30' | 'split50' | null } | null;
  /** A bloc theme's id, "none" for no theme, or null for the live's default theme. */
  themeid?: string | null;
  fullsize?: boolean | null;
  centerContent?: boolean | null;
  noPadding?: boolean | null;
}

export interface StepDisplayArea {
  content?: StepContentItem[] | null;
  style?: CSSProperties | null;
}

export type ContentType =
  | 'text'
  | 'picture'
  | 'question'
  | 'answer'
  | 'useranswer'
  | 'answers'
  | 'piechart'
  | 'barchart'
  | 'barcharthorizontal'
  | 'bubbles'
  | 'tagcloud'
  | 'livemessagewall'
  | 'qrcode'
  | 'poke';

/** The options of all content types; each type reads its own. */
export interface ContentConfig {
  /** "text": the text in each language. "qrcode": the text to encode. */
  text?: LanguageBag | string | null;
  /** "text" and "question": the element; empty for plain text. */
  component?: '' | 'p' | 'h1' | 'h2' | 'h3' | null;
  useAccentColor?: boolean | null;
  /** "picture" */
  src?: string | null;
  /** "answers" */
  showColor?: boolean | null;
  showPercent?: boolean | null;
  showCompact?: boolean | null;
  /** "bubbles" */
  mode?: 'falling' | null;
  /** "tagcloud": each is stored as the text that was typed. */
  minFontSize?: string | null;
  maxFontSize?: string | null;
  fontFamily?: string | null;
  scale?: string | null;
  maxRotateBy?: string | null;
}

export interface StepContentItem extends CustomCss {
  showAs?: ContentType | null;
  html?: LanguageBag | null;
  config?: ContentConfig | null;
  /** Takes the remaining space of its area. */
  stretch?: boolean | null;
  style?: CSSProperties | null;
  /** The style of each choice card, result line or message inside the item. */
  itemStyle?: CSSProperties | null;
}

/** Shown to attendees while no step runs. */
export interface WaitStep {
  stepKind: StepKind;
  attendeeBehavior?: StepBehavior | null;
}

export interface LiveDisplayConfiguration extends CustomCss {
  backgroundImage?: string | null;
  /** A bloc theme's id, "none" for no theme, or null for the default theme. */
  defaultThemeId?: string | null;
  style?: CSSProperties | null;
  waitStep?: WaitStep | null;
}

/** An item is an HTML item exactly when it has `html` and no `showAs`. */
export function contentTypeOf(item: StepContentItem): ContentType | 'html' | undefined {
  return item.showAs || (item.html ? 'html' : undefined);
}

// biome-ignore format: a palette reads better in rows
export const defaultItemColors: readonly string[] = [
  '#3366cc', '#dc3912', '#ff9900', '#109618', '#990099', '#0099c6', '#dd4477', '#66aa00', '#b82e2e', '#316395',
  '#994499', '#22aa99', '#aaaa11', '#6633cc', '#e67300', '#8b0707', '#651067', '#329262', '#5574a6', '#3b3eac',
];

/** The palette starts over after its last colour. */
export const defaultItemColor = (position: number): string =>
  defaultItemColors[position % defaultItemColors.length] as string;
