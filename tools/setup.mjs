/** What the npm commands share: installing what is missing, running a tool, finding a browser. Plain Node.js. */
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

// The tools are batch files there, which only its shell runs.
const isWindows = process.platform === 'win32';

/** Windows' shell gets one line of text, which blanks and signs such as "&" would cut up. */
const quoted = (word) => (/^[\w:\\/.=@%,*-]+$/.test(word) ? word : `"${word}"`);

/** Runs a command in the project's folder. Returns its exit status, and its error output if that is piped. */
function execute(command, args, env = {}, errorOutput = 'inherit') {
  const line = [command, ...args].map((word) => (isWindows ? quoted(word) : word));
  const result = spawnSync(line[0], line.slice(1), {
    cwd: root,
    stdio: ['inherit', 'inherit', errorOutput],
    encoding: 'utf8',
    env: { ...process.env, ...env },
    shell: isWindows,
  });
  if (result.error) {
    console.error(`${command} cannot be run: ${result.error.message}`);
    process.exit(1);
  }
  return { status: result.status ?? 1, errors: result.stderr };
}

const statusOf = (...command) => execute(...command).status;

/** Runs a command in the project's folder; ends this process when it fails. */
export function run(command, args = [], env = {}) {
  const status = statusOf(command, args, env);
  if (status !== 0) process.exit(status);
}

const toolPath = (name) => join(root, 'node_modules', '.bin', name);

/** A tool of the installed packages. */
export const runTool = (name, args, env) => run(toolPath(name), args, env);

/** Builds the app. Vite refuses to while another build runs in this folder, so this one waits for that. */
export async function buildApp(options = []) {
  const args = ['build', '--logLevel', 'warn', ...options];
  for (let isWaiting = false; ; isWaiting = true) {
    const { status, errors } = execute(toolPath('vite'), args, {}, 'pipe');
    if (status === 0 || !errors.includes('Found another Vite build process')) {
      process.stderr.write(errors);
      if (status !== 0) process.exit(status);
      return;
    }
    if (!isWaiting) console.log('Waiting for another build in this folder to end …');
    await setTimeout(2000);
  }
}

/** Checks types, lint, import rules and unused code. All of them report before this process ends, if one has failed. */
export function runQuickChecks() {
  const statuses = [
    statusOf(toolPath('tsc'), ['-p', '.']),
    statusOf(toolPath('biome'), ['ci', '.']),
    statusOf(toolPath('tsx'), ['tools/checkImports.ts']),
    statusOf(toolPath('knip'), []),
  ];
  if (statuses.some((status) => status !== 0)) process.exit(1);
}

/** Installs the packages when there are none, or when the lock file is newer than they are. */
export function installPackages() {
  const installed = join(root, 'node_modules', '.package-lock.json');
  const lock = join(root, 'package-lock.json');
  if (!existsSync(installed) || statSync(lock).mtimeMs > statSync(installed).mtimeMs) {
    console.log('Installing packages …');
    run('npm', ['ci', '--no-audit', '--no-fund']);
  }
}

const browserNames = [
  // First, because it opens no windows and needs about half the CPU time for each device of a journey.
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
];

const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/** The browser named in CHROMIUM_PATH, else the first known one on the PATH or in its usual place. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) {
    return process.env.CHROMIUM_PATH;
  }
  const suffix = process.platform === 'win32' ? '.exe' : '';
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => browserNames.map((name) => join(folder, name + suffix)));
  return [...onPath, ...usualPlaces].find((place) => existsSync(place));
}

/** Whether system packages can be installed without a question: on Debian and Ubuntu, as root. */
const canInstallPackages = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');

/** For `apt-get`: no questions, and messages in English. */
const packageEnv = { DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' };

function installSystemPackages(name, packages) {
  if (!canInstallPackages) return;
  console.log(`Installing ${name} …`);
  // A new machine may still be installing its own updates. Only `install` has an option to wait for that.
  const update = "until apt-get update -qq 2>&1 | sed '/get lock/q1'; do sleep 5; done";
  statusOf('sh', ['-c', update], packageEnv);
  const options = ['-y', '-qq', '--no-install-recommends', '-o', 'DPkg::Lock::Timeout=600'];
  statusOf('apt-get', ['install', ...options, ...packages], packageEnv);
}

/** Whether Playwright's own browser starts, which it launches where no other is named. */
async function hasOwnBrowser() {
  const { chromium } = await import('playwright-core');
  const browser = await chromium.launch().catch(() => undefined);
  await browser?.close();
  return Boolean(browser);
}

/** Installs a browser if there is none: the system's package, or else Playwright's own. */
export async function ensureChromium() {
  if (findChromium() || (await hasOwnBrowser())) return;
  installSystemPackages('Chromium', ['chromium-headless-shell']);
  if (findChromium()) return;
  const options = canInstallPackages ? ['--with-deps'] : [];
  statusOf(toolPath('playwright-core'), ['install', ...options, 'chromium-headless-shell'], packageEnv);
  if (await hasOwnBrowser()) return;
  console.error(
    'The browser journeys need Chromium or Chrome: install one, or name its program in CHROMIUM_PATH.\n' +
      'If one was just installed but does not start, it lacks libraries: npx playwright-core install-deps chromium',
  );
  process.exit(1);
}

/** Does the same for WebKit with its driver, the display that it needs, and Firefox. */
export function ensureOtherBrowsers() {
  const programs = {
    '/usr/bin/WebKitWebDriver': 'webkit2gtk-driver',
    '/usr/bin/Xvfb': 'xvfb',
    '/usr/bin/firefox-esr': 'firefox-esr',
  };
  const missing = () =>
    Object.entries(programs).flatMap(([place, name]) => (existsSync(place) ? [] : [name]));
  if (missing().length > 0) installSystemPackages('WebKit and Firefox', missing());
  if (missing().length === 0) return;
  console.error(`These journeys run on Debian, with its packages ${Object.values(programs).join(', ')}.`);
  process.exit(1);
}
