/*
 * Mounts a single toaster in a React root of its own, as soon as the module is first imported.
 * `showToast` feeds it, so callers need no component in the app's tree.
 */
import { createRoot } from 'react-dom/client';
import { Toaster, toast } from 'sonner';
import './toastContainer.css';
import type { ToastKind } from './toastKind.ts';

const duration = 2500;

const host = document.createElement('div');
host.className = 'toast-container';
document.body.append(host);
createRoot(host).render(
  <Toaster position="top-right" closeButton expand duration={duration} visibleToasts={5} />,
);

export function showToast(message: string, kind: ToastKind, title?: string): void {
  // Without a title, the message moves up into its place and no description is shown.
  toast[kind]?.(title ?? message, title ? { description: message } : {});
}
