/*
 * Decides what the second screen shows. While the live is active and has a current step, that step
 * is laid out from its second-screen behaviour, with the catalogue supplying the component for
 * each kind of content. Otherwise an invitation stands there, with a QR code for joining, or a
 * closing line once the live has run.
 */
import './SecondScreen.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { PictureDisplay, QuestionDisplay, TextDisplay } from '../display/basicContents.tsx';
import type { ContentCatalog, LiveProps, StepProps } from '../display/displayTypes.ts';
import { LiveContainer } from '../display/LiveContainer.tsx';
import { LiveSessionDisplay } from '../display/LiveSessionDisplay.tsx';
import { Step } from '../display/Step.tsx';
import { StepContentHolder } from '../display/StepContentHolder.tsx';
import { liveStepState, type SecondScreenData } from '../liveRecords.ts';
import { BarChartDisplay, HorizontalBarChartDisplay } from '../results/BarChartDisplay.tsx';
import { ClosedQuestionAnswersDisplay } from '../results/ClosedQuestionAnswersDisplay.tsx';
import { PieChartDisplay } from '../results/PieChartDisplay.tsx';
import { BubblesDisplay } from './BubblesDisplay.tsx';
import { fitType } from './fitType.ts';
import { LiveMessageWall, ShownQuestion } from './LiveMessageWall.tsx';
import { QRCodeDisplay } from './QRCodeDisplay.tsx';
import { TagCloudDisplay } from './TagCloudDisplay.tsx';

export interface SecondScreenProps extends LiveProps {
  secondScreenData?: SecondScreenData | null | undefined;
}

/**
 * PieChartDisplay looks for the key `answers` in a content's `showAs` to decide on its legend, so
 * a new name here must be changed there too.
 */
const contentCatalog: ContentCatalog = {
  text: TextDisplay,
  picture: PictureDisplay,
  question: QuestionDisplay,
  answers: ClosedQuestionAnswersDisplay,
  piechart: PieChartDisplay,
  barchart: BarChartDisplay,
  barcharthorizontal: HorizontalBarChartDisplay,
  bubbles: BubblesDisplay,
  tagcloud: TagCloudDisplay,
  livemessagewall: LiveMessageWall,
  qrcode: QRCodeDisplay,
};

function SecondScreenStep({ secondScreenData, ...props }: StepProps & SecondScreenProps) {
  const { currentStep, currentStepEnded, editMode } = props;
  // In edit mode an ended step selects `afterEnd` even while the behaviour has none, so the
  // `display` passed on below can be undefined.
  const behavior = currentStep.secondScreenBehavior;
  // An ended step without an after-end display stays as it is, unless that display is the one being edited.
  const displayname = currentStepEnded && (behavior?.afterEnd || editMode) ? 'afterEnd' : 'display';
  // The question comes with the screen's data and not with the step, so its step id is compared
  // first. One that belongs to another step stays hidden. Its key mounts the next question afresh.
  const question = secondScreenData?.showQuestion;
  return (
    <>
      <LiveSessionDisplay
        {...props}
        className="secondscreenstep"
        columnRef={fitType}
        behavior={behavior}
        contentCatalog={contentCatalog}
        displayname={displayname}
        display={behavior?.[displayname]}
      />
      {question?.liveSessionStepId === currentStep.id && question && (
        <ShownQuestion key={question.id} message={question} behavior={behavior} />
      )}
    </>
  );
}

/** Whether a stopped live has run. One that has not started, or was reset, has no step that did. */
const isOver = ({ livesession, isActive, currentStep }: SecondScreenProps) =>
  !isActive &&
  Boolean(currentStep || livesession?.liveSessionSteps?.some((step) => liveStepState(step) !== 'Waiting'));

/**
 * An active live without a current step also ends up here and still invites, because `isOver`
 * requires a stopped one. The QR code gets no `displayBloc`, so it encodes the URL for attendees.
 */
function Invitation(props: SecondScreenProps) {
  return (
    <Step className="invitation" theme={props.livesession?.secondScreen?.defaultThemeId}>
      {isOver(props) ? (
        <AppTextLabel component="h1" i18n="livesession.liveclosed" />
      ) : (
        <>
          <AppTextLabel component="h1" i18n="livesession.wall.join" />
          <QRCodeDisplay livesessionid={props.livesessionid} />
        </>
      )}
    </Step>
  );
}

/** What the hall sees: the current step, or how to join while there is none yet. */
export function SecondScreen(props: SecondScreenProps) {
  const { livesession, isActive, currentStep, editMode } = props;
  const defaultThemeId = livesession?.secondScreen?.defaultThemeId;
  // The step's id in the key mounts the contents anew for each step. State kept inside, such as
  // the total that BubblesDisplay has seen, therefore doesn't carry over to the next step.
  return (
    <LiveContainer className="secondscreen" configuration={livesession?.secondScreen} editMode={editMode}>
      {isActive && currentStep ? (
        <StepContentHolder
          key={`content${currentStep.id}`}
          transition={currentStep.secondScreenBehavior?.transition}
        >
          <SecondScreenStep {...props} currentStep={currentStep} defaultThemeId={defaultThemeId} />
        </StepContentHolder>
      ) : (
        <StepContentHolder key="invitation">
          <Invitation {...props} />
        </StepContentHolder>
      )}
    </LiveContainer>
  );
}
