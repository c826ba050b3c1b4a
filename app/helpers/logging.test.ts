/*
 * Checks the loggers through an appender that records its calls: which messages pass a level, who
 * receives them, what a bound context adds, how console lines look and how stored levels are
 * loaded. The loggers stay in one registry across the tests, so each test uses names of its own,
 * while the hook before it resets the recorded lines and the root's level.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ConsoleAppender, getLogger, type LogAppender, rootLogger, setPersistence } from './logging.ts';
import { LogLevels, loggingLevelStringToEnum, loggingLevelToString } from './loggingLevels.ts';

const lines: unknown[][] = [];
const appender: LogAppender = {
  log: (logger, message, level, args, context) => {
    lines.push([logger.name, message, loggingLevelToString(level), args, context]);
  },
};

beforeEach(() => {
  lines.length = 0;
  // Adding the same appender again has no effect, so repeating this for each test doesn't double
  // the lines.
  rootLogger.addAppender(appender);
  rootLogger.level = 'info';
});

afterEach(() => {
  vi.useRealTimers();
});

it.each([
  ['WARNING', 'Warning'],
  ['log', 'Debug'],
  ['verbose', 'Verbose'],
  ['no such level', 'Debug'],
])('reads the level name %j as %j', (name, display) => {
  expect(loggingLevelToString(loggingLevelStringToEnum(name))).toBe(display);
});

it('logs at or above the level of the parent, also after it changes', () => {
  const logger = getLogger('Data');
  const detail = { id: 1 };
  logger.debug('hidden');
  logger.info('shown', detail);
  rootLogger.level = 'error';
  logger.warn('hidden');
  rootLogger.level = LogLevels.verbose;
  logger.verbose('shown');
  // Without a parent, 512 itself is the threshold. It lies above error's 32, so nothing passes.
  rootLogger.level = LogLevels.inherit;
  logger.error('hidden: a root has nothing to inherit');
  expect(lines).toEqual([
    ['Data', 'shown', 'Info', [detail], undefined],
    ['Data', 'shown', 'Verbose', [], undefined],
  ]);
});

it('passes a message to the appenders of its logger and of the parent, no further', () => {
  const parent = getLogger('a');
  const child = getLogger('a.b');
  expect(child.parent).toBe(parent);
  // Neither a.b nor a has an appender yet, and the root is two steps up, so this message reaches
  // nobody.
  child.error('not for the root');
  parent.error('for the root');
  parent.addAppender(appender);
  parent.addAppender(appender);
  child.error('for the parent');
  expect(lines.map(([name, message]) => [name, message])).toEqual([
    ['a', 'for the root'],
    ['a.b', 'for the parent'],
  ]);
});

it('binds a context, which still obeys a level raised later', () => {
  const logger = getLogger('Bound').context({ VMEvent: 'e1' });
  logger.info('shown');
  rootLogger.level = 'warn';
  logger.info('hidden');
  rootLogger.level = 'debug';
  // The bound debug method stays a no-op; a context bound now would log the message.
  logger.debug('hidden: it was off when the context was bound');
  expect(lines).toEqual([['Bound', 'shown', 'Info', [], { VMEvent: 'e1' }]]);
});

it('writes tagged lines to the console output of their level', () => {
  vi.useFakeTimers({ now: Date.UTC(2019, 10, 14, 12, 56, 0, 787) });
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  const detail = {};
  const toConsole = new ConsoleAppender(LogLevels.warn);
  toConsole.log(getLogger('Oidc'), 'store init', LogLevels.warn, [detail]);
  // String() throws on an object without a prototype, so the fallback text appears. An argument
  // that isn't a list is passed on as a single value.
  toConsole.log(rootLogger, Object.create(null), LogLevels.warn, 'one value');
  toConsole.log(rootLogger, 'below the threshold', LogLevels.info);
  expect(warn.mock.calls).toEqual([
    ['[Oidc] [Warning] [2019-11-14T12:56:00.787Z] store init', detail],
    ['[Warning] [2019-11-14T12:56:00.787Z] [object Object]', 'one value'],
  ]);
  expect(info).not.toHaveBeenCalled();
});

it('loads the levels stored by a persistence hook, and logs its failures', async () => {
  const kept = new Map([['Kept', LogLevels.error]]);
  // The logger must exist before the hook is set, since loading walks only the registered loggers.
  const logger = getLogger('Kept');
  await setPersistence({
    load: async (name) => kept.get(name),
    save: async () => {
      throw new Error('disk full');
    },
  });
  expect(logger.level).toBe(LogLevels.error);
  // Applying the loaded level saves it again. That save fails, and the rejection is logged only
  // after the setter has returned.
  await vi.waitFor(() => expect(lines).toHaveLength(1));
  expect(lines[0]?.slice(0, 2)).toEqual(['Kept', 'error saving logger persistence Kept']);
});
