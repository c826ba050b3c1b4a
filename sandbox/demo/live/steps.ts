/** Builds steps from the documents that the board gives a new step, with real words in place of the placeholders. */
import { defaultTemplates } from '#modules/livesession/shared/defaultTemplates.ts';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import {
  defaultItemColor,
  type StepBehavior,
  type StepContentItem,
  type StepDisplayArea,
  type StepKind,
  type StepTemplate,
} from '#modules/livesession/shared/stepDocuments.ts';
import { guid } from '../random.ts';
import type { Bag } from '../text.ts';

/**
 * Handed to the default builders; the same two languages in which bag takes its texts.
 */
const languages = ['en', 'fr'];

export const area = (...content: StepContentItem[]): StepDisplayArea => ({ content });

/**
 * Copies the text, so items made from one bag do not share it.
 */
export const heading = (text: Bag): StepContentItem => ({
  showAs: 'text',
  config: { component: 'h1', useAccentColor: true, text: { ...text } },
});

export const paragraph = (text: Bag): StepContentItem => ({
  showAs: 'text',
  config: { component: 'p', text: { ...text } },
});

/** Each display given is merged over the default one, area by area. */
function adjusted(behavior: StepBehavior, changes: StepBehavior = {}): StepBehavior {
  // This spread alone would let a changed area replace its default entirely; the loop below puts
  // the untouched default fields back.
  const result = { ...behavior, ...changes };
  // Keys outside this list, such as transition or config, are taken whole from the changes.
  for (const name of ['display', 'afterAnswer', 'afterEnd'] as const) {
    if (changes[name]) result[name] = { ...behavior[name], ...changes[name] };
  }
  return result;
}

/**
 * Question, choices and template have an effect only for kinds whose defaults include a template.
 */
export interface StepContent {
  question?: Bag;
  choices?: Bag[];
  template?: StepTemplate;
  attendee?: StepBehavior;
  secondScreen?: StepBehavior;
}

/**
 * The title must be unique within a live, because the id is derived from the two together.
 */
export function step(
  liveSessionId: string,
  stepKind: StepKind,
  title: string,
  { question, choices, template, attendee, secondScreen }: StepContent,
): LiveSessionStep {
  // A kind without a template builder gets no template at all. Otherwise the order of the spreads
  // decides: the defaults come first, then question and choices, which overwrite the defaults even
  // when they are undefined, and the caller's template last, so it wins.
  const builders = defaultTemplates[stepKind];
  const id = guid(`livestep:${liveSessionId}:${title}`);
  return {
    id,
    liveSessionId,
    stepKind,
    title,
    isActive: false,
    isEnded: false,
    template: builders.template && {
      ...builders.template(languages),
      question: question && { ...question },
      items: choices?.map((text) => ({ id: guid(`${id}:${text.en}`), title: { ...text } })),
      itemsColors: choices?.map((_text, position) => defaultItemColor(position)),
      ...template,
    },
    attendeeBehavior: adjusted(builders.attendee(languages), attendee),
    secondScreenBehavior: adjusted(builders.secondscreen(languages), secondScreen),
  };
}
