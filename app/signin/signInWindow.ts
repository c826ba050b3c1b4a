/** A window that shows the identity server's pages for a single request. */
export interface SignInWindow {
  /** Opens `url` and resolves with the URL that the server redirects to, which starts with `redirect`. */
  navigate(url: string, redirect: string): Promise<string>;
  /** Brings a window that the user has lost behind others to the front. */
  focus?(): void;
  close(): void;
}

export interface NavigatorProvider {
  /** A hidden window, for silent sign-in. */
  iframe(): SignInWindow;
  /** Opens synchronously, because browsers block popups opened after the user's gesture. */
  popup(): SignInWindow;
}

/** The user cancelled the sign-in. This is not a failure. */
export class SignInCancelled extends Error {}

/** The server has no session, and signs no visitor in either. */
export class LoginRequired extends Error {}

export class SignInWindowBlocked extends Error {}

/** Hidden windows time out, because the user cannot close them. */
export const hiddenWindowTimeout = 10_000;
