import type { ComponentType, MouseEvent, RefCallback } from 'react';
import type {
  AnswerBody,
  LiveAnswer,
  LiveSession,
  LiveSessionState,
  LiveSessionStep,
  OpenTextAnswer,
} from '../liveRecords.ts';
import type {
  AreaName,
  ContentType,
  DisplayName,
  StepBehavior,
  StepContentItem,
  StepDisplay,
} from '../stepDocuments.ts';

/** "editsection" and "add" concern an area; the others concern an item. */
export type EditAction = 'edit' | 'editstyle' | 'delete' | 'moveup' | 'movedown' | 'editsection' | 'add';

export type OnEditContent = (
  event: MouseEvent<HTMLElement>,
  anchor: HTMLElement,
  action: EditAction,
  behavior: StepBehavior | null | undefined,
  display: StepDisplay | null | undefined,
  displayname: DisplayName,
  area: AreaName,
  item?: StepContentItem,
) => void;

/** What the player and the second screen are given, by their pages or by the editors' preview. */
export interface LiveProps {
  eventid?: string | undefined;
  livesessionid: string;
  livesession: LiveSession | null | undefined;
  /** The live is running. */
  isActive?: boolean | undefined;
  currentStep?: LiveSessionStep | null | undefined;
  currentStepEnded?: boolean | undefined;
  /** This device's answers to the current step. */
  currentStepAnswers?: LiveAnswer[] | null | undefined;
  livesessionstate?: LiveSessionState | null | undefined;
  datasource?: {
    getPublishedAnswers(
      eventId: string | undefined,
      liveId: string,
      stepId: string,
    ): Promise<OpenTextAnswer[] | null | undefined>;
  };
  /** Answers `currentStep`, even once another step has become current. */
  onAddAnswer?: ((answer: AnswerBody) => Promise<unknown>) | undefined;
  /** The text typed for a step and not sent yet, by the step's id: a step that closes may open again. */
  drafts?: Map<string, string> | undefined;
  isPreview?: boolean | undefined;
  editMode?: boolean | undefined;
  onEditContent?: OnEditContent | undefined;
}

export interface StepProps extends LiveProps {
  currentStep: LiveSessionStep;
  defaultThemeId?: string | null | undefined;
}

export type ContentCatalog = Partial<Record<ContentType, ComponentType<ContentProps>>>;

export interface DisplayProps extends StepProps {
  behavior: StepBehavior | null | undefined;
  display: StepDisplay | null | undefined;
  displayname: DisplayName;
  contentCatalog: ContentCatalog;
  className?: string | undefined;
  /** Given each part of the display that has a height of its own: the columns, or else the areas as one. */
  columnRef?: RefCallback<HTMLElement> | undefined;
}

export interface ContentProps extends DisplayProps {
  displayBloc: StepContentItem;
  sectionname: AreaName;
}
