import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import type { Submission } from './payment/submission.ts';
import type { PurchaseDisplay, PurchaseTemplates } from './purchaseSettings.ts';

export const PurchaseStep = { Basket: 0, OrderDetail: 1, Tickets: 2, Summary: 3, Payment: 4 } as const;
export const nbSteps = Object.keys(PurchaseStep).length;

/** The prefix of a sub-step's text keys. */
export const stepTextPrefix = (index: number) => `registration.personpurchase.step${index + 1}`;

/** Whether the next sub-step may be entered. While "checking", a press on Next waits for the outcome. */
export type Gate = 'open' | 'closed' | 'checking';

export interface PurchaseNavigation {
  currentPurchaseStep: number;
  /** By index, whether a sub-step may be entered by a forward move. */
  stepsEnabled: readonly boolean[];
  /** Next was pressed and waits for an order check. */
  isWaiting: boolean;
  /** Hides both footer buttons. */
  disableNav: boolean;
}

export interface PurchaseStepManager {
  setGate(gate: Gate): void;
  /** Every sub-step after the basket must be passed again. */
  basketChanged(): void;
  /** How often Next was refused on the current sub-step. */
  refusals: number;
  /** The order that "Proceed to payment" sent. */
  submission: Submission | undefined;
}

export interface PurchaseStepProps extends RegistrationStepProps {
  currentStep: PurchaseNavigation;
  stepmgr: PurchaseStepManager;
  display: PurchaseDisplay;
  templates: AsyncState<PurchaseTemplates>;
}

/** The sub-step that a URL leads to. The payment is entered by its button only. */
export function stepOfUrl(value: string | undefined, stepsEnabled: readonly boolean[]): number {
  const index = Math.min(Number.parseInt(value ?? '', 10) || 0, PurchaseStep.Summary);
  return index > 0 && isEnabled(index, stepsEnabled) ? index : PurchaseStep.Basket;
}

export const isEnabled = (index: number, stepsEnabled: readonly boolean[]): boolean =>
  index < stepsEnabled.length && stepsEnabled.slice(0, index + 1).every(Boolean);

const gates = { idle: 'closed', loading: 'checking', error: 'closed', success: 'open' } as const;

/** The gate of a sub-step that only waits for its order check. */
export const gateOf = ({ status }: AsyncState<unknown>): Gate => gates[status];
