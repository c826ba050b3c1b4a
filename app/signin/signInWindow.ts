/** Where the identity server shows its pages: one window for one request. */
export interface SignInWindow {
  /** Gives the address, beginning with the redirect, to which the server sends the window back. */
  navigate(url: string, redirect: string): Promise<string>;
  close(): void;
}

export interface NavigatorProvider {
  /** Hidden, for a sign-in that asks nothing. */
  iframe(): SignInWindow;
  /** Opens within the call: browsers block windows that come later than the tap. */
  popup(): SignInWindow;
}

/** Whoever closes the window has changed their mind: nothing went wrong. */
export class SignInCancelled extends Error {}

export class SignInWindowBlocked extends Error {}

/** Nobody can close a hidden window by hand. */
export const hiddenWindowTimeout = 10_000;
