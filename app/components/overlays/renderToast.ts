import { getLogger } from '#app/helpers/logging.ts';

export type ToastKind = 'error' | 'info' | 'success' | 'warning';

let container: Promise<typeof import('./toastContainer.tsx')> | undefined;

/** Shows a short message in the corner of the screen; it goes by itself. */
export async function renderToast(message: string, kind: ToastKind = 'info', title?: string): Promise<void> {
  if (typeof document === 'undefined') return;
  container ??= import('./toastContainer.tsx');
  try {
    const { showToast } = await container;
    showToast(message, kind, title);
  } catch (error) {
    container = undefined;
    getLogger('UI').error(`cannot show the message "${message}"`, error);
  }
}
