import { getLogger } from '#app/helpers/logging.ts';

/** Fetches the icons that only organisers' templates name, once the browser has nothing better to do. */
export function loadTemplateIcons(): void {
  const load = () =>
    import('../../assets/templateIcons.css').catch((error: unknown) =>
      getLogger('UI').warn('cannot load the icons of templates', error),
    );
  // Not every phone's web view tells when it is idle.
  if (typeof requestIdleCallback === 'function') requestIdleCallback(load, { timeout: 2000 });
  else setTimeout(load, 500);
}
