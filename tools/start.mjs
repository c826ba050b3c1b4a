/** `npm start`: the local platform and the app on it. */
import { createServer } from 'node:net';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { buildApp, installPackages, root } from './setup.mjs';

const help = `Starts the local platform with its demo event, and the app on it.

  npm start -- [options]

  --port <n>         the port to listen on (8080, or the next free one)
  --host             let other devices in your network open it too, such as your phone
  --live             serve the app from its source and reload it at every change; a page that
                     was never opened then needs the network
  --built            serve the app as "npm run build" left it
  --event <tinyurl>  open this event at "/" (the demo event when nothing else is chosen)
  --website          open the root website that lists the events
  --any-event        open any event by the tiny URL in its path, as "/rive-neuve"
  --strict           run the least convenient platform that the app must work with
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
  host: flag,
  live: flag,
  built: flag,
  website: flag,
  'any-event': flag,
  strict: flag,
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

/** This machine's address in the local network. */
function networkAddress() {
  const addresses = Object.values(networkInterfaces()).flat();
  const found = addresses.find(({ family, internal }) => family === 'IPv4' && !internal);
  return found?.address ?? fail('--host needs a network, and this machine is in none.');
}

/** The port, or the next free one if the user has not chosen it. */
async function freePort(wanted) {
  const probe = createServer();
  try {
    await new Promise((resolve, reject) => probe.once('error', reject).listen(wanted, host, resolve));
  } catch (error) {
    if (error.code === 'EADDRINUSE' && !numbers.port) return freePort(wanted + 1);
    return fail(
      error.code === 'EADDRINUSE'
        ? `Port ${wanted} is taken: choose another with --port.`
        : `Port ${wanted} cannot be used: ${error.message}`,
    );
  }
  await new Promise((resolve) => probe.close(resolve));
  return wanted;
}

const values = readOptions();
if (values.help) {
  console.log(help);
  process.exit();
}
const numbers = Object.fromEntries(
  ['port', 'sessions', 'exhibitors', 'speakers'].map((name) => [name, count(name, values[name])]),
);

const host = values.host ? networkAddress() : 'localhost';
const wantedPort = await freePort(numbers.port ?? 8080);
installPackages();

// Only a build prefetches its modules for offline use. Its own folder leaves dist/ as "npm run build" wrote it.
const buildFolder = values.live || values.built ? undefined : join(root, '.cache', 'start');
if (buildFolder) await buildApp(['--outDir', buildFolder]);

// Another start may have taken it during the build.
const port = await freePort(wantedPort);

const { register } = await import('tsx/esm/api');
register();
const { startSandbox } = await import('../sandbox/server.ts');
const { startupIds } = await import('../sandbox/configuration.ts');

/** It lasts a month, so that a phone asks about it once. */
async function getCertificate() {
  const ssl = await import('@vitejs/plugin-basic-ssl');
  return ssl.getCertificate(join(root, '.cache', 'certificate'));
}

const sandbox = await startSandbox({
  ...numbers,
  port,
  network: values.host ? { host, certificate: await getCertificate() } : undefined,
  pages: values.live ? 'live' : 'built',
  buildFolder,
  strict: values.strict,
  setUp: { website: values.website, anyEvent: values['any-event'], event: values.event },
});
// Exit with status 0 on a signal, so that npm doesn't report a failure.
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit());
if (!startupIds(sandbox.platform, sandbox.setUp)) {
  const events = sandbox.platform.events.map(({ detail }) => detail.tinyUrl).join(', ');
  fail(`There is no such event: choose one of ${events}.`);
}
const people = sandbox.platform.accounts.map(({ name, role }) => `${name} (${role})`).join(', ');
// With --any-event, the URL must name an event.
const path = values['any-event'] ? `/${sandbox.platform.events[0].detail.tinyUrl}` : '';
const reach = values.host ? ' for every device in your network' : '';
console.log(`${sandbox.url}${path} is ready${reach}. Log in as ${people}.`);
