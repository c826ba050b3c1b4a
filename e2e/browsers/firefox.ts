/*
 * Runs a headless Firefox on a profile in the given folder and offers it as a `Driver` over one
 * WebSocket. The settings are written first, then the program starts, and connecting is left to
 * `until`, since the port opens only some time after the launch. Each driver method goes through
 * `send`, which pairs responses with requests by id. They share `context`, the current window:
 * `use` changes it, and the later commands go there.
 */
import { once } from 'node:events';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { clickAt, type StartBrowser, typeText } from './driver.ts';
import { freePort, startProgram, until } from './processes.ts';

const preferences = {
  'browser.download.folderList': 2,
  'browser.shell.checkDefaultBrowser': false,
  'datareporting.policy.dataSubmissionEnabled': false,
  'intl.accept_languages': 'en-GB',
  // As on a phone.
  'ui.useOverlayScrollbars': 1,
};

async function connect(port: number): Promise<WebSocket> {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/session`);
  // A failed connection only fires an event, so the race turns that event into a rejection that
  // the caller can handle.
  await Promise.race([
    once(socket, 'open'),
    once(socket, 'error').then(() => Promise.reject(new Error('Firefox accepts no connection'))),
  ]);
  return socket;
}

/** Starts Firefox and speaks WebDriver BiDi with it. */
export const startFirefox: StartBrowser = async (folder) => {
  const settings = Object.entries({ ...preferences, 'browser.download.dir': folder });
  // JSON gives the literals that the file needs: strings in quotes, numbers and booleans bare, as
  // in `user_pref("ui.useOverlayScrollbars", 1);`.
  const lines = settings.map(
    ([name, value]) => `user_pref(${JSON.stringify(name)}, ${JSON.stringify(value)});`,
  );
  // Firefox reads this file from its profile only as it starts, so it must be there before the
  // launch.
  await writeFile(join(folder, 'user.js'), lines.join('\n'));
  const port = await freePort();
  const program = startProgram('firefox-esr', [
    ...['--headless', '--no-remote', '--profile', folder, '--remote-debugging-port', String(port)],
  ]);
  const socket = await until('Firefox', () => connect(port));

  interface Message {
    id?: number;
    result?: unknown;
    message?: string;
  }
  const waiting = new Map<number, (message: Message) => void>();
  socket.onmessage = ({ data }) => {
    const message: Message = JSON.parse(data);
    // Ids start at 1, so a message without one looks up 0, finds nobody waiting and is dropped.
    waiting.get(message.id ?? 0)?.(message);
  };
  let lastId = 0;
  async function send<T = unknown>(method: string, params: object = {}): Promise<T> {
    lastId += 1;
    const id = lastId;
    const response = new Promise<Message>((resolve) => waiting.set(id, resolve));
    socket.send(JSON.stringify({ id, method, params }));
    const { result, message } = await response;
    waiting.delete(id);
    // A command with nothing to report still returns an object, so a missing result means an
    // error.
    if (!result) throw new Error(`${method}: ${message}`);
    return result as T;
  }

  await send('session.new', { capabilities: {} });
  const windows = async () => {
    const { contexts } = await send<{ contexts: { context: string }[] }>('browsingContext.getTree');
    return contexts.map(({ context }) => context);
  };
  let [context] = await windows();
  // Keys reach only a window that has the focus.
  await send('browsingContext.activate', { context });
  await send('browsingContext.setViewport', { context, viewport: { width: 390, height: 844 } });

  return {
    go: async (url) => void (await send('browsingContext.navigate', { context, url, wait: 'complete' })),
    async evaluate(expression) {
      const target = { context };
      const { result, exceptionDetails } = await send<{
        result?: { value: string };
        exceptionDetails?: { text: string };
      }>('script.evaluate', { expression, target, awaitPromise: false });
      // When the expression throws, the command itself succeeds but carries `exceptionDetails` in
      // place of a result.
      if (!result) throw new Error(exceptionDetails?.text);
      return result.value;
    },
    click: async (x, y) => void (await send('input.performActions', { context, actions: clickAt(x, y) })),
    type: async (text) => void (await send('input.performActions', { context, actions: typeText(text) })),
    windows,
    async use(window) {
      context = window;
      await send('browsingContext.activate', { context });
    },
    screenshot: async () =>
      (await send<{ data: string }>('browsingContext.captureScreenshot', { context })).data,
    async close() {
      socket.close();
      await program.stop();
    },
  };
};
