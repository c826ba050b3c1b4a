import type { LiveDisplayConfiguration, StepBehavior, StepKind, StepTemplate } from './stepDocuments.ts';

export interface LiveSession {
  id: string;
  title?: string | null;
  status?: 'Draft' | 'Published';
  sessionId?: string | null;
  /** Started and not stopped. */
  isActive?: boolean;
  allowAnonymous?: boolean;
  /** Only meaningful with a `sessionId`. */
  onlyForRegistered?: boolean;
  configuration?: LiveDisplayConfiguration | null;
  secondScreen?: LiveDisplayConfiguration | null;
  liveSessionSteps?: LiveSessionStep[] | null;
}

export interface LiveSessionStep {
  id: string;
  liveSessionId?: string;
  stepKind: StepKind;
  title?: string | null;
  /** The live's current step; there is at most one. */
  isActive?: boolean;
  /** Answering is closed. */
  isEnded?: boolean;
  template?: StepTemplate | null;
  attendeeBehavior?: StepBehavior | null;
  secondScreenBehavior?: StepBehavior | null;
  /** Empty for a step without answers. */
  results?: { stepResult?: StepResult | null }[] | null;
}

export type LiveStepState = 'Waiting' | 'Running' | 'Ended' | 'Past';

export function liveStepState({
  isActive,
  isEnded,
}: Pick<LiveSessionStep, 'isActive' | 'isEnded'>): LiveStepState {
  if (isActive) return isEnded ? 'Ended' : 'Running';
  return isEnded ? 'Past' : 'Waiting';
}

/** One field by step kind; a poke has none. */
export interface AnswerBody {
  /** Item ids, in the order they were picked. */
  selected?: string[];
  question?: string;
  keyword?: string;
}

export interface LiveAnswer {
  eventId?: string;
  liveSessionId?: string;
  liveSessionStepId: string;
  /** Identifies the device in this live, not the person. */
  userId?: string;
  userLng?: string;
  answer: AnswerBody;
}

export interface KeywordResult {
  id: string;
  keyword: string;
  /** In lower case and without accents. */
  reduced: string;
  total: number;
}

export interface StepResult {
  total?: number;
  /** By item id. */
  answers?: Record<string, { total: number } | undefined> | null;
  keywords?: KeywordResult[] | null;
}

/** The moderation states of an open answer, with the codes that requests use. */
export const LiveAnswerStatus = { Draft: 0, Rejected: 1, Published: 2, Processed: 3 } as const;
export type LiveAnswerStatusName = keyof typeof LiveAnswerStatus;
export type LiveAnswerStatusCode = (typeof LiveAnswerStatus)[LiveAnswerStatusName];

export interface OpenTextAnswer {
  id: string;
  liveSessionStepId: string;
  status?: LiveAnswerStatusName;
  answerDate?: string;
  displayName?: string | null;
  answer: { question?: string };
}

/** What the board pushes to the second screen: an answer to put forward, or null to hide it. */
export interface SecondScreenData {
  showQuestion: OpenTextAnswer | null;
}

export interface LiveSessionState {
  /** As the hub spells it. */
  liveSessionId?: string;
  /** As the board and the editors' preview spell it. */
  livesessionid?: string;
  eventid?: string;
  detail?: {
    liveSessionStepId?: string | null;
    isEnded?: boolean;
    isLiveActive?: boolean;
    isLiveEnded?: boolean;
    data?: StepResult | null;
  } | null;
}
