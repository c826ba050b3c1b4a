/*
 * Brings up a display, a WebDriver server on that display and one browser session, then returns an
 * object whose calls each become an HTTP request to that session. The order is fixed: the server
 * needs the display's name in its environment, and later paths need the session id from the first
 * successful POST. Requests and their errors go through `send`, and closing undoes the start from
 * the session back to the display.
 */
import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import { clickAt, type StartBrowser, typeText } from './driver.ts';
import { freePort, startProgram, until } from './processes.ts';

/** WebKit has no headless mode, so it gets a display that nobody sees. */
async function startDisplay() {
  const program = startProgram('Xvfb', [
    '-displayfd',
    '3',
    '-screen',
    '0',
    '1280x1000x24',
    '-nolisten',
    'tcp',
  ]);
  // Descriptor 3 is the pipe that `startProgram` opens as the fourth stdio entry. The display
  // writes its number there when it is ready, so "99\n" becomes ":99".
  const [number] = await once(program.process.stdio[3] as Readable, 'data');
  return { ...program, name: `:${String(number).trim()}` };
}

async function writeSettings(folder: string): Promise<void> {
  // Not recursive: the folder must exist and must not hold this subfolder yet, or the start fails.
  await mkdir(join(folder, 'gtk-3.0'));
  await writeFile(join(folder, 'user-dirs.dirs'), `XDG_DOWNLOAD_DIR="${folder}"\n`);
  // The toolbar would keep the window wider than a phone.
  await writeFile(
    join(folder, 'gtk-3.0', 'gtk.css'),
    'entry, button, toolbar * { min-width: 0; padding: 0; }',
  );
}

/** Starts WebKit and speaks WebDriver with it. */
export const startWebKit: StartBrowser = async (folder) => {
  await writeSettings(folder);
  const display = await startDisplay();
  const port = await freePort();
  const program = startProgram('WebKitWebDriver', [`--port=${port}`], {
    DISPLAY: display.name,
    XDG_CONFIG_HOME: folder,
  });

  async function send<T>(method: string, path: string, body?: unknown): Promise<T> {
    // `fetch` refuses a GET with a body, so a missing body becomes null. An empty object is truthy
    // and still goes out as "{}".
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body ? JSON.stringify(body) : null,
    });
    const { value } = (await response.json()) as { value: T & { message?: string } };
    if (!response.ok) throw new Error(`${method} ${path}: ${value.message}`);
    return value;
  }

  // The server needs a moment before it listens, so refused connections are retried.
  const { sessionId } = await until('WebKit', () =>
    send<{ sessionId: string }>('POST', '', { capabilities: {} }),
  );
  const post = (path: string, body: object = {}) => send<unknown>('POST', `/${sessionId}/${path}`, body);
  const get = <T>(path: string) => send<T>('GET', `/${sessionId}/${path}`);
  await post('window/rect', { width: 390, height: 884 });

  return {
    go: async (url) => void (await post('url', { url })),
    evaluate: async (expression) =>
      String(await post('execute/sync', { script: `return ${expression}`, args: [] })),
    click: async (x, y) => void (await post('actions', { actions: clickAt(x, y) })),
    type: async (text) => void (await post('actions', { actions: typeText(text) })),
    windows: () => get('window/handles'),
    use: async (handle) => void (await post('window', { handle })),
    screenshot: () => get('screenshot'),
    async close() {
      // A failure here is dropped, so that both programs are still stopped.
      await send('DELETE', `/${sessionId}`).catch(() => {});
      await program.stop();
      await display.stop();
    },
  };
};
