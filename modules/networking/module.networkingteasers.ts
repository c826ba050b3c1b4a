export { contactRequestActions } from './shared/contactRequestActions.ts';
