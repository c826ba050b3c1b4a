import type { History } from 'history';
import { guardNavigation } from '#app/components/overlays/navigationGuards.ts';
import type { PopoverDismissManager } from '#app/components/overlays/PopoverContext.ts';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

export interface UnsavedWork {
  exists(): boolean;
  /** Asks the user. */
  mayDiscard(): Promise<boolean>;
}

/** All unsaved work of one page or popover, so that leaving it asks a single question. */
class LeaveQuestion {
  readonly #works = new Set<UnsavedWork>();
  readonly #connect: (question: LeaveQuestion) => () => void;
  #disconnect: (() => void) | undefined;
  #isAsking = false;

  /** `connect` makes the page or the popover ask, and returns a function that ends this. */
  constructor(connect: (question: LeaveQuestion) => () => void) {
    this.#connect = connect;
  }

  add(work: UnsavedWork): () => void {
    this.#works.add(work);
    this.#disconnect ??= this.#connect(this);
    return () => {
      this.#works.delete(work);
      if (this.#works.size > 0) return;
      this.#disconnect?.();
      this.#disconnect = undefined;
    };
  }

  find = (): UnsavedWork | undefined => [...this.#works].find((work) => work.exists());

  mayLeave = async (): Promise<boolean> => {
    // The back button reaches what is behind the question.
    if (this.#isAsking) return false;
    const work = this.find();
    if (!work) return true;
    this.#isAsking = true;
    try {
      return await work.mayDiscard();
    } finally {
      this.#isAsking = false;
    }
  };
}

const questions = new WeakMap<object, LeaveQuestion>();

function questionOf(place: object, connect: (question: LeaveQuestion) => () => void): LeaveQuestion {
  const question = questions.get(place) ?? new LeaveQuestion(connect);
  questions.set(place, question);
  return question;
}

/** Guards a popover against closing without a result. Returns a function that ends this. */
export const guardPopover = (popover: PopoverDismissManager, work: UnsavedWork) =>
  questionOf(popover, ({ mayLeave }) => popover.addCanCloseHandler(mayLeave)).add(work);

/** Guards the page against navigations. Returns a function that ends this. */
export const guardPage = (history: History, work: UnsavedWork) =>
  questionOf(history, (question) =>
    guardNavigation(history, (location, action, proceed) => {
      const keepsPage = action === 'REPLACE' || isSamePage(location.pathname, history.location.pathname);
      if (keepsPage || !question.find()) return true;
      question.mayLeave().then((isConfirmed) => isConfirmed && proceed());
      return false;
    }),
  ).add(work);
