/*
 * Defines the numeric log levels, turns them into display names and names into levels, and runs a
 * message through a list of formatters.
 */
import type { LogContext } from '#app/types/state.ts';

/** A message passes a logger whose level is at most its own. */
export const LogLevels = {
  verbose: 2,
  debug: 4,
  info: 8,
  warn: 16,
  error: 32,
  off: 256,
  inherit: 512,
} as const;

export type LogLevel = (typeof LogLevels)[keyof typeof LogLevels];

const displayNames: Record<LogLevel, string> = {
  [LogLevels.verbose]: 'Verbose',
  [LogLevels.debug]: 'Debug',
  [LogLevels.info]: 'Info',
  [LogLevels.warn]: 'Warning',
  [LogLevels.error]: 'Error',
  [LogLevels.off]: 'Off',
  [LogLevels.inherit]: 'Inherit',
};

/**
 * Keys are in lower case, as the lookup lowers the name first. The alias "warning" lets the
 * display name of warn be read back.
 */
const levelNames = new Map<string, LogLevel>([
  ...(Object.entries(LogLevels) as [string, LogLevel][]),
  ['log', LogLevels.debug],
  ['warning', LogLevels.warn],
]);

export function loggingLevelToString(level: number): string {
  return displayNames[level as LogLevel] ?? 'Off';
}

/**
 * An unknown name gives debug, whereas an unknown number is displayed as "Off".
 */
export function loggingLevelStringToEnum(name: string): LogLevel {
  return levelNames.get(name.toLowerCase()) ?? LogLevels.debug;
}

/** Returns the formatted text, which is passed to the next formatter. */
export type LogFormatter = (
  logger: { readonly name: string },
  text: string,
  level: number,
  args: unknown,
  context?: LogContext,
) => string;

export function formatLog(
  logger: { readonly name: string },
  message: string,
  level: number,
  args: unknown,
  context?: LogContext,
  formatters: readonly LogFormatter[] = [],
): string {
  // Each formatter receives the text that the one before it returned; without formatters the
  // message comes back unchanged.
  return formatters.reduce((text, format) => format(logger, text, level, args, context), message);
}
