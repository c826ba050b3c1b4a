export { UnregisterPage } from './UnregisterPage.tsx';
