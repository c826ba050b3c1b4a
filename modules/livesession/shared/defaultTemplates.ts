/*
 * Builds the placeholder documents for a new step, one set of builders per step kind in
 * `defaultTemplates`. A caller picks the kind, then calls `template` for the question and choices,
 * and `attendee` or `secondscreen` for what each screen shows. The small helpers nest: an item
 * goes into an area, areas into a display, and displays into a behavior with its phases. Each call
 * returns new objects, so a step can be changed without touching the next one built.
 */
import { guid } from '#app/helpers/utils.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import {
  defaultItemColors,
  type StepBehavior,
  type StepContentItem,
  type StepDisplay,
  type StepDisplayArea,
  type StepKind,
  type StepTemplate,
} from './stepDocuments.ts';

/** The documents of a new step. Free of components, so that the sandbox builds its demo with them. */

type Languages = readonly string[] | null | undefined;

export interface StepBuilders {
  /**
   * Absent for kinds that ask nothing, here `Display` and `Poke`, so callers must allow for
   * undefined.
   */
  template?: (languages: Languages) => StepTemplate;
  attendee: (languages: Languages) => StepBehavior;
  secondscreen: (languages: Languages) => StepBehavior;
}

const placeholder =
  'Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.';
const choiceCount = 5;

/**
 * Gives each language the same text: `['en', 'fr']` and "Hi" become `{ en: 'Hi', fr: 'Hi' }`. Null
 * or undefined languages give an empty bag.
 */
const inEach = (languages: Languages, text: string): LanguageBag =>
  Object.fromEntries((languages ?? []).map((code) => [code, text]));

const area = (item: StepContentItem): StepDisplayArea => ({ content: [item] });

const textArea = (languages: Languages, component: 'h1' | 'p') =>
  area({
    showAs: 'text',
    config: { useAccentColor: component === 'h1', text: inEach(languages, placeholder), component },
  });

const questionOnly = (languages: Languages): StepTemplate => ({ question: inEach(languages, placeholder) });

/**
 * Every call draws new ids, so two steps never share a choice id. The titles run from "1 Lorem
 * ipsum" to "5 Lorem ipsum", and the colours are cut to the same count.
 */
const choices = (languages: Languages): StepTemplate => ({
  ...questionOnly(languages),
  items: Array.from({ length: choiceCount }, (_, index) => ({
    id: guid(),
    title: inEach(languages, `${index + 1} Lorem ipsum`),
  })),
  itemsColors: defaultItemColors.slice(0, choiceCount),
});

const headingAndText = (languages: Languages): StepDisplay => ({
  header: textArea(languages, 'h1'),
  section: textArea(languages, 'p'),
});

const questionAbove = (item: StepContentItem): StepDisplay => ({
  header: area({ showAs: 'question' }),
  section: area(item),
});

const questionBeside = (item: StepContentItem): StepDisplay => ({
  layout: { type: 'split30' },
  ...questionAbove(item),
});

/**
 * There is no `afterAnswer` here; `pickedAnswer` adds one to this same pair of displays.
 */
const typedAnswer = (): StepBehavior => ({
  display: questionBeside({ showAs: 'answer' }),
  afterEnd: questionAbove({ html: {} }),
});

const pickedAnswer = (): StepBehavior => ({
  ...typedAnswer(),
  afterAnswer: questionAbove({ showAs: 'useranswer' }),
});

/**
 * Takes a function rather than a display and calls it twice, so that the two phases hold separate
 * objects and a change to one leaves the other alone.
 */
const sameAfterEnd = (display: () => StepDisplay) => (): StepBehavior => ({
  display: display(),
  afterEnd: display(),
});

const tagCloud = sameAfterEnd(() => questionBeside({ stretch: true, showAs: 'tagcloud' }));

const slide = (languages: Languages): StepBehavior => ({ display: headingAndText(languages) });

export const defaultTemplates: Record<StepKind, StepBuilders> = {
  Display: { attendee: slide, secondscreen: slide },
  Poke: {
    attendee: (languages) => ({
      display: { header: textArea(languages, 'h1'), section: area({ showAs: 'poke' }) },
      afterEnd: headingAndText(languages),
    }),
    secondscreen: (languages) => ({
      display: {
        centerContent: true,
        section: textArea(languages, 'h1'),
        background: area({ showAs: 'bubbles' }),
      },
    }),
  },
  ClosedQuestion: {
    template: choices,
    attendee: pickedAnswer,
    // While answers come in, the question stays beside them. After the end it gives way to two
    // halves: the answers with colours and percentages, and a pie chart.
    secondscreen: () => ({
      display: { ...questionBeside({ showAs: 'answers' }), background: area({ showAs: 'bubbles' }) },
      afterEnd: {
        layout: { type: 'split50' },
        header: area({ showAs: 'answers', config: { showColor: true, showPercent: true } }),
        section: area({ stretch: true, showAs: 'piechart' }),
      },
    }),
  },
  OpenTextQuestion: {
    template: questionOnly,
    attendee: typedAnswer,
    secondscreen: sameAfterEnd(() => questionAbove({ stretch: true, showAs: 'livemessagewall' })),
  },
  Keywords: { template: choices, attendee: pickedAnswer, secondscreen: tagCloud },
  OpenTextKeyword: { template: questionOnly, attendee: typedAnswer, secondscreen: tagCloud },
};
