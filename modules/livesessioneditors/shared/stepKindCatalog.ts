/*
 * Declares, for each kind of step, which template fields can be edited and which content items
 * each display accepts. Item definitions are shared constants, and small builders combine them
 * into displays and second screens. The step editor finds an entry with `editorFor`, the sections
 * pick a side of it, and the preview matches a display's items against its `contents`. The first
 * import has no bindings and runs for its side effects alone.
 */
import '../texts/register.ts';
import type { ComponentType } from 'react';
import type { DisplayName, StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { PictureEditor, QRCodeEditor } from '../content/mediaItemEditors.tsx';
import {
  AnswersItemsEditor,
  BubblesEditor,
  ChartEditor,
  LiveMessageWallEditor,
  TagCloudEditor,
  UserFillAnswerEditor,
} from '../content/resultItemEditors.tsx';
import { HtmlEditor, QuestionDisplayEditor, TextEditor } from '../content/textItemEditors.tsx';
import { AnswersEditor } from '../template/AnswersEditor.tsx';
import {
  KeywordsEditor,
  MultiselectEditor,
  OpenTextQuestionBehaviorEditor,
  QuestionEditor,
  StepTitleEditor,
} from '../template/fieldEditors.tsx';
import type {
  BehaviorOptionsEditorProps,
  ContentItemDef,
  StepDisplayDef,
  StepFieldEditorProps,
} from './editorProps.ts';

/** How each kind of step is edited. The documents of a new step are in the live session's `defaultTemplates.ts`. */

export interface BehaviorDef extends Partial<Record<DisplayName, StepDisplayDef>> {
  /** The editors of the behaviour's own options. */
  contentEditors?: readonly ComponentType<BehaviorOptionsEditorProps>[];
}

/**
 * The two behaviour properties bear the same names as those of a step, so one key reads both the
 * definition and the document.
 */
export interface StepKindEditors {
  /** By name, in the order in which they are shown. */
  template: { editors: Record<string, ComponentType<StepFieldEditorProps>> };
  attendeeBehavior: BehaviorDef;
  secondScreenBehavior: BehaviorDef;
}

const question: ContentItemDef = { type: 'question', editor: QuestionDisplayEditor };
const answer: ContentItemDef = { type: 'answer', editor: UserFillAnswerEditor };
/**
 * Has no editor of its own, so editing such an item in the preview passes on an undefined
 * component.
 */
const userAnswer: ContentItemDef = { type: 'useranswer' };
const answers: ContentItemDef = { type: 'answers', editor: AnswersItemsEditor };
const tagCloud: ContentItemDef = { type: 'tagcloud', editor: TagCloudEditor };
const qrCode: ContentItemDef = { type: 'qrcode', inline: QRCodeEditor };
/**
 * The preview takes `inline` before `editor`, so `BubblesEditor` is the one it would open.
 */
const bubbles: ContentItemDef = { type: 'bubbles', inline: BubblesEditor, editor: ChartEditor };
const charts: ContentItemDef[] = [
  { type: 'piechart', editor: ChartEditor },
  { type: 'barchart', editor: ChartEditor },
];

/** Every display takes texts, pictures and HTML besides its own types. */
const displayOf = (...own: ContentItemDef[]): StepDisplayDef => ({
  contents: [
    { type: 'text', editor: TextEditor },
    { type: 'picture', editor: PictureEditor },
    ...own,
    { type: 'html', editor: HtmlEditor },
  ],
});

/**
 * Leaves out 'afterAnswer', so no tab appears for it on a second screen. Bubbles are accepted in
 * the background of 'display' only, not among the contents.
 */
const secondScreenOf = (...own: ContentItemDef[]): BehaviorDef => ({
  display: { ...displayOf(...own), background: [bubbles] },
  afterEnd: displayOf(...own),
});

const titleEditors = { title: StepTitleEditor };
const questionEditors = { ...titleEditors, question: QuestionEditor };
/**
 * The spreads fix the order on screen: title, question, multiselect, answers.
 */
const choiceEditors = { ...questionEditors, multiselect: MultiselectEditor, answers: AnswersEditor };

/**
 * The `Record` type demands an entry for every `StepKind`, so a new kind fails to compile until it
 * is described here. A display left out, such as 'afterEnd' for Display, gets no tab.
 * `displayOf()` without arguments still accepts text, pictures and HTML.
 */
export const stepKindCatalog: Record<StepKind, StepKindEditors> = {
  ClosedQuestion: {
    template: { editors: choiceEditors },
    attendeeBehavior: {
      display: displayOf(question, answer),
      afterAnswer: displayOf(question, userAnswer, ...charts),
      afterEnd: displayOf(question, answers, ...charts),
    },
    secondScreenBehavior: secondScreenOf(question, answers, ...charts),
  },
  OpenTextQuestion: {
    template: { editors: questionEditors },
    attendeeBehavior: {
      display: displayOf(question, { type: 'answer' }),
      afterAnswer: displayOf(question, userAnswer),
      afterEnd: displayOf(question),
    },
    secondScreenBehavior: {
      ...secondScreenOf({ type: 'livemessagewall', editor: LiveMessageWallEditor }, question),
      contentEditors: [OpenTextQuestionBehaviorEditor],
    },
  },
  OpenTextKeyword: {
    template: { editors: { ...questionEditors, keyword: KeywordsEditor } },
    attendeeBehavior: {
      display: displayOf(question, answer),
      afterAnswer: displayOf(question, userAnswer),
      afterEnd: displayOf(question),
    },
    secondScreenBehavior: secondScreenOf(question, tagCloud),
  },
  Keywords: {
    template: { editors: choiceEditors },
    attendeeBehavior: {
      display: displayOf(question, answer),
      afterAnswer: displayOf(question, userAnswer),
      afterEnd: displayOf(question, { type: 'answers' }),
    },
    secondScreenBehavior: secondScreenOf(question, answers, tagCloud, ...charts),
  },
  Poke: {
    template: { editors: titleEditors },
    attendeeBehavior: { display: displayOf({ type: 'poke' }), afterEnd: displayOf() },
    secondScreenBehavior: secondScreenOf(qrCode),
  },
  Display: {
    template: { editors: titleEditors },
    attendeeBehavior: { display: displayOf() },
    secondScreenBehavior: { display: displayOf(qrCode) },
  },
};

/** Takes a kind in any letter case. */
export function editorFor(kind: string | null | undefined): StepKindEditors | undefined {
  // 'CLOSEDQUESTION' and 'ClosedQuestion' both compare as 'closedquestion'. A null or undefined
  // kind becomes undefined, which equals no name, so the result is undefined as for an unknown
  // kind.
  return Object.entries(stepKindCatalog).find(([name]) => name.toLowerCase() === kind?.toLowerCase())?.[1];
}

/**
 * Has the shape of an entry's attendee side but stands outside the catalogue, so `editorFor` never
 * returns it. Its one display takes only text, pictures and HTML.
 */
export const liveWaitingStep = { attendeeBehavior: { display: displayOf() } };
