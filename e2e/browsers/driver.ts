/** What the journeys need of a browser. Both protocols offer it; `Screen` builds the rest on it. */
export interface Driver {
  go(url: string): Promise<void>;
  /** Evaluates an expression in the current window and returns its text. */
  evaluate(expression: string): Promise<string>;
  /** Clicks a point of the viewport as a user would. */
  click(x: number, y: number): Promise<void>;
  type(text: string): Promise<void>;
  windows(): Promise<string[]>;
  /** Sends what follows to this window. */
  use(window: string): Promise<void>;
  /** A PNG in Base64. */
  screenshot(): Promise<string>;
  close(): Promise<void>;
}

/** Starts a browser in a folder of its own, to which it also saves its downloads. */
export type StartBrowser = (folder: string) => Promise<Driver>;

/** The steps of a click and of typed text, in the form that both protocols share. */
export const clickAt = (x: number, y: number) => [
  {
    type: 'pointer',
    id: 'mouse',
    actions: [
      { type: 'pointerMove', x: Math.round(x), y: Math.round(y), duration: 0 },
      { type: 'pointerDown', button: 0 },
      { type: 'pointerUp', button: 0 },
    ],
  },
];

export const typeText = (text: string) => [
  {
    type: 'key',
    id: 'keyboard',
    actions: Array.from(text).flatMap((value) => [
      { type: 'keyDown', value },
      { type: 'keyUp', value },
    ]),
  },
];
