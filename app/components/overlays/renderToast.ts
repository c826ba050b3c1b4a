import { getLogger } from '#app/helpers/logging.ts';
import type { ToastKind } from './toastKind.ts';

let container: Promise<typeof import('./toastContainer.tsx')> | undefined;

/** Shows a toast that dismisses itself. The toast library is loaded on first use. */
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
