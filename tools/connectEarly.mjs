import { readFileSync, writeFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';

/**
 * Names the hosts of the configuration script in the page, so that a browser connects to them while the app downloads.
 * If the script is exchanged later, the app only connects to them later.
 *
 * @param {string} page
 * @param {string} configuration
 */
export function connectEarly(page, configuration) {
  const window = {};
  try {
    runInNewContext(readFileSync(configuration, 'utf8'), { window });
  } catch (error) {
    console.warn(
      'The page names no hosts to connect to, as the configuration script needs a browser:',
      error,
    );
    return;
  }
  const { authority, frontApiUrl, apiUrl } = Object(window.velmar?.config);
  const origins = new Set(
    [authority, frontApiUrl, apiUrl].flatMap((url) => (URL.canParse(url) ? new URL(url).origin : [])),
  );
  const links = [...origins].map((origin) => `<link rel="preconnect" crossorigin href="${origin}" />`);
  const html = readFileSync(page, 'utf8');
  // Before the style sheets and scripts.
  writeFileSync(page, html.replace('<link ', `${links.join('\n    ')}\n    <link `));
}
