import type { RefObject } from 'react';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import type { OrderCheckResult } from './order/orderTypes.ts';
import type { OnlineOrder, Submission } from './payment/submission.ts';
import type { PurchaseDisplay, PurchaseTemplates } from './purchaseSettings.ts';

export const PurchaseStep = { Basket: 0, OrderDetail: 1, Tickets: 2, Summary: 3, Payment: 4 } as const;
export const nbSteps = Object.keys(PurchaseStep).length;

/** The query parameter with the index of the sub-step. */
export const stepKey = 'purchasestep';

interface StepTexts {
  /** On its marker in the header. */
  stickerTextKey: string;
  pretitleTextKey: string;
  titleTextKey: string;
  descriptionTextKey: string;
  /** On the buttons below it. */
  previousTextKey?: string;
  nextTextKey?: string;
}

/** By the index of the sub-step. */
export const stepTexts: readonly StepTexts[] = [
  {
    stickerTextKey: 'registration.personpurchase.step1.sticker',
    pretitleTextKey: 'registration.personpurchase.step1.pretitle',
    titleTextKey: 'registration.personpurchase.step1.title',
    descriptionTextKey: 'registration.personpurchase.step1.description',
    nextTextKey: 'registration.personpurchase.step1.next',
  },
  {
    stickerTextKey: 'registration.personpurchase.step2.sticker',
    pretitleTextKey: 'registration.personpurchase.step2.pretitle',
    titleTextKey: 'registration.personpurchase.step2.title',
    descriptionTextKey: 'registration.personpurchase.step2.description',
    previousTextKey: 'registration.personpurchase.step2.previous',
    nextTextKey: 'registration.personpurchase.step2.next',
  },
  {
    stickerTextKey: 'registration.personpurchase.step3.sticker',
    pretitleTextKey: 'registration.personpurchase.step3.pretitle',
    titleTextKey: 'registration.personpurchase.step3.title',
    descriptionTextKey: 'registration.personpurchase.step3.description',
    previousTextKey: 'registration.personpurchase.step3.previous',
    nextTextKey: 'registration.personpurchase.step3.next',
  },
  {
    stickerTextKey: 'registration.personpurchase.step4.sticker',
    pretitleTextKey: 'registration.personpurchase.step4.pretitle',
    titleTextKey: 'registration.personpurchase.step4.title',
    descriptionTextKey: 'registration.personpurchase.step4.description',
    previousTextKey: 'registration.personpurchase.step4.previous',
    nextTextKey: 'registration.personpurchase.step4.next',
  },
  {
    stickerTextKey: 'registration.personpurchase.step5.sticker',
    pretitleTextKey: 'registration.personpurchase.step5.pretitle',
    titleTextKey: 'registration.personpurchase.step5.title',
    descriptionTextKey: 'registration.personpurchase.step5.description',
    previousTextKey: 'registration.personpurchase.step5.previous',
  },
];

/**
 * Whether the next sub-step may be entered. While "pending", a press on Next waits for the order check. A function
 * repeats the check that has failed, and a press waits for that one.
 */
export type AllowNext = boolean | 'pending' | (() => void);

export interface PurchaseNavigation {
  currentPurchaseStep: number;
  nbSteps: number;
  /** By index, whether a sub-step may be entered by a forward move. */
  stepsEnabled: readonly boolean[];
  allowNext: AllowNext;
  /** Next was pressed and waits for an order check. */
  isWaiting: boolean;
  /** Hides both footer buttons, while an order is being sent and once it is accepted. */
  disableNav: boolean;
}

export interface PurchaseStepManager {
  allowNext(flag: AllowNext): void;
  /** The current sub-step's handler for a refused Next. */
  onInvalidNext: RefObject<(() => void) | null>;
  /** Has the server check the order being rendered. `useOrderCheck` decides whether the response still counts. */
  checkOrder(): Promise<OrderCheckResult>;
  /** Resolves with whether no order uses the e-mail address yet. */
  checkEmailUnicity(mail: string): Promise<boolean | undefined>;
  /** Every sub-step after the basket must be passed again. */
  basketChanged(): void;
  /** The order that "Proceed to payment" sent. */
  submission: Submission | undefined;
  /** The buyer is back from the payment provider without its redirect. */
  comeBack(): void;
  /** Takes the buyer to the payment provider again. */
  resume(order: OnlineOrder): void;
  /** Leaves the order that was sent, paid or not, and returns to the basket. */
  startAgain(): void;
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

/** Next follows the order check of a sub-step that waits for nothing else. */
export function allowNextAfter({ status, retry }: AsyncState<unknown>): AllowNext {
  if (status === 'error') return retry;
  return status === 'loading' ? 'pending' : status === 'success';
}
