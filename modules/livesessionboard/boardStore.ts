import { delay } from '#app/helpers/async/delay.ts';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { coalesced } from '#modules/livesession/shared/coalesced.ts';
import { LiveSessionRealtime } from '#modules/livesession/shared/LiveSessionRealtime.ts';
import type { LiveSession, LiveSessionState } from '#modules/livesession/shared/liveRecords.ts';
import type { LiveSessionBoardDatasource } from './boardDatasource.ts';
import { answerLead, bringsOnlyResults, withResults } from './liveChanges.ts';

const logger = getLogger('LiveSessionBoard');

export interface BoardData {
  live?: LiveSession | undefined;
  /** Undefined until it has been read; "" means that the second screen has no access code. */
  password?: string;
  /** The hub's last state, whatever step it names. */
  currentState?: LiveSessionState | undefined;
  nbClients?: number;
  /** The first load failed. */
  hasFailed?: boolean;
}

/** A state carries its own results, so a stream of votes needs a reload only this often, in milliseconds. */
const votesReloadInterval = 2000;

/** How long the platform may take to store the answers that the hub has counted, in milliseconds. */
const storageLag = 10_000;

/** A response that takes longer may have been lost, so the live itself is asked for, in milliseconds. */
const responseWait = 5000;

type Datasource = Pick<
  LiveSessionBoardDatasource,
  'eventId' | 'liveSessionId' | 'getLiveSession' | 'getSecondScreenPwd'
>;

/** Loads the board's live and keeps it up to date from the hub and from the organiser's own changes. */
export class BoardStore {
  readonly #datasource: Datasource;
  readonly #realtimeHost: string | undefined;
  #data: BoardData = {};
  #onChange: (() => void) | undefined;
  #realtime: LiveSessionRealtime | undefined;
  #stateReceivedAt = 0;
  #wantsPassword = false;
  readonly #watchers = new Set<() => void>();
  /** Counts the organiser's changes: a response requested before the last one is out of date. */
  #revision = 0;

  constructor(datasource: Datasource, realtimeHost: string | undefined) {
    this.#datasource = datasource;
    this.#realtimeHost = realtimeHost;
  }

  getData = (): BoardData => this.#data;

  /** Starts the first load; returns the function that closes the board. */
  open = (onChange: () => void): (() => void) => {
    this.#onChange = onChange;
    this.#load(true);
    return () => {
      this.#onChange = undefined;
      this.#realtime?.shutdown();
      this.#realtime = undefined;
    };
  };

  /** Starts over after a failure. */
  retry = (): Promise<void> => {
    this.#set({ live: undefined, hasFailed: false });
    return this.#load(true);
  };

  reload = (): Promise<void> => this.#load(true);

  /** Shows a change that the server has accepted, then reloads. */
  update = (live: LiveSession, password = this.#data.password): Promise<void> => {
    this.#revision++;
    // The change was made to the live as it was before the request, and votes may have arrived since.
    this.#set({ live: withResults(live, this.#data.currentState), password });
    return this.reload();
  };

  /** Loads the live after a reset. The last state still counts the answers that are gone. */
  reset = (): Promise<void> => {
    this.#revision++;
    this.#set({ currentState: undefined });
    return this.reload();
  };

  /** Takes a state from the hub. */
  receive = (currentState: LiveSessionState): void => {
    const { live } = this.#data;
    // It may be newer than the response that is on its way.
    if (!live) return void this.reload();
    this.#stateReceivedAt = Date.now();
    const patched = withResults(live, currentState);
    this.#set({ currentState, live: patched });
    if (bringsOnlyResults(live, currentState)) this.#loadAfterVotes();
    else this.#load(patched !== live);
  };

  /**
   * Waits for an organiser's request, but no longer than until the live shows its effect, because the response may be
   * lost. Rejects only if the live doesn't show it.
   */
  settle = async (request: Promise<unknown>, isDone: (live: LiveSession) => boolean): Promise<void> => {
    const shown = withResolvers<void>();
    const isShown = () => Boolean(this.#data.live && isDone(this.#data.live));
    // It was so already, and proves nothing.
    if (isShown()) return void (await request);
    const watch = () => isShown() && shown.resolve();
    this.#watchers.add(watch);
    // Without the hub, nothing else tells.
    const timer = setInterval(this.reload, responseWait);
    try {
      await Promise.race([request, shown.promise]);
    } catch (error) {
      await Promise.race([this.reload(), delay(responseWait)]);
      if (!isShown()) throw error;
    } finally {
      clearInterval(timer);
      this.#watchers.delete(watch);
    }
  };

  #set(changes: BoardData): void {
    this.#data = { ...this.#data, ...changes };
    for (const watch of this.#watchers) watch();
    this.#onChange?.();
  }

  #load(withPassword: boolean): Promise<void> {
    this.#wantsPassword ||= withPassword;
    return this.#loadInTurn();
  }

  #isAhead(live: LiveSession, state: LiveSessionState | undefined): boolean {
    const lead = answerLead(live, state);
    return lead === 0 || (lead > 0 && Date.now() - this.#stateReceivedAt < storageLag);
  }

  readonly #loadInTurn = coalesced(async () => {
    if (!this.#onChange) return;
    const revision = this.#revision;
    const { live: shown, currentState: stateBefore } = this.#data;
    if (this.#wantsPassword) this.#loadPassword();
    this.#wantsPassword = false;
    try {
      const live = await this.#datasource.getLiveSession();
      if (revision !== this.#revision) return;
      const { currentState } = this.#data;
      // Without the hub, the last state is older than what was loaded, and would hide it.
      const isLatest = currentState !== stateBefore || this.#isAhead(live, currentState);
      this.#set({
        hasFailed: false,
        ...(isLatest ? { live: withResults(live, currentState) } : { live, currentState: undefined }),
      });
      this.#follow();
    } catch (error) {
      logger.error('cannot load the live', error);
      if (!shown) this.#set({ hasFailed: true });
    }
  });

  /** Apart from the live's queue, so that a password that never comes holds nothing up. */
  readonly #loadPassword = coalesced(async () => {
    const revision = this.#revision;
    try {
      const response = await this.#datasource.getSecondScreenPwd();
      if (revision === this.#revision) this.#set({ password: response?.password ?? '' });
    } catch (error) {
      logger.error('cannot read the access code', error);
    }
  });

  readonly #loadAfterVotes = throttled(() => this.#load(true), votesReloadInterval);

  #follow(): void {
    if (this.#realtime || !this.#onChange) return;
    const { eventId, liveSessionId } = this.#datasource;
    this.#realtime = new LiveSessionRealtime(this.#realtimeHost, eventId, liveSessionId, true, true);
    this.#realtime.onNbClients = ({ nbclients }) => this.#set({ nbClients: nbclients });
    // Another board has edited the live, or the connection is back.
    this.#realtime.onRefreshLive = this.reload;
  }
}
