/*
 * Chooses how an attendee sees a step. The kind of the step selects an entry in a table, which
 * holds its class, the contents a display can use and a fallback. How often that kind can be
 * answered, together with the answers given and the end of the step, then decides which display of
 * the attendee behaviour applies. LiveSessionDisplay gets that display with the catalogue, while a
 * step without a display before answering shows its fallback in a plain Step.
 */
import './StepView.css';
import type { FunctionComponent } from 'react';
import { PictureDisplay, QuestionDisplay, TextDisplay } from '../display/basicContents.tsx';
import type { ContentCatalog, StepProps } from '../display/displayTypes.ts';
import { HtmlDisplay } from '../display/HtmlDisplay.tsx';
import { LiveSessionDisplay } from '../display/LiveSessionDisplay.tsx';
import { Step } from '../display/Step.tsx';
import { BarChartDisplay, HorizontalBarChartDisplay } from '../results/BarChartDisplay.tsx';
import { ClosedQuestionAnswersDisplay } from '../results/ClosedQuestionAnswersDisplay.tsx';
import { PieChartDisplay } from '../results/PieChartDisplay.tsx';
import type { DisplayName, StepKind } from '../stepDocuments.ts';
import { ClosedQuestionAnswerForm, KeywordsAnswerForm } from './ChoiceAnswerForm.tsx';
import { PokeButton } from './PokeButton.tsx';
import { OpenQuestionAnswerForm, OpenTextKeywordAnswerForm } from './TextAnswerForm.tsx';
import { UserAnswerDisplay } from './UserAnswerDisplay.tsx';

interface StepKindView {
  className: string;
  /** How often a device can answer. */
  answers: 'never' | 'once' | 'many';
  contentCatalog: ContentCatalog;
  /** Rendered for a step without a display. */
  Fallback: FunctionComponent<StepProps>;
}

/**
 * Builds the one-field item that HtmlDisplay takes from the html of the template itself.
 */
const TemplateHtml = ({ currentStep }: StepProps) => (
  <HtmlDisplay displayBloc={{ html: currentStep.template?.html }} />
);

const slide: ContentCatalog = { text: TextDisplay, picture: PictureDisplay };

/**
 * For kinds answered by typing. They can be answered again and again, so the form is both the
 * content and the fallback, and the catalogue has neither the device's own answer nor charts.
 */
const typed = (className: string, Form: FunctionComponent<StepProps>): StepKindView => ({
  className,
  answers: 'many',
  contentCatalog: { ...slide, question: QuestionDisplay, answer: Form },
  Fallback: Form,
});

/**
 * For kinds answered by picking from the template's items, so the catalogue adds the device's
 * picks and the results per item. The entries of more are spread last and would replace one of the
 * same name.
 */
const picked = (
  className: string,
  Form: FunctionComponent<StepProps>,
  more?: ContentCatalog,
): StepKindView => ({
  className,
  answers: 'once',
  contentCatalog: {
    ...slide,
    question: QuestionDisplay,
    answer: Form,
    useranswer: UserAnswerDisplay,
    answers: ClosedQuestionAnswersDisplay,
    piechart: PieChartDisplay,
    barchart: BarChartDisplay,
    ...more,
  },
  Fallback: Form,
});

/**
 * The Record type demands an entry for each StepKind, so a new kind doesn't compile until it is
 * added here.
 */
const views: Record<StepKind, StepKindView> = {
  Display: { className: 'displaystep', answers: 'never', contentCatalog: slide, Fallback: TemplateHtml },
  Poke: {
    className: 'pokestep',
    answers: 'many',
    contentCatalog: { ...slide, answer: PokeButton, poke: PokeButton },
    Fallback: TemplateHtml,
  },
  ClosedQuestion: picked('closedquestionstep', ClosedQuestionAnswerForm, {
    barcharthorizontal: HorizontalBarChartDisplay,
  }),
  Keywords: picked('keywordsstep', KeywordsAnswerForm),
  OpenTextQuestion: typed('opentextquestionstep', OpenQuestionAnswerForm),
  OpenTextKeyword: typed('opentextkeywordstep', OpenTextKeywordAnswerForm),
};

/**
 * The order of the tests matters. A closed question that is answered and has ended gives afterEnd,
 * because the end is tested before the answers. A Display step gives display even after its end,
 * because it is tested first. An open question with answers stays at display, except in the
 * preview.
 */
function displayNameOf({ answers }: StepKindView, props: StepProps): DisplayName {
  if (answers === 'never') return 'display';
  if (props.currentStepEnded) return 'afterEnd';
  // The editors offer an after-answer display for typed answers too, so the preview has to show it.
  return props.currentStepAnswers?.length && (answers === 'once' || props.isPreview)
    ? 'afterAnswer'
    : 'display';
}

/** A step as the attendee sees it: before answering, after answering, or after its end. */
export function StepView(props: StepProps) {
  const { stepKind, attendeeBehavior: behavior } = props.currentStep;
  // The kind comes from received data, so it may be absent or unknown to this table. Only own keys
  // count, or a name that objects inherit, such as toString, would pass as a kind.
  if (!Object.hasOwn(views, stepKind))
    return <Step className="stepnotfound">This step does not exists...</Step>;
  const view = views[stepKind];
  const displayname = displayNameOf(view, props);
  const display = behavior?.[displayname];
  // The fallback stands in for the display before answering and for no other. A missing
  // afterAnswer or afterEnd goes on to LiveSessionDisplay as undefined, and so does a missing
  // display in edit mode.
  if (displayname === 'display' && !display && !props.editMode) {
    return (
      <Step className={view.className} theme={props.defaultThemeId}>
        <view.Fallback {...props} />
      </Step>
    );
  }
  return (
    <LiveSessionDisplay
      {...props}
      behavior={behavior}
      className={view.className}
      contentCatalog={view.contentCatalog}
      displayname={displayname}
      display={display}
    />
  );
}
