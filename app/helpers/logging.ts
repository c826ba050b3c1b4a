/*
 * Keeps a tree of named loggers under one root and hands the messages that pass a logger's level
 * to appenders. getLogger finds a logger in the registry or creates it, with any missing
 * ancestors, from its dotted name. Setting a level saves it through the persistence hook, if there
 * is one, and then refreshes the log methods of that logger and of all below it. The root stays
 * off until it is given a level.
 */
import type { LogContext } from '#app/types/state.ts';
import {
  formatLog,
  type LogFormatter,
  type LogLevel,
  LogLevels,
  loggingLevelStringToEnum,
  loggingLevelToString,
} from './loggingLevels.ts';

type LogOperation = (message: unknown, ...args: unknown[]) => void;

const operations = ['verbose', 'debug', 'info', 'warn', 'error'] as const;

/** A logger, optionally bound to a context. */
export interface ContextLogger extends Readonly<Record<(typeof operations)[number], LogOperation>> {
  log(message: unknown, level: LogLevel, args?: unknown, context?: LogContext): void;
}

export interface LogAppender {
  log(logger: Logger, message: unknown, level: LogLevel, args?: unknown, context?: LogContext): void;
}

/** Persists each logger's level across restarts. */
export interface LogPersistence {
  load(loggerName: string): Promise<LogLevel | undefined>;
  save(loggerName: string, level: LogLevel): Promise<void>;
}

const rootName = '@@root@@';
const registry = new Map<string, Logger>();
let persistence: LogPersistence | undefined;

/**
 * One shared function, because context recognises a disabled method by comparing it with this one.
 */
const silent: LogOperation = () => {};

export class Logger implements ContextLogger {
  readonly name: string;
  readonly parent: Logger | undefined;
  readonly appenders: LogAppender[] = [];

  // Swapped for no-ops while their level is off: a silent call costs nothing.
  verbose = silent;
  debug = silent;
  info = silent;
  warn = silent;
  error = silent;

  #ownLevel: LogLevel | undefined;

  constructor(name: string, parent?: Logger) {
    this.name = name;
    this.parent = parent;
    registry.set(name, this);
  }

  /**
   * An inherited level is looked up through the parents at each read. A root set to inherit gives
   * 512 itself, which is above the level of every log method.
   */
  get level(): LogLevel {
    if (this.#ownLevel === LogLevels.inherit && this.parent) return this.parent.level;
    return this.#ownLevel ?? LogLevels.off;
  }

  /**
   * An unknown level name becomes debug. The save isn't awaited: the new level holds at once, and
   * a failed save is logged later by this logger, if its error method is on.
   */
  set level(value: LogLevel | string) {
    const level = typeof value === 'string' ? loggingLevelStringToEnum(value) : value;
    this.#ownLevel = level;
    persistence
      ?.save(this.name, level)
      .catch((error) => this.error(`error saving logger persistence ${this.name}`, error));
    this.checkLevel();
  }

  /** Enables or disables the log methods of this logger and its descendants. */
  checkLevel(): void {
    for (const name of operations) {
      const level = LogLevels[name];
      this[name] = this.level <= level ? (message, ...args) => this.log(message, level, args) : silent;
    }
    for (const child of this.#children()) child.checkLevel();
  }

  addAppender(appender: LogAppender | string): void {
    const added = typeof appender === 'string' ? RuntimeAppenders[appender] : appender;
    if (added && !this.appenders.includes(added)) this.appenders.push(added);
  }

  log(message: unknown, level: LogLevel, args?: unknown, context?: LogContext): void {
    // Checked again here, because direct calls and methods bound by context don't go through the
    // swapped no-ops.
    const threshold = this.level;
    if (threshold === LogLevels.off || level < threshold) return;
    // Goes one step up only: a message of a.b reaches the appenders of a, but not those of the
    // root.
    for (const appender of [...this.appenders, ...(this.parent?.appenders ?? [])]) {
      appender.log(this, message, level, args, context);
    }
  }

  /**
   * The methods are chosen when the context is bound. One that was off stays a no-op, while one
   * that was on still meets the check in log, so a level raised later silences it.
   */
  context(context?: LogContext): ContextLogger {
    if (!context) return this;
    const bound = (name: (typeof operations)[number]): LogOperation =>
      this[name] === silent
        ? silent
        : (message, ...args) => this.log(message, LogLevels[name], args, context);
    return {
      log: this.log.bind(this),
      verbose: bound('verbose'),
      debug: bound('debug'),
      info: bound('info'),
      warn: bound('warn'),
      error: bound('error'),
    };
  }

  getChildLogger(segment: string): Logger {
    // Children of the root carry no prefix: "a" under the root, then "a.b" under "a".
    const isTop = !this.name || this.name === rootName;
    const child = new Logger(isTop ? segment : `${this.name}.${segment}`, this);
    // Until a level is assigned, a logger is off and all its log methods are silent.
    child.level = LogLevels.inherit;
    return child;
  }

  async loadConfig(): Promise<void> {
    if (!persistence) return;
    const level = await persistence.load(this.name);
    // Goes through the setter, so the loaded level is also saved again. Without a stored level the
    // present one stays.
    if (level) this.level = level;
    await Promise.all(this.#children().map((child) => child.loadConfig()));
  }

  #children(): Logger[] {
    return [...registry.values()].filter((logger) => logger.parent === this);
  }
}

/**
 * Each puts its tag in front of the text so far, so the last formatter in a list gives the
 * leftmost tag.
 */
export const formatters = {
  currentDate: (_logger, text) => `[${new Date().toISOString()}] ${text}`,
  logLevel: (_logger, text, level) => `[${loggingLevelToString(level)}] ${text}`,
  loggerName: (logger, text) => (logger.name === rootName ? text : `[${logger.name}] ${text}`),
} satisfies Record<string, LogFormatter>;

export class ConsoleAppender implements LogAppender {
  readonly threshold: LogLevel | undefined;
  readonly formatters: LogFormatter[] = [formatters.currentDate, formatters.logLevel, formatters.loggerName];

  constructor(threshold?: LogLevel) {
    this.threshold = threshold;
  }

  clone(): ConsoleAppender {
    return new ConsoleAppender(this.threshold);
  }

  format(logger: Logger, message: unknown, level: LogLevel, args?: unknown, context?: LogContext): unknown[] {
    const line = formatLog(logger, toText(message), level, args, context, this.formatters);
    if (args === undefined) return [line];
    return Array.isArray(args) ? [line, ...args] : [line, args];
  }

  log(logger: Logger, message: unknown, level: LogLevel, args?: unknown, context?: LogContext): void {
    if (this.threshold && level < this.threshold) return;
    // Deferred, so that a level without a console method costs no formatting.
    const line = () => this.format(logger, message, level, args, context);
    if (level === LogLevels.verbose || level === LogLevels.debug) console.log(...line());
    else if (level === LogLevels.info) console.info(...line());
    else if (level === LogLevels.warn) console.warn(...line());
    else if (level === LogLevels.error) console.error(...line());
  }
}

/** Not every object can be turned into text, and a log line must never fail. */
function toText(message: unknown): string {
  try {
    return String(message);
  } catch {
    return Object.prototype.toString.call(message);
  }
}

/** The appenders that `addAppender` knows by name. */
export const RuntimeAppenders: Record<string, LogAppender> = { Console: new ConsoleAppender() };

export const rootLogger = new Logger(rootName);

export function getLogger(name = ''): Logger {
  if (!name) return rootLogger;
  const known = registry.get(name);
  if (known) return known;
  // For "a.b" the dot is at 1, so the parent is getLogger("a") and the segment "b". For "a" it is
  // -1, which gives an empty parent name, hence the root, and the whole name as the segment.
  const dot = name.lastIndexOf('.');
  return getLogger(name.slice(0, Math.max(dot, 0))).getChildLogger(name.slice(dot + 1));
}

export async function setPersistence(hook: LogPersistence): Promise<void> {
  persistence = hook;
  try {
    await rootLogger.loadConfig();
  } catch (error) {
    rootLogger.error('error loading conf', error);
  }
}

/** The root logger plus the helpers exposed to injected content. */
export const logging = Object.assign(rootLogger, {
  Levels: LogLevels,
  getLogger,
  defaultAppenders: RuntimeAppenders,
  setPersistence,
});
