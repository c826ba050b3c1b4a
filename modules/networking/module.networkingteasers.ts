export { contactRequestActions } from './shared/contactRequestActions.ts';
export { networkingActions } from './shared/networkingActions.ts';
