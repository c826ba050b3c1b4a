/**
 * The kinds of toast, each also the `sonner` method that `showToast` calls.
 */
export type ToastKind = 'error' | 'info' | 'success' | 'warning';
