import { appFile } from '#app/helpers/appFile.ts';

/** Many browsers remember a failed import until the page reloads, so retrying it in the same page can't succeed. */

const probeTimeout = 5000;

let hasFailed = false;

export function watchFailedImports(): void {
  // The bundler raises this event for every dynamic import that fails.
  window.addEventListener('vite:preloadError', () => {
    hasFailed = true;
  });
}

export async function reloadIfImportFailed(): Promise<void> {
  if (!hasFailed) return;
  // Without its web server, a reload would replace the app with the browser's error page.
  const probe = { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(probeTimeout) } as const;
  const response = await fetch(appFile('index.html'), probe).catch(() => undefined);
  if (response?.ok) window.location.reload();
}
