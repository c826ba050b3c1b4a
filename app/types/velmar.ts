import type { MemoryHistory } from 'history';
import type { AppConfig, VisualConfiguration } from './config.ts';

/**
 * The global object that the configuration script makes and the app completes: its members are an interface for
 * content injected into pages. Services that publish members declare them by merging into this interface.
 */
export interface Velmar {
  config?: AppConfig;
  visualconf?: VisualConfiguration;
  history?: Pick<
    MemoryHistory,
    'push' | 'replace' | 'go' | 'back' | 'forward' | 'listen' | 'block' | 'location' | 'action' | 'createHref'
  >;
  [member: string]: unknown;
}

declare global {
  interface Window {
    velmar?: Velmar;
    /** Whether the layouts show a back button of their own inside the phone shell. */
    allowBackBtn?: boolean;
    until?: (test: () => unknown, action: () => void, delay?: number) => void;
    /** Set by a hosting page only: hides every feature that needs a signed-in user. */
    disableAuthenticatedFeatures?: boolean;
    /** Set by a hosting page only: a store state handed over. */
    INITIAL_STATE?: unknown;
  }
}
