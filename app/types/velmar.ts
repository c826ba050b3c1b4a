import type { MemoryHistory } from 'history';
import type { AppConfig, VisualConfiguration } from './config.ts';

/**
 * The global object that the configuration script creates and the app extends: the API for content injected into
 * pages. Services declare their properties by merging into this interface.
 */
export interface Velmar {
  config?: AppConfig;
  visualconf?: VisualConfiguration;
  history?: Pick<
    MemoryHistory,
    'push' | 'replace' | 'go' | 'back' | 'forward' | 'listen' | 'block' | 'location' | 'action' | 'createHref'
  >;
  [property: string]: unknown;
}

declare global {
  interface Window {
    /** Set by index.html when the browser is too old or a start-up file is missing, which the page then says. */
    startFailed?: boolean;
    failStart?(): void;
    velmar?: Velmar;
    /** Whether the layouts show a back button of their own inside the phone shell. */
    allowBackBtn?: boolean;
    until?: (test: () => unknown, action: () => void, delay?: number) => void;
    /** Set by a hosting page only: hides every feature that needs a signed-in user. */
    disableAuthenticatedFeatures?: boolean;
    /** Set by a hosting page only: a preloaded store state. */
    INITIAL_STATE?: unknown;
  }
}
