import type { SetUp } from './configuration.ts';
import type { Observer } from './faults.ts';
import type { Hub } from './hub.ts';
import type { IdentitySettings } from './identity/provider.ts';
import type { IdentityServers } from './identity/server.ts';
import type { PlatformStore } from './store.ts';

/** A running local platform: identity servers, APIs, realtime hub, media and the app's pages on one origin. */
export interface Sandbox {
  url: string;
  platform: PlatformStore;
  hub: Hub;
  identity: IdentitySettings;
  issueToken: IdentityServers['issueToken'];
  /** What the configuration script starts; may be changed between two loads of the page. */
  setUp: SetUp;
  faults: Observer['faults'];
  requests: Observer['requests'];
  close(): Promise<void>;
}
