/** `npm start`: the local platform and the app on it. */
import { parseArgs } from 'node:util';
import { installPackages } from './setup.mjs';

const help = `Starts the local platform with its demo event, and the app on it.

  npm start -- [options]

  --port <n>         the port to listen on (8080, or the next free one)
  --built            serve the app as "npm run build" left it, not from its source
  --event <tinyurl>  open this event at "/" (the demo event when nothing else is chosen)
  --website          open the root website that lists the events
  --any-event        open any event by the tiny url in its path, as "/rive-neuve"
  --sessions <n>     make the demo event this large
  --exhibitors <n>
  --speakers <n>
`;

const number = { type: 'string' };
const flag = { type: 'boolean' };
const options = {
  port: number,
  sessions: number,
  exhibitors: number,
  speakers: number,
  event: { type: 'string' },
  built: flag,
  website: flag,
  'any-event': flag,
  help: flag,
};

function fail(message) {
  console.error(message);
  process.exit(1);
}

function readOptions() {
  try {
    return parseArgs({ options }).values;
  } catch (error) {
    return fail(`${error.message}\n\n${help}`);
  }
}

function count(name, value) {
  if (value === undefined) return undefined;
  if (!/^\d+$/.test(value)) fail(`--${name} takes a whole number, not "${value}".`);
  return Number(value);
}

const values = readOptions();
if (values.help) {
  console.log(help);
  process.exit();
}
const numbers = Object.fromEntries(
  ['port', 'sessions', 'exhibitors', 'speakers'].map((name) => [name, count(name, values[name])]),
);
installPackages();

const { register } = await import('tsx/esm/api');
register();
const { startSandbox } = await import('../sandbox/server.ts');
const { startupIds } = await import('../sandbox/configuration.ts');

async function start(port) {
  try {
    return await startSandbox({
      ...numbers,
      port,
      pages: values.built ? 'built' : 'live',
      setUp: { website: values.website, anyEvent: values['any-event'], event: values.event },
    });
  } catch (error) {
    if (error.code !== 'EADDRINUSE') throw error;
    if (numbers.port) fail(`Port ${port} is taken: choose another with --port.`);
    return start(port + 1);
  }
}

const sandbox = await start(numbers.port ?? 8080);
// Exit with status 0 on a signal, so that npm doesn't report a failure.
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit());
if (!startupIds(sandbox.platform, sandbox.setUp)) {
  const events = sandbox.platform.events.map(({ detail }) => detail.tinyUrl).join(', ');
  fail(`There is no such event: choose one of ${events}.`);
}
const people = sandbox.platform.accounts.map(({ name, role }) => `${name} (${role})`).join(', ');
// With --any-event, the URL must name an event.
const path = values['any-event'] ? `/${sandbox.platform.events[0].detail.tinyUrl}` : '';
console.log(`${sandbox.url}${path} is ready. Sign in as ${people}.`);
